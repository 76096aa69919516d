using KivoChess.Chess;

namespace KivoChess.Demo;

public interface IBoardInputHandler
{
    /// <summary>Whether the board reacts to the player.</summary>
    bool IsInputEnabled { get; }

    /// <summary>Whether the player can lift pieces.</summary>
    bool CanLiftPieces { get; }

    void OnPressed(ChessSquare square);

    /// <summary>
    /// Called when the pointer is released. The first square is null if no piece was lifted, the second one if the
    /// piece was not moved to a tile.
    /// </summary>
    void OnReleased(ChessSquare? from, ChessSquare? to);
}
