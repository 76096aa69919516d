using KivoChess.Chess;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The result of a match, with settings for the result screen.</summary>
/// <param name="WidgetControllers">Templates of the features' panels below the result.</param>
/// <param name="FinishType">How the last round ended.</param>
/// <param name="NeedAnimation">Whether the features' panels appear one by one.</param>
/// <param name="IsNewModes">Whether the match was a level or a challenge. The result then shows no score.</param>
/// <param name="IsTutorial">Whether the match was the tutorial.</param>
public sealed record WinScreenSettings(
    GameMode WinScreenMode,
    List<AbstractWidgetController> WidgetControllers,
    KivoChessMatch Match,
    ChessGameFinishType FinishType,
    KivoChessGameWinner Winner,
    bool NeedAnimation,
    DifficultyType UnlockedDifficulty,
    bool IsNewModes,
    bool IsTutorial
)
{
    public bool IsWon => FinishType == ChessGameFinishType.Checkmate && Winner == KivoChessGameWinner.Player;
    public bool IsLost => FinishType == ChessGameFinishType.Checkmate && Winner == KivoChessGameWinner.Opponent;
}
