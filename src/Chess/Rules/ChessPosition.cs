namespace KivoChess.Chess;

/// <summary>
/// A position on which moves can be tried out and taken back. It knows the rules of movement and nothing of the game
/// around it: repetitions, results and notation are <see cref="ChessGame"/>'s.
/// </summary>
public sealed partial class ChessPosition
{
    /// <summary>The start position.</summary>
    public ChessPosition() : this(new ChessBoard(), ChessColor.White, ChessCastling.All, null, 0, 1) { }

    internal ChessPosition(ChessBoard board, ChessColor playerTurn, ChessCastling rights, ChessSquare? enPassantTarget, uint fiftyMovesRule, uint fullMoves)
    {
        Board = board;
        PlayerTurn = playerTurn;
        CastlingRights = rights;
        EnPassantTarget = enPassantTarget;
        FiftyMovesRule = fiftyMovesRule;
        FullMoves = fullMoves;
        AttackersToKing = board.AttackersToKing(playerTurn);
    }

    public ChessBoard Board { get; }
    public ChessColor PlayerTurn { get; private set; }
    public ChessCastling CastlingRights { get; private set; }

    /// <summary>The square that a pawn has just passed over, set after every double step, whether or not anything could take there.</summary>
    public ChessSquare? EnPassantTarget { get; private set; }

    /// <summary>Half-moves since the last capture or pawn move.</summary>
    public uint FiftyMovesRule { get; private set; }
    public uint FullMoves { get; internal set; }

    /// <summary>The pieces giving check to the side to move.</summary>
    public ChessBitBoard AttackersToKing { get; private set; }

    public bool KingIsChecked => !AttackersToKing.IsEmpty;
    public bool KingIsDoubleChecked => AttackersToKing.Count > 1;

    public static ChessPosition FromFEN(string fen) => PositionText.ReadFEN(fen);

    /// <summary>Reads a position without clocks; they start afresh.</summary>
    public static ChessPosition FromEPD(string epd) => PositionText.ReadFEN(epd + " 0 1");

    public string FEN => PositionText.WriteFEN(this);

    /// <summary>The position without its clocks: two positions repeat each other when these texts are equal.</summary>
    public string EPD => PositionText.WriteEPD(this);

    public ChessPosition Clone() =>
        new(Board.Clone(), PlayerTurn, CastlingRights, EnPassantTarget, FiftyMovesRule, FullMoves) { AttackersToKing = AttackersToKing };

    /// <summary>
    /// Makes a move, without asking whether it is legal. A pawn on the last row becomes the given piece, whatever that is:
    /// the hints let it stay a pawn.
    /// </summary>
    public ChessMoveHistory Execute(ChessMove move, ChessPieceType promotion = ChessPieceType.Queen)
    {
        var piece = Board[move.Start] ?? throw new ChessMoveException(MoveException.MissingPiece, move.Start.ToString());
        var promotes = piece.IsPawn && move.End.Row == ChessRow.PromotionRowFor(PlayerTurn);
        var type = promotes && promotion.IsPromotionChoice ? ChessMoveType.Promotion
            : IsEnPassant(piece, move) ? ChessMoveType.EnPassant
            : IsCastling(piece, move) ? ChessMoveType.Castle
            : ChessMoveType.Normal;
        var captureSquare = type == ChessMoveType.EnPassant ? ChessSquare.At(move.End.Column, move.Start.Row) : move.End;
        var done = new ChessMoveHistory
        {
            Move = move,
            Type = type,
            Piece = piece,
            Capture = Board[captureSquare],
            CaptureSquare = captureSquare,
            PromotionType = promotion,
            EnPassantTarget = EnPassantTarget,
            KingAttackers = AttackersToKing,
            Rights = CastlingRights,
            FiftyMovesRule = FiftyMovesRule,
        };

        if (type == ChessMoveType.Castle)
            MoveRook(move.CastlingRookMove);
        if (done.Capture is not null)
            Board.Remove(captureSquare);
        Board.Move(move.Start, move.End, promotes ? new ChessPiece(promotion, PlayerTurn) : piece);

        EnPassantTarget = piece.IsPawn && Math.Abs(move.End - move.Start) == 16
            ? (ChessSquare)(((int)move.Start + (int)move.End) / 2)
            : null;
        CastlingRights = CastlingRights.After(move);
        FiftyMovesRule = done.Capture is not null || piece.IsPawn ? 0 : FiftyMovesRule + 1;
        PlayerTurn = PlayerTurn.Inverse();
        AttackersToKing = Board.AttackersToKing(PlayerTurn);
        return done;
    }

    /// <summary>Takes back the move that was made last.</summary>
    public void Undo(in ChessMoveHistory executedMove)
    {
        Board.Move(executedMove.Move.End, executedMove.Move.Start, executedMove.Piece);
        if (executedMove.Capture is { } capture)
            Board.Put(capture, executedMove.CaptureSquare);
        if (executedMove.Type == ChessMoveType.Castle)
            MoveRook(executedMove.Move.CastlingRookMove.Reversed);

        EnPassantTarget = executedMove.EnPassantTarget;
        CastlingRights = executedMove.Rights;
        FiftyMovesRule = executedMove.FiftyMovesRule;
        PlayerTurn = PlayerTurn.Inverse();
        AttackersToKing = executedMove.KingAttackers;
    }

    /// <summary>
    /// Gives the turn to the other side and changes nothing else, to see what it could do next.
    /// <see cref="AttackersToKing"/> still tells of the king of the side that was to move.
    /// </summary>
    public void SwapPlayerTurn() => PlayerTurn = PlayerTurn.Inverse();

    // The rook appears before it leaves: in the line of squares it goes to another place, unlike a piece that moves.
    private void MoveRook(ChessMove rookMove)
    {
        Board[rookMove.End] = Board[rookMove.Start];
        Board[rookMove.Start] = null;
    }

    // The square passed over is on the sixth row of the side that may take there. After a swap of turns it is on the third,
    // and a pawn of the same side stands behind it.
    private bool IsEnPassant(ChessPiece piece, ChessMove move) =>
        piece.IsPawn && move.End == EnPassantTarget && move.Start.Column != move.End.Column && IsEnPassantPossible;

    private bool IsEnPassantPossible => EnPassantTarget is { } target && target.Row == (PlayerTurn.IsWhite ? ChessRow.Six : ChessRow.Three);

    private bool IsCastling(ChessPiece piece, ChessMove move) =>
        piece.IsKing && move.IsCastle(PlayerTurn) && Board[move.CastlingRookMove.Start] == new ChessPiece(ChessPieceType.Rook, PlayerTurn);
}
