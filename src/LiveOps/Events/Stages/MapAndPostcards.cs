namespace KivoChess.LiveOps;

/// <typeparam name="T">
/// Type of the saved progress. Its name is part of the key under which the progress is saved.
/// </typeparam>
public abstract class LiveOpsStageBasedEvent<T>(LiveOpsEventInitializationData initializationData, LiveOpsEvent parent)
    : LiveOpsStageBasedEvent(initializationData, parent)
    where T : LiveOpsStageBasedProgress
{
    public override Type ProgressType => typeof(T);

    /// <summary>The levels with the player's progress, or null until the levels are loaded.</summary>
    public T? LevelsProgressGeneric => LevelsProgress as T;

    protected override LiveOpsStageBasedProgress? GetSavedProgress() =>
        InitializationData.ProgressCollection.GetProgress<T>(Parent.Id);

    protected override void SaveEventProgress(LiveOpsStageBasedProgress progress) =>
        InitializationData.ProgressCollection.SetProgress(Parent.Id, (T)progress);

    public override bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress)
    {
        var other = syncCollection.GetProgress<T>(Parent.Id);
        if (!syncLevelsInProgress)
            other?.ResetProgressForIncompleteLevels();
        LevelsProgress ??= GetSavedProgress();
        if (LevelsProgress is null)
        {
            if (other is not null)
                SaveEventProgress(other);
            return false;
        }
        if (!LevelsProgress.Merge(other))
            return false;
        var next = LevelsProgress.GetFirstIncompleteLevel();
        // The merged progress may complete a stage that neither copy has completed. Its reward is still due.
        if (next is null ? Parent.State == LiveOpsEventState.Started : next.Stage != Parent.Progress.EventStage)
        {
            Parent.Progress.EventStage = next?.Stage ?? LevelsProgress.GetStagesCount();
            Parent.ApplyReward();
        }
        SaveEventProgress(LevelsProgress);
        return true;
    }
}

/// <summary>An event with a map, where each won level unlocks the next one.</summary>
public sealed class MapGameEvent(LiveOpsEventInitializationData initializationData, LiveOpsEvent parent)
    : LiveOpsStageBasedEvent<MapProgress>(initializationData, parent)
{
    protected override LiveOpsStageBasedProgress CreateNewStateBasedProgress(LiveOpsSequence sequence, string? version)
    {
        var progress = base.CreateNewStateBasedProgress(sequence, version);
        foreach (var level in progress.Levels!.Skip(1))
            level.State = LiveOpsLevelState.Locked;
        return progress;
    }

    /// <summary>
    /// Applies a new version of the levels. The first level and each one after a won level are unlocked, because the
    /// player could otherwise be stuck after a change.
    /// </summary>
    protected override void UpdateProgress(
        LiveOpsStageBasedProgress progress,
        LiveOpsSequence sequence,
        string? version
    )
    {
        base.UpdateProgress(progress, sequence, version);
        var levels = progress.Levels!;
        if (levels[0].State == LiveOpsLevelState.Locked)
            levels[0].State = LiveOpsLevelState.Unlocked;
        foreach (var won in levels.FindAll(level => level.State == LiveOpsLevelState.Complete))
            OnLevelComplete(won);
    }

    protected override void OnLevelComplete(LiveOpsLevel level)
    {
        if (LevelsProgress!.Levels!.ElementAtOrDefault(level.LevelNum) is { State: LiveOpsLevelState.Locked } next)
            next.State = LiveOpsLevelState.Unlocked;
    }
}

/// <summary>An event with postcards. Their levels can be played in any order.</summary>
public sealed class PostcardsGameEvent(LiveOpsEventInitializationData initializationData, LiveOpsEvent parent)
    : LiveOpsStageBasedEvent<LiveOpsPostcardLevelsProgress>(initializationData, parent);
