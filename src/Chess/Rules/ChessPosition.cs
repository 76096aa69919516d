namespace KivoChess.Chess;

/// <summary>
/// A position in which moves can be made and undone. Handles only how pieces move. Repetitions, results and notation
/// belong to <see cref="ChessGame"/>.
/// </summary>
public sealed partial class ChessPosition
{
    public ChessPosition()
        : this(new ChessBoard(), ChessColor.White, ChessCastling.All, null, 0, 1) { }

    internal ChessPosition(
        ChessBoard board,
        ChessColor playerTurn,
        ChessCastling rights,
        ChessSquare? enPassantTarget,
        uint halfMoveClock,
        uint fullMoves
    )
    {
        Board = board;
        PlayerTurn = playerTurn;
        CastlingRights = rights;
        EnPassantTarget = enPassantTarget;
        HalfMoveClock = halfMoveClock;
        FullMoves = fullMoves;
        AttackersToKing = board.AttackersToKing(playerTurn);
    }

    public ChessBoard Board { get; }
    public ChessColor PlayerTurn { get; private set; }
    public ChessCastling CastlingRights { get; private set; }

    /// <summary>
    /// Square that a pawn has just skipped, or null. Set after every double step, even if no pawn can capture there.
    /// </summary>
    public ChessSquare? EnPassantTarget { get; private set; }

    /// <summary>Number of half-moves since the last capture or pawn move.</summary>
    public uint HalfMoveClock { get; private set; }
    public uint FullMoves { get; internal set; }

    /// <summary>Pieces that give check to the side to move.</summary>
    public ChessBitBoard AttackersToKing { get; private set; }

    public bool KingIsChecked => !AttackersToKing.IsEmpty;
    public bool KingIsDoubleChecked => AttackersToKing.Count > 1;

    public static ChessPosition FromFEN(string fen) => PositionText.ReadFEN(fen);

    /// <summary>Reads a position without move counters, which start at 0 and 1.</summary>
    public static ChessPosition FromEPD(string epd) => PositionText.ReadFEN(epd + " 0 1");

    public string FEN => PositionText.WriteFEN(this);

    /// <summary>The position as text without move counters. A position is repeated if these texts are equal.</summary>
    public string EPD => PositionText.WriteEPD(this);

    public ChessPosition Clone() =>
        new(Board.Clone(), PlayerTurn, CastlingRights, EnPassantTarget, HalfMoveClock, FullMoves)
        {
            AttackersToKing = AttackersToKing,
        };

    /// <summary>
    /// Makes a move without checking whether it is legal. A pawn on the last row becomes a piece of the given type,
    /// which can also be a pawn.
    /// </summary>
    public ChessMoveHistory Execute(ChessMove move, ChessPieceType promotion = ChessPieceType.Queen)
    {
        var piece = Board[move.Start]
            ?? throw new ChessMoveException(MoveException.MissingPiece, move.Start.ToString());
        var promotes = piece.IsPawn && move.End.Row == ChessRow.PromotionRowFor(PlayerTurn);
        var type =
            promotes && promotion.IsPromotionChoice ? ChessMoveType.Promotion
            : IsEnPassant(piece, move) ? ChessMoveType.EnPassant
            : IsCastling(piece, move) ? ChessMoveType.Castle
            : ChessMoveType.Normal;
        var captureSquare =
            type == ChessMoveType.EnPassant ? ChessSquare.At(move.End.Column, move.Start.Row) : move.End;
        var done = new ChessMoveHistory
        {
            Move = move,
            Type = type,
            Piece = piece,
            Capture = Board[captureSquare],
            CaptureSquare = captureSquare,
            PromotionType = promotion,
            PreviousEnPassantTarget = EnPassantTarget,
            PreviousAttackersToKing = AttackersToKing,
            PreviousCastlingRights = CastlingRights,
            PreviousHalfMoveClock = HalfMoveClock,
        };

        if (type == ChessMoveType.Castle)
            MoveRook(move.CastlingRookMove);
        if (done.Capture is not null)
            Board.Remove(captureSquare);
        Board.Move(move.Start, move.End, promotes ? new ChessPiece(promotion, PlayerTurn) : piece);

        EnPassantTarget =
            piece.IsPawn && Math.Abs(move.End - move.Start) == 16
                ? (ChessSquare)(((int)move.Start + (int)move.End) / 2)
                : null;
        CastlingRights = CastlingRights.After(move);
        HalfMoveClock = done.Capture is not null || piece.IsPawn ? 0 : HalfMoveClock + 1;
        PlayerTurn = PlayerTurn.Inverse();
        AttackersToKing = Board.AttackersToKing(PlayerTurn);
        return done;
    }

    public void Undo(in ChessMoveHistory executedMove)
    {
        Board.Move(executedMove.Move.End, executedMove.Move.Start, executedMove.Piece);
        if (executedMove.Capture is { } capture)
            Board.Put(capture, executedMove.CaptureSquare);
        if (executedMove.Type == ChessMoveType.Castle)
            MoveRook(executedMove.Move.CastlingRookMove.Reversed);

        EnPassantTarget = executedMove.PreviousEnPassantTarget;
        CastlingRights = executedMove.PreviousCastlingRights;
        HalfMoveClock = executedMove.PreviousHalfMoveClock;
        PlayerTurn = PlayerTurn.Inverse();
        AttackersToKing = executedMove.PreviousAttackersToKing;
    }

    /// <summary>
    /// Gives the turn to the other side without a move, to find out what that side could do. <see
    /// cref="AttackersToKing"/> is not updated and still refers to the king of the side that had the turn.
    /// </summary>
    public void SwapPlayerTurn() => PlayerTurn = PlayerTurn.Inverse();

    // Places the rook before clearing its old square. The reverse would change the order in which the computer opponent
    // tries moves, and so its choices.
    private void MoveRook(ChessMove rookMove)
    {
        Board[rookMove.End] = Board[rookMove.Start];
        Board[rookMove.Start] = null;
    }

    // After `SwapPlayerTurn`, the en passant target can belong to a pawn of the side to move. `IsEnPassantPossible`
    // excludes this case.
    private bool IsEnPassant(ChessPiece piece, ChessMove move) =>
        piece.IsPawn && move.End == EnPassantTarget && move.Start.Column != move.End.Column && IsEnPassantPossible;

    private bool IsEnPassantPossible =>
        EnPassantTarget is { } target && target.Row == (PlayerTurn.IsWhite ? ChessRow.Six : ChessRow.Three);

    private bool IsCastling(ChessPiece piece, ChessMove move) =>
        piece.IsKing
        && move.IsCastle(PlayerTurn)
        && Board[move.CastlingRookMove.Start] == new ChessPiece(ChessPieceType.Rook, PlayerTurn);
}
