using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>All that is drawn on the board beside the pieces, and how these overlap.</summary>
public interface IBoardMarks
{
    /// <summary>The round's pieces stand on the board.</summary>
    void StartGame(KivoChessGameGUI board);

    /// <summary>Marks a selected piece and the squares to which it may go.</summary>
    void ShowSelection(ChessSquare piece, ChessSquare[] destinations);

    /// <summary>The piece is on its way: the hints go, the colour of its square stays.</summary>
    void HideHints();

    /// <summary>Takes away the selection and its hints. What stays marked is the last move that stands.</summary>
    void ChangeTilesColorToOriginal();

    /// <summary>Takes away the player's last move before the opponent's is shown.</summary>
    void HideLastMove();

    /// <summary>Warns of every attack on the player's pieces.</summary>
    void ShowWarnings();

    /// <summary>The piece that stood there is on its way.</summary>
    void HideWarning(ChessSquare square);

    /// <summary>Takes away the warnings that the opponent's move has settled.</summary>
    void HideResolvedWarnings();

    /// <summary>The game is over: only the pieces stay, and how the last of them moved.</summary>
    void HideAll();

    /// <summary>Lets the pieces overlap as they stand now.</summary>
    void UpdateSorting();

    /// <summary>The opponent thinks, and one sees it above its king.</summary>
    void ShowThinking(ChessSquare king);
    void HideThinking();
}
