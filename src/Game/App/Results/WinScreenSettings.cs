using KivoChess.Chess;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>How a match ended, and what its result screen is to show.</summary>
/// <param name="WidgetControllers">Templates of the blocks that come in below the result.</param>
/// <param name="FinishType">How the last round ended.</param>
/// <param name="NeedAnimation">Whether those blocks come in one by one.</param>
/// <param name="IsNewModes">The match was a level, of a feature or of the game itself, or a challenge.</param>
/// <param name="IsTutorial">It was the guided first game.</param>
public sealed record WinScreenSettings(
    GameMode WinScreenMode, List<AbstractWidgetController> WidgetControllers, KivoChessMatch Match, ChessGameFinishType FinishType, KivoChessGameWinner Winner,
    bool NeedAnimation, DifficultyType UnlockedDifficulty, bool IsNewModes, bool IsTutorial)
{
    public bool IsWon => FinishType == ChessGameFinishType.Checkmate && Winner == KivoChessGameWinner.Player;
    public bool IsLost => FinishType == ChessGameFinishType.Checkmate && Winner == KivoChessGameWinner.Opponent;
}
