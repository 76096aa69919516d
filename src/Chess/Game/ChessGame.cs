namespace KivoChess.Chess;

/// <summary>
/// A game: the position on the board, the moves that led to it, and how it ended. Questions never change it, so several
/// threads may ask at a time, as long as none of them makes a move.
/// </summary>
public partial class ChessGame
{
    private readonly ChessPosition _position;
    private readonly List<ChessMoveHistory> _moveHistory = [];
    private readonly List<ChessMoveWithPromotion> _undoHistory = [];

    /// <summary>The positions that each side's moves led to, as EPD texts; the one in which the game started is in neither.</summary>
    private readonly List<string>[] _epdHistory = [[], []];

    /// <summary>A game from the start position.</summary>
    public ChessGame() : this(new ChessPosition()) { }

    /// <summary>A game from a position, which is copied.</summary>
    public ChessGame(ChessPosition position, ChessGameFinish? finish = null, ChessGameFinishOption? finishOption = null)
    {
        _position = position.Clone();
        ChessGameFinish = finish;
        ChessGameFinishOption = finishOption;
    }

    public ChessBoard Board => _position.Board;
    public ChessColor PlayerTurn => _position.PlayerTurn;
    public ChessSquare? EnPassantTarget => _position.EnPassantTarget;
    public ChessBitBoard AttackersToKing => _position.AttackersToKing;
    public bool KingIsChecked => _position.KingIsChecked;

    /// <summary>A copy of the position, for trying out moves.</summary>
    public ChessPosition ChessPosition => _position.Clone();

    public int MoveCount => _moveHistory.Count;
    public IReadOnlyList<ChessMoveHistory> MoveHistory => _moveHistory;
    public ChessMoveHistory? LastMoveHistory => MoveCount > 0 ? _moveHistory[^1] : null;
    public IReadOnlyList<string> WhiteEPDHistory => _epdHistory[(int)ChessColor.White];
    public IReadOnlyList<string> BlackEPDHistory => _epdHistory[(int)ChessColor.Black];

    /// <summary>Whether the game has a computer opponent.</summary>
    public virtual bool HasAI => false;

    /// <summary>The computer opponent's move for the side to move. It is not made.</summary>
    public virtual ChessMove? AITurnToMove() => null;

    /// <summary>Makes a legal move and looks whether it ended the game. Nothing happens, and none is returned, if it is illegal or the game is over.</summary>
    public virtual ChessMoveType? ExecuteLegalMoveWithFinishedCheck(ChessMove move, ChessPieceType promotion)
    {
        if (!HasGameFinished)
            return CheckMoveLegality(move) ? LogLastMove(ExecuteWithFinishedCheck(move, promotion)) : null;
        ChessLog.Warning?.Invoke("Attempting to make a move on a finished game");
        return null;
    }

    /// <summary>Makes a legal move, also in a finished game.</summary>
    public virtual ChessMoveType? ExecuteLegalMove(ChessMove move, ChessPieceType promotion) =>
        CheckMoveLegality(move) ? LogLastMove(ExecuteWithPromotionCheck(move, promotion)) : null;

    public virtual ChessMoveType ExecuteUncheckedMoveWithFinishedCheck(ChessMove move, ChessPieceType promotion) => ExecuteWithFinishedCheck(move, promotion);

    public virtual ChessMoveType ExecuteUncheckedMove(ChessMove move, ChessPieceType promotion) => ExecuteWithPromotionCheck(move, promotion);

    /// <summary>Makes a move in which a pawn may stay a pawn on the last row.</summary>
    public ChessMoveType ExecuteUncheckedMoveForHint(ChessMove move, ChessPieceType promotion) => Execute(move, promotion);

    /// <summary>Takes back the last move, and with it the result. None is returned when there was no move.</summary>
    public virtual ChessMove? UndoMove()
    {
        ChessGameFinish = null;
        if (LastMoveHistory is not { } last)
            return null;

        _moveHistory.RemoveAt(MoveCount - 1);
        _position.Undo(last);
        UpdateFullMoves();
        var reached = _epdHistory[(int)last.Piece.Color];
        reached.RemoveAt(reached.Count - 1);
        _undoHistory.Add(new ChessMoveWithPromotion(last.Move, last.PromotionType));

        ChessGameFinishOption = null;
        CheckIfGameFinishedByOption();
        return last.Move;
    }

    /// <summary>The move taken back last, to be made again; making any move forgets the others.</summary>
    public ChessMoveWithPromotion? ReturnAndRemoveLastUndoneMove()
    {
        if (_undoHistory.Count == 0)
            return null;
        var move = _undoHistory[^1];
        _undoHistory.RemoveAt(_undoHistory.Count - 1);
        return move;
    }

    /// <summary>Lets the other side move, to see what it could do.</summary>
    public virtual void SwapPlayerTurn() => _position.SwapPlayerTurn();

    /// <summary>What every way of making a move comes down to.</summary>
    protected virtual ChessMoveType Execute(ChessMove move, ChessPieceType promotion)
    {
        var disambiguation = CheckIfMoveDisambiguate(move);
        var done = _position.Execute(move, promotion) with { Disambiguation = disambiguation };

        _moveHistory.Add(done);
        UpdateFullMoves();
        _epdHistory[(int)done.Piece.Color].Add(_position.EPD);
        _undoHistory.Clear();
        ChessGameFinishOption = null;
        return done.Type;
    }

    private bool CheckMoveLegality(ChessMove move)
    {
        var isLegal = IsMoveLegal(move);
        if (!isLegal)
            ChessLog.Warning?.Invoke($"{new ChessMoveException(MoveException.IllegalMove, move.ToString()).Message}\n{_position.FEN}\n{Board.Ascii}");
        return isLegal;
    }

    private ChessMoveType LogLastMove(ChessMoveType type)
    {
        ChessLog.Info?.Invoke($"{GetAlgebraicNotation(_moveHistory[^1], AttackersToKing, GameIsFinishedByCheckmate)}\n{_position.FEN}\n{Board.Ascii}");
        return type;
    }

    private ChessMoveType ExecuteWithPromotionCheck(ChessMove move, ChessPieceType promotion)
    {
        if (!promotion.IsPromotionChoice && Board[move.Start] is { IsPawn: true } && move.End.Row == ChessRow.PromotionRowFor(PlayerTurn))
            throw InvalidPromotion(promotion);
        return Execute(move, promotion);
    }

    private ChessMoveException InvalidPromotion(ChessPieceType type) =>
        new(MoveException.InvalidPromotion, new ChessPiece(type, PlayerTurn).ToString());

    private ChessMoveType ExecuteWithFinishedCheck(ChessMove move, ChessPieceType promotion)
    {
        var type = ExecuteWithPromotionCheck(move, promotion);
        if (!HasGameFinished)
            CheckIfGameHasFinished();
        return type;
    }

    // Counted from where the game began, whatever number its position came with.
    private void UpdateFullMoves() => _position.FullMoves = (uint)MoveCount / 2 + 1;
}
