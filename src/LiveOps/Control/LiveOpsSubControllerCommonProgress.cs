using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>
/// Manages the progress that is saved for all events together: the current event, the finished events, and the
/// tutorials that the player has seen.
/// </summary>
public sealed class LiveOpsSubControllerCommonProgress
{
    private const string SaveKey = "LiveOps.CommonProgress";

    private readonly IDataProvider _dataProvider;
    private readonly LiveOpsCommonProgress _commonProgress;

    /// <param name="upgradeModuleFromVersion">
    /// Called with the old version if another version of this module has saved the progress.
    /// </param>
    public LiveOpsSubControllerCommonProgress(
        IDataProvider dataProvider,
        string appVersion,
        DateTime installDate,
        Action<string> upgradeModuleFromVersion
    )
    {
        _dataProvider = dataProvider;
        if (dataProvider.GetValue<LiveOpsCommonProgress?>(SaveKey, null) is not { } stored)
        {
            _commonProgress = new(appVersion, LiveOpsConstants.Version, installDate);
            SaveCommonProgress();
            return;
        }
        _commonProgress = stored;
        var install = LiveOpsTimeManager.ToLiveOpsLong(installDate);
        if (install < stored.InstallDateLong)
        {
            stored.InstallDateLong = install;
            SaveCommonProgress();
        }
        if (stored.ModuleVersion == LiveOpsConstants.Version)
            return;
        if (string.IsNullOrEmpty(stored.ModuleVersion))
            stored.ModuleVersion = stored.InstallModuleVersion = LiveOpsConstants.FirstModuleVersion;
        upgradeModuleFromVersion(stored.ModuleVersion);
        stored.ModuleVersion = LiveOpsConstants.Version;
        stored.UpdateModuleDateLong = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
        SaveCommonProgress();
    }

    /// <summary>Id of the current event, or -1. Changes are saved at once.</summary>
    public int CurrentEventId
    {
        get => _commonProgress.CurrentEventId;
        set
        {
            if (_commonProgress.CurrentEventId == value)
                return;
            _commonProgress.CurrentEventId = value;
            SaveCommonProgress();
        }
    }

    // Callers have to save changes of the following properties.

    /// <summary>
    /// Whether the player no longer counts as new, because he has seen an event or installed the game some time ago.
    /// </summary>
    public bool IsOldUser
    {
        get =>
            _commonProgress.IsOldUser
            || (LiveOpsTimeManager.Now - LiveOpsTimeManager.FromLiveopsLong(InstallDateLong)).Duration().TotalSeconds
                > LiveOpsConstants.OldUserTime;
        set => _commonProgress.IsOldUser = value;
    }
    public long InstallDateLong
    {
        get => _commonProgress.InstallDateLong;
        set => _commonProgress.InstallDateLong = value;
    }
    public LiveOpsEventState StartEventState
    {
        get => _commonProgress.StartEventState;
        set => _commonProgress.StartEventState = value;
    }

    public void SaveCommonProgress() => _dataProvider.SetValue(SaveKey, _commonProgress);

    public bool IsTutorialCompleted(LiveOpsEventType eventType) =>
        _commonProgress.FinishedTutorials.Contains(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType)
    {
        if (!IsTutorialCompleted(eventType))
            _commonProgress.FinishedTutorials.Add(eventType);
        SaveCommonProgress();
    }

    public bool IsEventFinished(int eventId) => _commonProgress.IsEventFinished(eventId, out _);

    /// <summary>Adds a finished event. The caller has to save the progress.</summary>
    public void AddFinishedEvent(int eventId, LiveOpsEventState state, long finishTimeLong) =>
        _commonProgress.FinishedEvents.Add(
            new()
            {
                Id = eventId,
                State = state,
                FinishedTimeLong = finishTimeLong,
            }
        );

    /// <summary>
    /// Makes an event count as not finished, because only a wrong clock had ended it. Also recomputes <see
    /// cref="IsOldUser"/>.
    /// </summary>
    public void RemoveFinishedEvent(int eventId)
    {
        if (_commonProgress.FinishedEvents.RemoveAll(finished => finished.Id == eventId) == 0)
            return;
        var now = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
        IsOldUser = _commonProgress.FinishedEvents.Exists(finished =>
            finished.FinishedTimeLong > InstallDateLong && finished.FinishedTimeLong <= now
        );
        SaveCommonProgress();
    }

    /// <param name="state">Only events with this state are returned. Idle returns all.</param>
    public List<LiveOpsFinishedEvent> GetFinishedEvents(LiveOpsEventState state) =>
        state == LiveOpsEventState.Idle
            ? _commonProgress.FinishedEvents
            : _commonProgress.FinishedEvents.FindAll(finished => finished.State == state);

    public List<int> GetFinishedEventsIds() => _commonProgress.FinishedEvents.ConvertAll(finished => finished.Id);

    public bool HasNotMissedFinishedEvent() =>
        _commonProgress.FinishedEvents.Exists(finished => finished.State != LiveOpsEventState.Missed);

    public void SetProgressForSync(IDataProvider syncDataProvider) =>
        syncDataProvider.SetValue(SaveKey, _commonProgress);

    /// <summary>Merges the progress of another copy of the player's data into this one.</summary>
    /// <param name="eventIdFromSync">Id of the other copy's current event, or -1.</param>
    /// <param name="needFinishCurrent">Whether the current event is finished in the other copy.</param>
    /// <returns>False if the other copy has no progress.</returns>
    public bool MergeProgressFromSync(
        IDataProvider syncDataProvider,
        int currentEventId,
        out int eventIdFromSync,
        out bool needFinishCurrent
    )
    {
        eventIdFromSync = -1;
        needFinishCurrent = false;
        if (syncDataProvider.GetValue<LiveOpsCommonProgress?>(SaveKey, null) is not { } other)
            return false;
        InstallDateLong = Math.Min(InstallDateLong, other.InstallDateLong);
        _commonProgress.FinishedTutorials.AddRange(
            other.FinishedTutorials.Except(_commonProgress.FinishedTutorials).ToArray()
        );
        foreach (var finished in other.FinishedEvents)
        {
            if (!_commonProgress.IsEventFinished(finished.Id, out var known))
            {
                _commonProgress.FinishedEvents.Add(finished);
                needFinishCurrent |= finished.Id == currentEventId;
            }
            else if (finished.State == LiveOpsEventState.Won)
                known.State = LiveOpsEventState.Won;
        }
        SaveCommonProgress();
        eventIdFromSync = other.CurrentEventId;
        return true;
    }

    /// <summary>
    /// Imports the progress from an older version of the game, if there is none yet. Returns whether it has a current
    /// event.
    /// </summary>
    public static bool MigrateToKivoLiveOps(IDataProvider dataProvider, LiveOpsCommonProgress previousProgress)
    {
        if (dataProvider.HasKey<LiveOpsCommonProgress>(SaveKey))
            return false;
        dataProvider.SetValue(SaveKey, previousProgress);
        return previousProgress.CurrentEventId > 0;
    }
}
