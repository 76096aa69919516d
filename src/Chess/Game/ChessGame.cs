namespace KivoChess.Chess;

/// <summary>
/// A game of chess: the position, the moves so far, and the result. Several threads can read a game at the same time,
/// as long as no thread makes a move.
/// </summary>
public partial class ChessGame
{
    private readonly ChessPosition _position;
    private readonly List<ChessMoveHistory> _moveHistory = [];
    private readonly List<ChessMoveWithPromotion> _undoHistory = [];

    /// <summary>
    /// Positions that each side has reached with its moves, as text without move counters, to find repetitions. The
    /// first position is not included.
    /// </summary>
    private readonly List<string>[] _epdHistory =
    [
        [],
        [],
    ];

    public ChessGame()
        : this(new ChessPosition()) { }

    /// <summary>Creates a game from a copy of the given position.</summary>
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

    /// <summary>A copy of the position. Moves on it do not change the game.</summary>
    public ChessPosition ChessPosition => _position.Clone();

    public int MoveCount => _moveHistory.Count;
    public IReadOnlyList<ChessMoveHistory> MoveHistory => _moveHistory;
    public ChessMoveHistory? LastMove => MoveCount > 0 ? _moveHistory[^1] : null;
    public IReadOnlyList<string> WhiteEPDHistory => _epdHistory[(int)ChessColor.White];
    public IReadOnlyList<string> BlackEPDHistory => _epdHistory[(int)ChessColor.Black];

    public virtual bool HasAI => false;

    /// <summary>Returns the computer opponent's move for the side to move, but does not make it.</summary>
    public virtual ChessMove? AITurnToMove() => null;

    /// <summary>
    /// Makes a move and checks whether it ends the game. Returns null and changes nothing if the move is illegal or the
    /// game has already finished.
    /// </summary>
    public virtual ChessMoveType? ExecuteLegalMoveWithFinishedCheck(ChessMove move, ChessPieceType promotion)
    {
        if (!HasGameFinished)
            return CheckMoveLegality(move) ? LogLastMove(ExecuteWithFinishedCheck(move, promotion)) : null;
        ChessLog.Warning?.Invoke("Attempting to make a move on a finished game");
        return null;
    }

    /// <summary>Makes a legal move, even if the game has finished. Returns null if the move is illegal.</summary>
    public virtual ChessMoveType? ExecuteLegalMove(ChessMove move, ChessPieceType promotion) =>
        CheckMoveLegality(move) ? LogLastMove(ExecuteWithPromotionCheck(move, promotion)) : null;

    public virtual ChessMoveType ExecuteUncheckedMoveWithFinishedCheck(ChessMove move, ChessPieceType promotion) =>
        ExecuteWithFinishedCheck(move, promotion);

    public virtual ChessMoveType ExecuteUncheckedMove(ChessMove move, ChessPieceType promotion) =>
        ExecuteWithPromotionCheck(move, promotion);

    /// <summary>Makes a move to find out which hints to show. Here, a pawn can remain a pawn on the last row.</summary>
    public ChessMoveType ExecuteUncheckedMoveForHint(ChessMove move, ChessPieceType promotion) =>
        Execute(move, promotion);

    /// <summary>
    /// Undoes the last move and removes the result of the game. Returns the undone move, or null if there was none.
    /// </summary>
    public virtual ChessMove? UndoMove()
    {
        ChessGameFinish = null;
        if (LastMove is not { } last)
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

    /// <summary>
    /// Returns the last undone move, so that it can be made again. Making any move clears the list of undone moves.
    /// </summary>
    public ChessMoveWithPromotion? ReturnAndRemoveLastUndoneMove()
    {
        if (_undoHistory.Count == 0)
            return null;
        var move = _undoHistory[^1];
        _undoHistory.RemoveAt(_undoHistory.Count - 1);
        return move;
    }

    /// <summary>Gives the turn to the other side, to find out what that side could do.</summary>
    public virtual void SwapPlayerTurn() => _position.SwapPlayerTurn();

    /// <summary>Makes a move without checks. All other methods that make a move call this one.</summary>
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
            ChessLog.Warning?.Invoke(
                $"{new ChessMoveException(MoveException.IllegalMove, move.ToString()).Message}\n{_position.FEN}\n{Board.Ascii}"
            );
        return isLegal;
    }

    private ChessMoveType LogLastMove(ChessMoveType type)
    {
        ChessLog.Info?.Invoke(
            $"{GetAlgebraicNotation(_moveHistory[^1], AttackersToKing, GameIsFinishedByCheckmate)}\n{_position.FEN}\n{Board.Ascii}"
        );
        return type;
    }

    private ChessMoveType ExecuteWithPromotionCheck(ChessMove move, ChessPieceType promotion)
    {
        if (
            !promotion.IsPromotionChoice
            && Board[move.Start] is { IsPawn: true }
            && move.End.Row == ChessRow.PromotionRowFor(PlayerTurn)
        )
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

    // Counts full moves from the start of this game, whatever the move number of its first position.
    private void UpdateFullMoves() => _position.FullMoves = (uint)MoveCount / 2 + 1;
}
