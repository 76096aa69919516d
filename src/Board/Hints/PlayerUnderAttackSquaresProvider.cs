using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Finds the opponent's current attacks on the player's pieces.</summary>
public sealed class PlayerUnderAttackSquaresProvider(ChessGame game, ChessColor playerColor)
{
    /// <summary>The result of the last call of <see cref="GetOpponentAttacks"/>.</summary>
    public IReadOnlyList<ChessMove> CachedOpponentAttacks { get; private set; } = [];

    public IReadOnlyList<ChessMove> GetOpponentAttacks()
    {
        List<ChessSquare> own = [];
        foreach (var square in game.Board.Bitboard(playerColor))
            own.Add(square);
        return CachedOpponentAttacks = game.OpponentAttacksOnTiles(own, playerColor);
    }

    /// <summary>Returns whether the piece on a square attacks any of the player's pieces.</summary>
    public bool TileHasCurrentThreatening(ChessSquare square) =>
        CachedOpponentAttacks.Any(attack => attack.Start == square);
}
