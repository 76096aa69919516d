using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Starts all matches and levels. Reports their progress to the strategy of the game mode, which also decides about the
/// next screens.
/// </summary>
public sealed class GameModeController : IGameModes
{
    private readonly Dictionary<GameMode, GameModeProviderBase> _providers = [];
    private GameProfileManager _gameProfileManager = null!;
    private KivoChessAdsManager? _adsManager;
    private BaseGameModeStrategy? _strategy;

    public GameMode ActualGameMode { get; private set; }

    /// <summary>The last level that was requested.</summary>
    public IGameData? GameData { get; private set; }

    /// <summary>The name under which analytics reports the question about ratings.</summary>
    public RateUsAnalytics.Placement RateUsPlacement => _strategy?.GetPlacement() ?? RateUsAnalytics.Placement.core;

    /// <summary>Registers the game mode of a feature. Called once, when the feature is set up.</summary>
    public void RegisterGameModeProvider(GameMode gameMode, GameModeProviderBase provider) =>
        _providers.Add(gameMode, provider);

    public void Initialize()
    {
        _gameProfileManager = Service<GameProfileManager>();
        _adsManager = ProjectContext.GetInstance<KivoChessAdsManager>();
        RegisterGameModeProvider(GameMode.Default, new DefaultGameModeProvider());
        TryUpdateGameMode(GameMode.Default, force: true);
    }

    /// <summary>Leaves the current scene and starts a level, or continues it if it was saved.</summary>
    public void RequestGameStart(IGameData gameData)
    {
        if (!Enum.IsDefined(gameData.GameMode) && !_providers.ContainsKey(gameData.GameMode))
            throw new ArgumentOutOfRangeException(nameof(gameData), gameData.GameMode, "There is no such game mode");
        TryUpdateGameMode(gameData.GameMode, force: false);
        _gameProfileManager.TotalLevelAttempts++;
        _adsManager?.SetLevelAttempt(_gameProfileManager.TotalLevelAttempts);
        GameData = gameData;
        SceneHelper.LoadSceneAsync(ProjectScenes.Game);
    }

    /// <summary>Creates the strategy of a game mode. Modes that are not registered use the default strategy.</summary>
    public void TryUpdateGameMode(GameMode gameMode, bool force)
    {
        if (!force && gameMode == ActualGameMode && _strategy is not null)
            return;
        ActualGameMode = gameMode;
        _strategy = (
            _providers.GetValueOrDefault(gameMode) ?? _providers.GetValueOrDefault(GameMode.Default)
        )?.ProvideMode();
    }

    public void OpenMainScreen(WindowsManager windowsManager) => _strategy?.OpenMainScreen(windowsManager);

    /// <summary>Opens the result screen of the game mode after a match.</summary>
    public void OpenResultScreen(IWindowsManager windowsManager, IGameData? gameData, KivoChessGameResult result)
    {
        gameData ??= new DefaultGameData(ActualGameMode);
        var isLost =
            result.Winner == KivoChessGameWinner.Opponent
            || result is { Winner: KivoChessGameWinner.None, Match.Level: not null };
        if (isLost)
            _strategy?.OpenLoseScreen(windowsManager, gameData, result);
        else
            _strategy?.OpenWinScreen(windowsManager, gameData, result);
    }

    public WinScreenConfig GetWinScreenConfig(WinScreenSettings result, Action nextLevelAction, Action menuAction) =>
        _strategy?.GetWinScreenConfig(result, nextLevelAction, menuAction) ?? new();

    public string GetLevelTitle() => _strategy?.GetLevelTitle() ?? "";

    public void OnLevelStarted(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnLevelStarted(level));

    public void OnLevelProgressChanged(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnLevelProgressChanged(level));

    public void OnLevelCompleted(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnLevelCompleted(level));

    public void OnLevelFailed(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnLevelFailed(level));

    public void OnGameScreenBackClick(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnGameScreenBackClick(level));

    public void OnGameSuccess(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnGameSuccess(level));

    public void OnGameFailed(IGameData? gameData) =>
        CallStrategy(gameData, static (mode, level) => mode.OnGameFailed(level));

    /// <summary>Calls the strategy. An exception is logged, so that a faulty feature cannot stop the game.</summary>
    private void CallStrategy(IGameData? gameData, Action<BaseGameModeStrategy, IGameData> call)
    {
        if (_strategy is null)
            return;
        try
        {
            call(_strategy, gameData ?? new DefaultGameData(ActualGameMode));
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(problem, _strategy);
        }
    }
}
