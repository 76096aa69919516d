namespace KivoChess.LiveOps;

/// <summary>
/// The levels of one event with the player's progress. Created from the <see cref="LiveOpsSequence"/>, and updated when
/// that changes.
/// </summary>
public class LiveOpsStageBasedProgress
{
    /// <summary>Version of the level pack.</summary>
    public string? Version;
    public List<LiveOpsLevel>? Levels;
    public List<LiveOpsSequenceReward>? Rewards;

    /// <summary>
    /// Merges the progress of another copy of the player's data into this one. Returns whether anything has changed.
    /// </summary>
    public virtual bool Merge(LiveOpsStageBasedProgress? other)
    {
        if (other is null || Levels is null)
            return false;
        var changed = false;
        foreach (var level in Levels)
        {
            if (other.GetLevel(level.LevelId) is not { } twin)
                continue;
            if (twin.State > level.State)
            {
                level.State = twin.State;
                if (level.State == LiveOpsLevelState.Complete)
                    level.Progress = 1;
                changed = true;
            }
            if (twin.Progress > level.Progress)
            {
                level.Progress = twin.Progress;
                changed = true;
            }
        }
        if (changed && GetFirstIncompleteLevel() is { State: LiveOpsLevelState.Locked } next)
            next.State = LiveOpsLevelState.Unlocked;
        return changed;
    }

    public virtual int GetStagesCount() =>
        Levels is null ? 0 : Levels.Select(level => level.Stage).DefaultIfEmpty().Max() + 1;

    /// <summary>Returns the number of incomplete levels, or -1 if there are no levels.</summary>
    public virtual int GetIncompleteCount() => Levels?.Count(IsIncomplete) ?? -1;

    public virtual int GetIncompleteCount(int stage) =>
        Levels?.Count(level => level.Stage == stage && IsIncomplete(level)) ?? -1;

    public virtual LiveOpsLevel? GetLevel(string? levelId) => Levels?.Find(level => level.LevelId == levelId);

    public virtual LiveOpsLevel? GetFirstIncompleteLevel() => Levels?.Find(IsIncomplete);

    public virtual LiveOpsLevel? GetLastCompleteLevel() => Levels?.FindLast(level => !IsIncomplete(level));

    /// <summary>Returns the numbers of completed levels at which an award is granted.</summary>
    public virtual List<int> GetLevelsWithAward() =>
        [.. (Rewards ?? []).Where(reward => reward.type == LiveOpsSequenceReward.Award).Select(reward => reward.level)];

    public List<LiveOpsLevel>? GetLevels(int stage) => Levels?.FindAll(level => level.Stage == stage);

    /// <summary>
    /// Removes the progress in unfinished levels, because their games are saved only on the device on which they were
    /// started.
    /// </summary>
    public void ResetProgressForIncompleteLevels()
    {
        foreach (var level in Levels ?? [])
            level.Progress = IsIncomplete(level) ? 0 : 1;
    }

    private static bool IsIncomplete(LiveOpsLevel level) => level.State != LiveOpsLevelState.Complete;
}

// The name of each type is part of the key under which the progress is saved.

public sealed class MapProgress : LiveOpsStageBasedProgress;

public sealed class LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress;
