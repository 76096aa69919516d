using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// What the match and the board ask of the way in which is being played. The app answers: a way of playing has screens of its own, which
/// nobody down here knows.
/// </summary>
public interface IGameModes
{
    GameMode ActualGameMode { get; }

    /// <summary>The last level that was asked for.</summary>
    IGameData? GameData { get; }

    /// <summary>Leaves whatever is open, and plays this level: from its save where there is one.</summary>
    void RequestGameStart(IGameData gameData);

    /// <summary>A match is over. Each way of playing has result screens of its own.</summary>
    void OpenResultScreen(IWindowsManager windowsManager, IGameData? gameData, KivoChessGameResult result);

    string GetLevelTitle();

    void OnLevelStarted(IGameData? gameData);
    void OnLevelProgressChanged(IGameData? gameData);
    void OnLevelCompleted(IGameData? gameData);
    void OnLevelFailed(IGameData? gameData);
    void OnGameScreenBackClick(IGameData? gameData);
    void OnGameSuccess(IGameData? gameData);
    void OnGameFailed(IGameData? gameData);
}
