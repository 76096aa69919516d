using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// Draws everything on the board except the pieces: selection, hints, warnings and the last move. Also decides which
/// pieces cover others.
/// </summary>
public interface IBoardMarks
{
    /// <summary>Called once the pieces of a new round are on the board.</summary>
    void StartGame(KivoChessGameGUI board);

    /// <summary>Marks the selected piece and the squares to which it can move.</summary>
    void ShowSelection(ChessSquare piece, ChessSquare[] destinations);

    /// <summary>Hides the hints when the selected piece starts to move. Its square stays coloured.</summary>
    void HideHints();

    /// <summary>Removes the selection and its hints. The last move stays marked.</summary>
    void ChangeTilesColorToOriginal();

    /// <summary>Removes the colours of the player's last move. Called before the opponent's move is shown.</summary>
    void HideLastMove();

    /// <summary>Shows a warning on each of the player's pieces that is under attack.</summary>
    void ShowWarnings();

    /// <summary>Hides the warning on a square whose piece has started to move.</summary>
    void HideWarning(ChessSquare square);

    /// <summary>Hides the warnings that no longer apply after the opponent's move.</summary>
    void HideResolvedWarnings();

    /// <summary>Removes everything except the colours of the last move. Called at the end of a round.</summary>
    void HideAll();

    /// <summary>Updates the sorting order of the pieces to their current squares.</summary>
    void UpdateSorting();

    /// <summary>Shows above the opponent's king that the opponent is thinking.</summary>
    void ShowThinking(ChessSquare king);
    void HideThinking();
}
