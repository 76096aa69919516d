using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Every level starts here, whoever asks for it, and what becomes of it is reported here. The strategy of the level's mode
/// decides what follows; it stays until a level of another mode is asked for.
/// </summary>
public sealed class GameModeController : IGameModes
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

    /// <summary>A feature brings its way of playing; once, when it is set up.</summary>
    public void RegisterGameModeProvider(GameMode gameMode, GameModeProviderBase provider) => _providers.Add(gameMode, provider);

    public void Initialize()
    {
        _gameProfileManager = Service<GameProfileManager>();
        _adsManager = ProjectContext.GetInstance<KivoChessAdsManager>();
        RegisterGameModeProvider(GameMode.Default, new DefaultGameModeProvider());
        TryUpdateGameMode(GameMode.Default, force: true);
    }

    /// <summary>Leaves whatever is open, and plays this level: from its save where there is one.</summary>
    public void RequestGameStart(IGameData gameData)
    {
        if (!Enum.IsDefined(gameData.GameMode) && !_providers.ContainsKey(gameData.GameMode))
            throw new ArgumentOutOfRangeException(nameof(gameData), gameData.GameMode, "No such game mode");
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
        var isLost = result.Winner == KivoChessGameWinner.Opponent || result is { Winner: KivoChessGameWinner.None, Match.Level: not null };
        if (isLost) _strategy?.OpenLoseScreen(windowsManager, gameData, result);
        else _strategy?.OpenWinScreen(windowsManager, gameData, result);
    }

    public WinScreenConfig GetWinScreenConfig(WinScreenSettings result, Action nextLevelAction, Action menuAction) =>
        _strategy?.GetWinScreenConfig(result, nextLevelAction, menuAction) ?? new();

    public string GetLevelTitle() => _strategy?.GetLevelTitle() ?? "";

    public void OnLevelStarted(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnLevelStarted(level));
    public void OnLevelProgressChanged(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnLevelProgressChanged(level));
    public void OnLevelCompleted(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnLevelCompleted(level));
    public void OnLevelFailed(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnLevelFailed(level));
    public void OnGameScreenBackClick(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnGameScreenBackClick(level));
    public void OnGameSuccess(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnGameSuccess(level));
    public void OnGameFailed(IGameData? gameData) => CallStrategy(gameData, static (mode, level) => mode.OnGameFailed(level));

    /// <summary>A feature in trouble must not hold up the game.</summary>
    private void CallStrategy(IGameData? gameData, Action<BaseGameModeStrategy, IGameData> call)
    {
        if (_strategy is null) return;
        try { call(_strategy, gameData ?? new DefaultGameData(ActualGameMode)); }
        catch (Exception problem) { World.Current.Log.Error(problem, _strategy); }
    }
}
