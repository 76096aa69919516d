using KivoChess.Core;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Every level starts here, whoever asks for it, and what becomes of it is reported here. The strategy of the level's mode
/// decides what follows; it stays until a level of another mode is asked for.
/// </summary>
public sealed class GameModeController
{
    private readonly Dictionary<GameMode, GameModeProviderBase> _providers = [];
    private GameProfileManager _gameProfileManager = null!;
    private KivoChessAdsManager? _adsManager;
    private BaseGameModeStrategy? _strategy;

    public GameMode ActualGameMode { get; private set; }

    /// <summary>The last level that was asked for.</summary>
    public IGameData? GameData { get; private set; }

    /// <summary>Where reports say that the player was asked for a rating.</summary>
    public RateUsAnalytics.Placement RateUsPlacement => _strategy?.GetPlacement() ?? RateUsAnalytics.Placement.core;

    public void RegisterGameModeProvider(GameMode gameMode, GameModeProviderBase provider) => _providers.Add(gameMode, provider);

    public void Initialize()
    {
        _gameProfileManager = ProjectContext.GetInstance<GameProfileManager>()!;
        _adsManager = ProjectContext.GetInstance<KivoChessAdsManager>();
        RegisterGameModeProvider(GameMode.Default, new DefaultGameModeProvider());
        RegisterGameModeProvider(GameMode.Tutorial, new DefaultGameModeProvider());
        TryUpdateGameMode(GameMode.Default, force: true);
    }

    public void RequestGameStart(IGameData gameData)
    {
        if (!Enum.IsDefined(gameData.GameMode)) throw new ArgumentOutOfRangeException(nameof(gameData), gameData.GameMode, "No such game mode");
        TryUpdateGameMode(gameData.GameMode, force: false);
        _gameProfileManager.TotalLevelAttempts++;
        _adsManager?.SetLevelAttempt(_gameProfileManager.TotalLevelAttempts);
        GameData = gameData;
        SceneHelper.LoadSceneAsync(ProjectScenes.Game);
    }

    /// <summary>A mode that nobody has registered is played like a standard game.</summary>
    public void TryUpdateGameMode(GameMode gameMode, bool force)
    {
        if (!force && gameMode == ActualGameMode && _strategy is not null) return;
        ActualGameMode = gameMode;
        _strategy = (_providers.GetValueOrDefault(gameMode) ?? _providers.GetValueOrDefault(GameMode.Default))?.ProvideMode();
    }

    public void OpenMainScreen(WindowsManager windowsManager) => _strategy?.OpenMainScreen(windowsManager);

    /// <summary>A match is over. Each way of playing has result screens of its own.</summary>
    public void OpenResultScreen(IWindowsManager windowsManager, IGameData? gameData, KivoChessGameResult result)
    {
        gameData ??= new DefaultGameData(ActualGameMode);
        if (result.Winner == KivoChessGameWinner.Opponent) _strategy?.OpenLoseScreen(windowsManager, gameData, result);
        else _strategy?.OpenWinScreen(windowsManager, gameData, result);
    }

    public string GetLevelTitle() => _strategy?.GetLevelTitle() ?? "";

    public void OnLevelStarted(IGameData? gameData) => _strategy?.OnLevelStarted(gameData ?? new DefaultGameData(ActualGameMode));
    public void OnLevelCompleted(IGameData? gameData) => _strategy?.OnLevelCompleted(gameData ?? new DefaultGameData(ActualGameMode));
    public void OnLevelFailed(IGameData? gameData) => _strategy?.OnLevelFailed(gameData ?? new DefaultGameData(ActualGameMode));
    public void OnGameScreenBackClick(IGameData? gameData) => _strategy?.OnGameScreenBackClick(gameData ?? new DefaultGameData(ActualGameMode));
    public void OnGameSuccess(IGameData? gameData) => _strategy?.OnGameSuccess(gameData ?? new DefaultGameData(ActualGameMode));
    public void OnGameFailed(IGameData? gameData) => _strategy?.OnGameFailed(gameData ?? new DefaultGameData(ActualGameMode));
}
