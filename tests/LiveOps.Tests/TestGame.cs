/*
 * Plays the host game for the event code: it answers its questions and raises the game's events
 * when a test asks for it. Session, won matches and install date are read from the shared
 * EventWorld at each call, so tests change them there, while the tutorial flag and the pack error
 * are kept here.
 */
namespace KivoChess.LiveOps.Tests;

/// <summary>The parts of the game that the events use.</summary>
internal sealed class TestGame(EventWorld world) : ILiveOpsAppStateSender, ILiveOpsUiAdapter
{
#pragma warning disable CS0067 // these tests neither start levels nor open popups
    public event LevelStartedDelegate? LiveOpsLevelStarted;
    public event LevelProgressChanged? LiveOpsLevelProgressChanged;
    public event LevelCompleteDelegate? LiveOpsLevelComplete;
    public event LevelLoseDelegate? LiveOpsLevelFailed;
    public event Action? NotLiveOpsLevelComplete;
    public event Action? TutorialComplete;
    public event Action? SessionChanged;
    public event Action? HideLiveOpsUi;
    public event PopupStateChanged? AppPopupStateChanged;
#pragma warning restore CS0067

    public bool IsTutorialComplete { get; private set; }
    public int SessionNumber => world.Session;
    public int LevelsComplete => world.WonMatches;
    public DateTime InstallDate => world.Installed;
    public string? PackError { get; set; }

    public bool CanShowReward(LiveOpsRewardType type) => type == LiveOpsRewardType.Medal;

    public void RequestLevelStart(PlayRequestData request) { }

    public int GetContentSegment() => -3;

    public string? GetBannerType() => "standard";

    /// <summary>
    /// Any text in PackError makes every pack invalid and replaces what the caller passed in; null
    /// makes it valid.
    /// </summary>
    public bool ValidateLevelPack(ref string? error)
    {
        error = PackError;
        return error is null;
    }

    /// <summary>
    /// Leaves the event at once, within the call, so nothing waits for a tap.
    /// </summary>
    public void OpenStartScreen(Action leaveEvent) => leaveEvent();

    public void CloseStartScreen() { }

    public void OpenLoadingScreen() { }

    public void ReadyToShowEvent() { }

    public void OpenAlertPopup(LiveOpsAlertPopupType type) { }

    public void StartSession() => SessionChanged?.Invoke();

    public void CompleteTutorial()
    {
        // Set before the event is raised, so a listener that reads the flag already sees true.
        IsTutorialComplete = true;
        TutorialComplete?.Invoke();
    }

    public void WinMatch()
    {
        // Counted first, because listeners may read LevelsComplete.
        world.WonMatches++;
        NotLiveOpsLevelComplete?.Invoke();
    }

    public void Win(string level)
    {
        LiveOpsLevelStarted?.Invoke(level, -1);
        LiveOpsLevelComplete?.Invoke(level, 1, 61, null, -1);
    }

    public void Lose(string level) => LiveOpsLevelFailed?.Invoke(level, 0, 30, -1);

    public void Leave(string level, float progress) => LiveOpsLevelProgressChanged?.Invoke(level, progress);
}
