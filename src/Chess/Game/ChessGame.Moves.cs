namespace KivoChess.Chess;

public partial class ChessGame
{
    public bool IsMoveLegal(ChessMove move) => _position.IsMoveLegal(move);

    /// <summary>
    /// Returns whether the move is legal if the safety of the own king is ignored. Used to explain a refused move to
    /// the player.
    /// </summary>
    public bool IsMoveLegalForCheckTooltip(ChessMove move) => _position.Destinations(move.Start)[move.End];

    /// <summary>Returns the squares to which a piece can legally move.</summary>
    public ChessSquare[] MovableForPiece(ChessSquare from, bool considerFinishCheck = true) =>
        considerFinishCheck && HasGameFinished ? [] : [.. _position.LegalDestinations(from)];

    /// <summary>Returns the squares that a piece can reach if the safety of its own king is ignored.</summary>
    public ChessSquare[] MovableForPieceNextMove(ChessSquare from, bool considerFinishCheck = true) =>
        considerFinishCheck && HasGameFinished ? [] : [.. _position.Destinations(from)];

    /// <summary>Returns every legal move of the side to move.</summary>
    public ChessMove[] AllAvailableMoves(bool considerFinishCheck = true)
    {
        var moves = new List<ChessMove>();
        if (!considerFinishCheck || !HasGameFinished)
            _position.AddLegalMoves(moves);
        return [.. moves];
    }

    /// <summary>
    /// Returns the moves with which the side that just moved attacks the given squares, as if the selected piece had
    /// already left its own square.
    /// </summary>
    public ChessMove[] OpponentMovesOnTiles(IEnumerable<ChessSquare> squares, ChessSquare selectedSquare) =>
        [.. FindAttacks(squares, PlayerTurn.Inverse(), Board.OccupiedSquares & ~ChessBitBoard.Of(selectedSquare))];

    /// <summary>
    /// Returns the attacks of the player's opponent on the given squares. The opponent's king attacks only squares to
    /// which it can legally move.
    /// </summary>
    public ChessMove[] OpponentAttacksOnTiles(IEnumerable<ChessSquare> squares, ChessColor playerColor) =>
        [
            .. FindAttacks(squares, playerColor.Inverse(), Board.OccupiedSquares)
                .Where(attack => Board[attack.Start] is { IsKing: false } || _position.KingStaysSafe(attack)),
        ];

    /// <summary>
    /// Returns the moves with which a side attacks the given squares. Castling is left out, because it cannot capture.
    /// </summary>
    private List<ChessMove> FindAttacks(IEnumerable<ChessSquare> squares, ChessColor attacker, ChessBitBoard stoppers)
    {
        var targets = default(ChessBitBoard);
        foreach (var square in squares)
            targets |= ChessBitBoard.Of(square);

        // In a double check only the king can move. `KingIsDoubleChecked` is about the side to move, so it does not
        // restrict the other side.
        var onlyKingMoves = attacker == PlayerTurn && _position.KingIsDoubleChecked;
        var attacks = new List<ChessMove>();
        foreach (var from in Board.SquaresInSearchOrder)
        {
            if (Board[from] is not { } piece || piece.Color != attacker || onlyKingMoves && !piece.IsKing)
                continue;
            foreach (var to in ChessAttackTable.Attacks(piece, from, stoppers) & targets)
                attacks.Add(new ChessMove(from, to));
        }
        return attacks;
    }
}
