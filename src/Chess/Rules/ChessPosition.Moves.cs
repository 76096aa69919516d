namespace KivoChess.Chess;

/// <summary>Where the pieces can go.</summary>
public sealed partial class ChessPosition
{
    /// <summary>Whether the piece on the start square may make the move and leave its own king safe.</summary>
    public bool IsMoveLegal(ChessMove move) => LegalDestinations(move.Start)[move.End];

    /// <summary>The squares to which the piece may legally go; none for an empty square or a piece of the side that waits.</summary>
    public ChessBitBoard LegalDestinations(ChessSquare from) => LegalDestinations(from, withSpecialMoves: true);

    /// <summary>The same, without asking what happens to the own king.</summary>
    public ChessBitBoard Destinations(ChessSquare from) => Destinations(from, withSpecialMoves: true);

    /// <summary>
    /// Every legal move of the side to move, in the order in which the computer opponent tries them.
    /// Castling and en-passant captures are the special moves; the opponent makes none.
    /// </summary>
    public void AddLegalMoves(List<ChessMove> moves, bool withSpecialMoves = true)
    {
        foreach (var from in Board.OrderedSquares)
        {
            foreach (var to in LegalDestinations(from, withSpecialMoves))
                moves.Add(new ChessMove(from, to));
        }
    }

    public bool HasLegalMove()
    {
        foreach (var from in Board.Bitboard(PlayerTurn))
        {
            if (!LegalDestinations(from).IsEmpty)
                return true;
        }
        return false;
    }

    private ChessBitBoard LegalDestinations(ChessSquare from, bool withSpecialMoves)
    {
        if (Board[from] is not { } piece || KingIsDoubleChecked && !piece.IsKing)
            return default;

        var legal = default(ChessBitBoard);
        foreach (var to in Destinations(from, withSpecialMoves))
        {
            if (KingStaysSafe(new ChessMove(from, to)))
                legal |= ChessBitBoard.Of(to);
        }
        return legal;
    }

    private ChessBitBoard Destinations(ChessSquare from, bool withSpecialMoves)
    {
        if (Board[from] is not { } piece || piece.Color != PlayerTurn)
            return default;

        var attacks = ChessAttackTable.Attacks(piece, from, Board.OccupiedSquares);
        if (piece.IsPawn)
        {
            var targets = Board.Bitboard(PlayerTurn.Inverse());
            if (withSpecialMoves && IsEnPassantPossible)
                targets |= ChessBitBoard.Of(EnPassantTarget!.Value);
            return PawnMoves(from) | attacks & targets;
        }

        var destinations = attacks & ~Board.Bitboard(PlayerTurn);
        return piece.IsKing && withSpecialMoves && !KingIsChecked ? destinations | CastlingDestinations() : destinations;
    }

    private ChessBitBoard PawnMoves(ChessSquare from)
    {
        var forward = PlayerTurn.IsWhite ? ShiftDirection.North : ShiftDirection.South;
        var empty = ~Board.OccupiedSquares;
        var step = ChessBitBoard.Of(from).Shifted(forward) & empty;
        var atHome = ChessBoard.StartFor(new ChessPiece(ChessPieceType.Pawn, PlayerTurn))[from];
        return atHome ? step | step.Shifted(forward) & empty : step;
    }

    private ChessBitBoard CastlingDestinations()
    {
        var destinations = default(ChessBitBoard);
        foreach (var right in ChessCastlingRight.For(PlayerTurn))
        {
            if (CastlingRights.Contains(right) && CanCastle(right))
                destinations |= ChessBitBoard.Of(right.CastlingMove.End);
        }
        return destinations;
    }

    // A position that came as a text may grant a right for which king or rook is missing.
    private bool CanCastle(ChessCastlingRight right)
    {
        if (Board[right.CastlingMove.Start] != new ChessPiece(ChessPieceType.King, right.Color)
            || Board[right.CastlingMove.CastlingRookMove.Start] != new ChessPiece(ChessPieceType.Rook, right.Color)
            || !(Board.OccupiedSquares & right.SquaresBetween).IsEmpty)
            return false;
        foreach (var square in right.KingPath)
        {
            if (!Board.Attackers(square, right.Color.Inverse()).IsEmpty)
                return false;
        }
        return true;
    }

    /// <summary>Looks at the board as the move would leave it, without making the move.</summary>
    internal bool KingStaysSafe(ChessMove move)
    {
        var piece = Board[move.Start]!.Value;
        if ((piece.IsKing ? move.End : Board.SquareForKing(piece.Color)) is not { } king)
            return true;

        var captured = ChessBitBoard.Of(IsEnPassant(piece, move) ? ChessSquare.At(move.End.Column, move.Start.Row) : move.End);
        var occupied = Board.OccupiedSquares & ~captured & ~ChessBitBoard.Of(move.Start) | ChessBitBoard.Of(move.End);
        return (Board.Attackers(king, piece.Color.Inverse(), occupied) & ~captured).IsEmpty;
    }
}
