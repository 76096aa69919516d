using KivoChess.Core;
using KivoChess.LiveOps;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Gives live events information about the player, and starts their levels.</summary>
public sealed class LiveOpsAppStateSender : ILiveOpsAppStateSender
{
    private const string WonMatchesKey = "LiveOps.WonMatches";

    private readonly IKivoAppController _appController;
    private readonly GameModeController _gameModes;
    private readonly LiveOpsUiAdapter _ui;
    private readonly GameProfileManager _profile;
    private readonly IDataProvider _settings;
    private bool _isTutorialReported;

    public LiveOpsAppStateSender(
        IKivoAppController appController,
        GameModeController gameModes,
        GameManager games,
        LiveOpsUiAdapter ui,
        GameProfileManager profile,
        IDataProvider settings
    )
    {
        _appController = appController;
        _gameModes = gameModes;
        _ui = ui;
        _profile = profile;
        _settings = settings;
        _isTutorialReported = IsTutorialComplete;
        // Players who have updated the game keep the number of matches that they have won.
        if (!settings.HasKey<int>(WonMatchesKey))
            LevelsComplete = profile.TotalSuccessLevels;
        appController.SessionStateChanged += state =>
        {
            if (state == KivoSessionState.started)
                SessionChanged?.Invoke();
        };
        games.LevelFinished += OnLevelFinished;
        SceneHelper.OnSceneLoadedEvent += _ => ReportTutorial();
    }

    public event LevelStartedDelegate? LiveOpsLevelStarted;
    public event LevelProgressChanged? LiveOpsLevelProgressChanged;
    public event LevelCompleteDelegate? LiveOpsLevelComplete;
    public event LevelLoseDelegate? LiveOpsLevelFailed;
    public event Action? NotLiveOpsLevelComplete;
    public event Action? TutorialComplete;
    public event Action? SessionChanged;

    /// <summary>
    /// Controller of the live events. Set by <see cref="LiveOpsWrapper"/>, because the controller is created after this
    /// object.
    /// </summary>
    public LiveOpsController LiveOpsController { get; set; } = null!;

    public bool IsTutorialComplete => _profile.IsTutorialCompleted;
    public int SessionNumber => _appController.SessionNumber;
    public int LevelsComplete
    {
        get => _settings.GetValue(WonMatchesKey, 0);
        private set => _settings.SetValue(WonMatchesKey, value);
    }
    public DateTime InstallDate => _appController.InstallDate;

    public bool CanShowReward(LiveOpsRewardType type) => type == LiveOpsRewardType.Medal;

    public int GetContentSegment() => 0;

    public string? GetBannerType() => "standard";

    public void RequestLevelStart(PlayRequestData request)
    {
        if (DownloadedLevel.Read(LiveOpsController.GetLevelString(request.LevelId)) is not { } level)
        {
            _ui.OpenAlertPopup(LiveOpsAlertPopupType.SomethingWrong);
            return;
        }
        _gameModes.RequestGameStart(
            new LiveOpsGameData(
                LiveOpsController.CurrentEventId,
                request.LevelId,
                request.LevelNum,
                request.LevelProgress,
                level
            )
        );
        _ui.CloseEventUI();
    }

    /// <summary>
    /// Returns whether all levels of the event can be played. Checks them in advance, so that the player never reaches
    /// a broken one.
    /// </summary>
    public bool ValidateLevelPack(ref string? error)
    {
        using var pack = LiveOpsController.GetCurrentLevelPackParser();
        foreach (var level in LiveOpsController.GetFromLevelsPack<LiveOpsSequence>()?.Levels ?? [])
        {
            if (
                pack?.ResourceBytes(level.Id) is { } bytes
                && DownloadedLevel.Read(System.Text.Encoding.UTF8.GetString(bytes)) is not null
            )
                continue;
            error = $"level_{level.Id}";
            return false;
        }
        error = null;
        return true;
    }

    // -1 means that a level has no stages.
    public void OnLevelStarted(LiveOpsGameData level) => LiveOpsLevelStarted?.Invoke(level.LevelId, -1);

    public void OnLevelProgressChanged(LiveOpsGameData level) =>
        LiveOpsLevelProgressChanged?.Invoke(level.LevelId, level.LevelProgress);

    public void OnLevelCompleted(LiveOpsGameData level) =>
        LiveOpsLevelComplete?.Invoke(level.LevelId, level.LevelProgress, (int)level.LevelTime1S, null, -1);

    public void OnLevelFailed(LiveOpsGameData level) =>
        LiveOpsLevelFailed?.Invoke(level.LevelId, level.LevelProgress, (int)level.LevelTime1S, -1);

    /// <summary>
    /// Counts won matches. The first match counts too, although the tutorial helps with some of its moves.
    /// </summary>
    private void OnLevelFinished(LevelOutcome outcome)
    {
        if (!outcome.IsWon || outcome.Level.GameMode is not (GameMode.Default or GameMode.Tutorial))
            return;
        LevelsComplete++;
        NotLiveOpsLevelComplete?.Invoke();
    }

    private void ReportTutorial()
    {
        if (_isTutorialReported || !IsTutorialComplete)
            return;
        _isTutorialReported = true;
        TutorialComplete?.Invoke();
    }
}
