using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>The opponent's present attacks on the player's pieces.</summary>
public sealed class PlayerUnderAttackSquaresProvider(ChessGame game, ChessColor playerColor)
{
    /// <summary>As they were when last asked for.</summary>
    public IReadOnlyList<ChessMove> CachedOpponentAttacks { get; private set; } = [];

    public IReadOnlyList<ChessMove> GetOpponentAttacks()
    {
        List<ChessSquare> own = [];
        foreach (var square in game.Board.Bitboard(playerColor)) own.Add(square);
        return CachedOpponentAttacks = game.OpponentAttacksOnTiles(own, playerColor);
    }

    /// <summary>Whether the piece there attacks any of the player's pieces.</summary>
    public bool TileHasCurrentThreatening(ChessSquare square) => CachedOpponentAttacks.Any(attack => attack.Start == square);
}
