namespace KivoChess.Chess;

public sealed partial class ChessPosition
{
    /// <summary>
    /// Returns whether the piece on the start square can make this move without leaving its own king in check.
    /// </summary>
    public bool IsMoveLegal(ChessMove move) => LegalDestinations(move.Start)[move.End];

    /// <summary>
    /// Returns the squares to which a piece can legally move. Empty if there is no piece, or if its side does not have
    /// the turn.
    /// </summary>
    public ChessBitBoard LegalDestinations(ChessSquare from) => LegalDestinations(from, withSpecialMoves: true);

    /// <summary>Returns the squares that a piece can reach if the safety of its own king is ignored.</summary>
    public ChessBitBoard Destinations(ChessSquare from) => Destinations(from, withSpecialMoves: true);

    /// <summary>
    /// Adds every legal move of the side to move, in the order in which the computer opponent tries them. Special moves
    /// are castling and en passant captures, which the opponent does not consider.
    /// </summary>
    public void AddLegalMoves(List<ChessMove> moves, bool withSpecialMoves = true)
    {
        foreach (var from in Board.SquaresInSearchOrder)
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
        return piece.IsKing && withSpecialMoves && !KingIsChecked
            ? destinations | CastlingDestinations()
            : destinations;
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

    // Also checks that king and rook are in place, because a position read from text can have a castling right without
    // them.
    private bool CanCastle(ChessCastlingRight right)
    {
        if (
            Board[right.CastlingMove.Start] != new ChessPiece(ChessPieceType.King, right.Color)
            || Board[right.CastlingMove.CastlingRookMove.Start] != new ChessPiece(ChessPieceType.Rook, right.Color)
            || !(Board.OccupiedSquares & right.SquaresBetween).IsEmpty
        )
            return false;
        foreach (var square in right.KingPath)
        {
            if (!Board.Attackers(square, right.Color.Inverse()).IsEmpty)
                return false;
        }
        return true;
    }

    /// <summary>Returns whether the own king is safe after a move. Does not make the move.</summary>
    internal bool KingStaysSafe(ChessMove move)
    {
        var piece = Board[move.Start]!.Value;
        if ((piece.IsKing ? move.End : Board.SquareForKing(piece.Color)) is not { } king)
            return true;

        var captured = ChessBitBoard.Of(
            IsEnPassant(piece, move) ? ChessSquare.At(move.End.Column, move.Start.Row) : move.End
        );
        var occupied = Board.OccupiedSquares & ~captured & ~ChessBitBoard.Of(move.Start) | ChessBitBoard.Of(move.End);
        return (Board.Attackers(king, piece.Color.Inverse(), occupied) & ~captured).IsEmpty;
    }
}
