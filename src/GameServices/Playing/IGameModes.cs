using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// Gives the match and the board access to the current game mode. The app implements this interface, because only the
/// app knows the screens of each mode.
/// </summary>
public interface IGameModes
{
    GameMode ActualGameMode { get; }

    /// <summary>The last requested level.</summary>
    IGameData? GameData { get; }

    /// <summary>Closes all open windows and starts this level, or continues it if it was saved.</summary>
    void RequestGameStart(IGameData gameData);

    /// <summary>Opens the result screen of the game mode after a match.</summary>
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
