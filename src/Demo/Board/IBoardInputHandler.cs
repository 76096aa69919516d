using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>What a scene makes of the player's hand on its board.</summary>
public interface IBoardInputHandler
{
    /// <summary>False while the board does not listen at all.</summary>
    bool IsInputEnabled { get; }

    /// <summary>Whether pieces can be lifted.</summary>
    bool CanLiftPieces { get; }

    void OnPressed(ChessSquare square);

    /// <summary>The pointer is up again. None of the squares if no piece was lifted, or if it was not carried to a tile.</summary>
    void OnReleased(ChessSquare? from, ChessSquare? to);
}
