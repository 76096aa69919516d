namespace KivoChess.Chess;

/// <summary>What can be done next, and what threatens.</summary>
public partial class ChessGame
{
    public bool IsMoveLegal(ChessMove move) => _position.IsMoveLegal(move);

    /// <summary>Whether a move is fine but for the own king's safety: such a refusal is explained to the player.</summary>
    public bool IsMoveLegalForCheckTooltip(ChessMove move) => _position.Destinations(move.Start)[move.End];

    /// <summary>The squares to which a piece may legally go.</summary>
    public ChessSquare[] MovableForPiece(ChessSquare from, bool considerFinishCheck = true) =>
        considerFinishCheck && HasGameFinished ? [] : [.. _position.LegalDestinations(from)];

    /// <summary>The squares that a piece reaches if its own king doesn't matter.</summary>
    public ChessSquare[] MovableForPieceNextMove(ChessSquare from, bool considerFinishCheck = true) =>
        considerFinishCheck && HasGameFinished ? [] : [.. _position.Destinations(from)];

    /// <summary>Every legal move of the side to move.</summary>
    public ChessMove[] AllAvailableMoves(bool considerFinishCheck = true)
    {
        var moves = new List<ChessMove>();
        if (!considerFinishCheck || !HasGameFinished)
            _position.AddLegalMoves(moves);
        return [.. moves];
    }

    /// <summary>
    /// The moves by which the waiting side attacks the given squares if the piece on the selected square were gone:
    /// what threatens a piece wherever it goes.
    /// </summary>
    public ChessMove[] OpponentMovesOnTiles(IEnumerable<ChessSquare> squares, ChessSquare selectedSquare) =>
        [.. FindAttacks(squares, PlayerTurn.Inverse(), Board.OccupiedSquares & ~ChessBitBoard.Of(selectedSquare))];

    /// <summary>The moves by which the player's opponent attacks the given squares. Its king attacks only where it could go.</summary>
    public ChessMove[] OpponentAttacksOnTiles(IEnumerable<ChessSquare> squares, ChessColor playerColor) =>
        [.. FindAttacks(squares, playerColor.Inverse(), Board.OccupiedSquares)
            .Where(attack => Board[attack.Start] is { IsKing: false } || _position.KingStaysSafe(attack))];

    private List<ChessMove> FindAttacks(IEnumerable<ChessSquare> squares, ChessColor attacker, ChessBitBoard stoppers)
    {
        var targets = default(ChessBitBoard);
        foreach (var square in squares)
            targets |= ChessBitBoard.Of(square);

        // Only the side to move is in check, and bound by it. The other one threatens with everything it has.
        var onlyKingMoves = attacker == PlayerTurn && _position.KingIsDoubleChecked;
        var attacks = new List<ChessMove>();
        foreach (var from in Board.OrderedSquares)
        {
            if (Board[from] is not { } piece || piece.Color != attacker || onlyKingMoves && !piece.IsKing)
                continue;
            foreach (var to in ChessAttackTable.Attacks(piece, from, stoppers) & targets)
                attacks.Add(new ChessMove(from, to));
        }
        return attacks;
    }
}
