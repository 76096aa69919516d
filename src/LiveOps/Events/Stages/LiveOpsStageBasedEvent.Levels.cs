/*
 * Turns the level pack's JSON into the player's levels and rewards, and works out which rewards
 * are due. TryValidateLevelPack loads and checks the sequence for a segment. Initialize then takes
 * a sequence and passes it to CreateNewStateBasedProgress if no levels are saved, or to
 * UpdateProgress if the saved version differs from the pack's. GetAvailableRewards reads the
 * rewards copied into LevelsProgress, not the pack.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>This part creates the player's levels from the level pack.</summary>
public abstract partial class LiveOpsStageBasedEvent
{
    private const string SequenceName = nameof(LiveOpsSequence);

    /// <summary>
    /// The returned segment is the one whose text was used, so it can be 0 when 3 was requested. It
    /// is also 0 on failure, so Ok has to be checked first.
    /// </summary>
    public virtual (bool Ok, LiveOpsSequence? Sequence, string? Error, int Segment) TryValidateLevelPack(int segment)
    {
        var sequence = GetSequenceData(parent.Config.LevelPack!.Id, segment, out var used, out var error);
        return sequence is null ? (false, null, error, 0)
            : ValidateSequenceData(sequence) ? (true, sequence, null, used)
            : (false, null, SequenceName, 0);
    }

    protected virtual LiveOpsSequence? GetSequenceData(
        int levelPackId,
        int segment,
        out int newSegment,
        out string? error
    )
    {
        newSegment = segment;
        error = null;
        var text = LoadSequenceJson(segment, levelPackId);
        // Only missing or empty text leads to the default sequence: segment 3 tries
        // LiveOpsSequence_3, then LiveOpsSequence. Text that cannot be parsed is an error at once.
        if (string.IsNullOrEmpty(text) && segment != 0)
        {
            text = LoadSequenceJson(0, levelPackId);
            newSegment = 0;
        }
        if (string.IsNullOrEmpty(text))
        {
            error = FormattableString.Invariant($"no_segment_{segment}_and_{0}");
            return null;
        }
        try
        {
            return initializationData.JsonProvider.FromJson<LiveOpsSequence>(text);
        }
        catch (Exception)
        {
            error = $"{SequenceName}_parsing";
            return null;
        }
    }

    /// <summary>
    /// The code that builds the progress relies on this check, because it reads both lists without
    /// testing for null.
    /// </summary>
    protected virtual bool ValidateSequenceData(LiveOpsSequence sequence) =>
        sequence is { Levels.Count: > 0, Rewards.Count: > 0 };

    public string LoadSequenceJson(int segment, int levelPackId) =>
        initializationData.ResourceManager.LoadKpkString(
            segment <= 0 ? SequenceName : FormattableString.Invariant($"{SequenceName}_{segment}"),
            levelPackId,
            LiveOpsResourceType.LevelsPack
        );

    protected virtual LiveOpsStageBasedProgress CreateNewStateBasedProgress(LiveOpsSequence sequence, string? version)
    {
        // ProgressType must derive from LiveOpsStageBasedProgress and have a public constructor
        // without parameters, or this throws.
        var progress = (LiveOpsStageBasedProgress)Activator.CreateInstance(ProgressType)!;
        progress.Levels = [.. sequence.Levels!.Select((level, i) => CreateLevel(level, i))];
        progress.Rewards = [.. sequence.Rewards!];
        progress.Version = version;
        return progress;
    }

    /// <summary>Applies a new version of the levels. Levels that still exist keep the player's progress.</summary>
    protected virtual void UpdateProgress(LiveOpsStageBasedProgress progress, LiveOpsSequence sequence, string? version)
    {
        // Called before anything is replaced, so that the controller still receives the old levels
        // together with the new sequence.
        initializationData.Controller.OnSequenceUpdated(progress, sequence);
        progress.Levels =
        [
            .. sequence.Levels!.Select(
                (entry, i) =>
                {
                    var level = CreateLevel(entry, i);
                    // Finds the old level by its id, not its position, so a moved level keeps its
                    // progress but gets a new number. The old list stays in place until the new
                    // one is complete. Levels missing from the new sequence are dropped with their
                    // progress.
                    if (progress.GetLevel(level.LevelId) is { } known)
                    {
                        level.State = known.State;
                        level.Progress = known.Progress;
                        level.ProgressData = known.ProgressData;
                    }
                    return level;
                }
            ),
        ];
        progress.Rewards = [.. sequence.Rewards!];
        progress.Version = version;
    }

    public virtual List<LiveOpsRewardItem_v3>? GetAvailableRewards() =>
        LevelsProgress?.Levels is { } levels ? GetAvailableRewards(levels.Count - IncompleteLevels) : null;

    public virtual List<LiveOpsRewardItem_v3>? GetAvailableRewards(int completeLevels)
    {
        // The count must match exactly: with 10 levels and 3 incomplete, only rewards for level 7
        // are due, not those for level 5.
        var due = LevelsProgress?.Rewards?.FindAll(reward => reward.level == completeLevels);
        if (due is not { Count: > 0 })
            return null;
        List<LiveOpsRewardItem_v3> items = [];
        foreach (var reward in due)
        {
            if (reward.type == LiveOpsSequenceReward.Award)
            {
                if (GetAwardItem(reward) is { } medal)
                    items.Add(medal);
            }
            else if (Enum.TryParse(reward.type, ignoreCase: true, out LiveOpsRewardType type))
                items.Add(new() { Type = type, Data = reward.value });
            else
                World.Current.Log.Error(
                    $"{LiveOpsSettings.Tag} Wrong reward type. Event: {parent.Id} reward: {reward.type} "
                );
        }
        // Can be empty, unlike the null above, if no due reward could be converted.
        return items;
    }

    protected virtual LiveOpsRewardItem_v3? GetAwardItem(LiveOpsSequenceReward reward) =>
        parent.Awards.GetAwardAsReward(reward);

    private static LiveOpsLevel CreateLevel(LiveOpsSequenceLevel entry, int index)
    {
        var level = entry.ToLiveOpsLevel();
        // Counts from 1 through the whole sequence, not within a stage.
        level.LevelNum = index + 1;
        return level;
    }
}
