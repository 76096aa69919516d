using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// An event whose levels are grouped in stages. The levels come from the level pack. The player's progress is saved
/// separately, and survives new versions of the pack.
/// </summary>
public abstract partial class LiveOpsStageBasedEvent(
    LiveOpsEventInitializationData initializationData,
    LiveOpsEvent parent
) : ILiveOpsImplementation
{
    public sealed record Stage(List<LiveOpsLevel> Levels)
    {
        public int LevelsCount => Levels.Count;
    }

    /// <summary>Smallest difference that counts as a change of progress.</summary>
    public const float Epsilon = 0.000001f;

    private List<Stage> _stages = [];

    /// <summary>Index of the first stage with an incomplete level, or the number of stages if there is none.</summary>
    private int FirstIncompleteStage =>
        LevelsProgress!.GetFirstIncompleteLevel()?.Stage ?? LevelsProgress.GetStagesCount();

    /// <summary>Raised when the progress in a level has changed.</summary>
    public event Action<LiveOpsLevel>? ProgressChanged;

    protected LiveOpsEventInitializationData InitializationData => initializationData;
    protected LiveOpsEvent Parent => parent;

    public virtual bool IsInitialized { get; private set; }

    /// <summary>The levels with the player's progress, or null until the levels are loaded.</summary>
    public LiveOpsStageBasedProgress? LevelsProgress { get; protected set; }

    public abstract Type ProgressType { get; }
    public int StagesCount => _stages.Count;

    /// <summary>Number of incomplete levels, or -1 if no levels are loaded.</summary>
    public int IncompleteLevels => LevelsProgress?.GetIncompleteCount() ?? -1;

    public virtual int CompletePercent =>
        IsInitialized && LevelsProgress?.Levels is { Count: > 0 and var count }
            ? (int)((count - IncompleteLevels) * 100.0 / count)
            : 0;

    /// <summary>Returns the levels of a stage, or null for an unknown stage.</summary>
    public List<LiveOpsLevel>? GetLevels(int stage) => _stages.ElementAtOrDefault(stage)?.Levels;

    /// <summary>Returns the number of levels up to and including this stage.</summary>
    public int GetLevelsSum(int includeStages) => _stages.Take(includeStages + 1).Sum(stage => stage.LevelsCount);

    public virtual bool IsLastChance() => !parent.IsCustomValue(LiveOpsEventProgress.LastLevel);

    public virtual bool CheckWinCondition() => IncompleteLevels == 0;

    public virtual void Initialize(LiveOpsSequence sequence)
    {
        LevelsProgress = GetSavedProgress();
        var version = initializationData.ResourceManager.GetResourceVersion(
            new(LiveOpsResourceType.LevelsPack, parent.Config.LevelPack!.Id)
        );
        if (LevelsProgress?.Levels is null || LevelsProgress.Version != version)
        {
            if (LevelsProgress?.Levels is null)
                LevelsProgress = CreateNewStateBasedProgress(sequence, version);
            else
                UpdateProgress(LevelsProgress, sequence, version);
            SaveEventProgress(LevelsProgress);
            if (parent.State == LiveOpsEventState.Started)
                UpdateCurrentStage();
        }
        _stages =
        [
            .. Enumerable
                .Range(0, LevelsProgress.GetStagesCount())
                .Select(stage => new Stage(LevelsProgress.GetLevels(stage)!)),
        ];
        IsInitialized = true;
    }

    public virtual bool SetLevelProgress(string levelId, float progress)
    {
        if (LevelsProgress?.GetLevel(levelId) is not { } level)
        {
            World.Current.Log.Warn($"{LiveOpsSettings.Tag} No level progress for levelId: {levelId}");
            return false;
        }
        progress = Math.Clamp(progress, 0, 1);
        if (MathF.Abs(progress - level.Progress) < Epsilon)
            return false;
        var needsSaving = false;
        if (progress > 1 - Epsilon)
            needsSaving = Complete(level);
        else if (level.State != LiveOpsLevelState.Complete)
        {
            level.Progress = progress;
            level.State = LiveOpsLevelState.Played;
        }
        else
            return false; // a won level can be played again, but stays complete
        SaveEventProgress(LevelsProgress);
        ProgressChanged?.Invoke(level);
        return needsSaving;
    }

    /// <summary>
    /// Updates the player's stage after a newer pack has changed the levels. Rewards are granted only if the player has
    /// advanced.
    /// </summary>
    private void UpdateCurrentStage()
    {
        var (known, stage) = (parent.Progress.EventStage, FirstIncompleteStage);
        if (stage == known)
            return;
        parent.Progress.EventStage = stage;
        if (stage < known || !parent.ApplyReward())
            parent.Save();
    }

    /// <summary>Called when a level is won, so that other levels can be unlocked.</summary>
    protected virtual void OnLevelComplete(LiveOpsLevel level) { }

    private bool Complete(LiveOpsLevel level)
    {
        level.Progress = 1;
        level.State = LiveOpsLevelState.Complete;
        parent.SetCustomValue(LiveOpsEventProgress.HasDoneLevels, null);
        if (LevelsProgress!.GetIncompleteCount(level.Stage) == 0)
        {
            LiveOpsAnalytics.LiveOpsStageFinish(
                parent.AnalyticsId,
                parent.Id,
                parent.Progress.EventStage,
                parent.SegmentId
            );
            // Continues with the first incomplete stage if that is later, because a newer pack may have moved the level
            // to an earlier stage.
            parent.Progress.EventStage = Math.Max(level.Stage + 1, FirstIncompleteStage);
        }
        OnLevelComplete(level);
        return !parent.ApplyReward(); // the caller has to save the event, unless granting a reward has already saved it
    }

    protected abstract LiveOpsStageBasedProgress? GetSavedProgress();
    protected abstract void SaveEventProgress(LiveOpsStageBasedProgress progress);
    public abstract bool OnMerge(ILiveOpsProgressCollection syncCollection, bool syncLevelsInProgress);
}
