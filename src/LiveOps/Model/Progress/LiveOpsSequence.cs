namespace KivoChess.LiveOps;

/// <summary>
/// The levels of an event in the order in which they are played, and their rewards. Part of the level pack.
/// </summary>
public sealed class LiveOpsSequence
{
    public List<LiveOpsSequenceLevel>? Levels;
    public List<LiveOpsSequenceReward>? Rewards;
}

/// <param name="S">Index of the stage, starting at 0.</param>
/// <param name="D">Difficulty.</param>
/// <param name="Id">Id under which the progress is saved.</param>
public sealed record LiveOpsSequenceLevel(int S, int D, string Id)
{
    public static implicit operator LiveOpsLevel(LiveOpsSequenceLevel level) => level.ToLiveOpsLevel();

    public LiveOpsLevel ToLiveOpsLevel() =>
        new()
        {
            Stage = S,
            Difficulty = D,
            LevelId = Id,
        };
}

public sealed class LiveOpsSequenceReward
{
    public const string Award = "award";

#pragma warning disable IDE1006 // named as in the pack
    /// <summary>"award", or the name of a <see cref="LiveOpsRewardType"/>.</summary>
    public string? type;

    /// <summary>Number of completed levels, in any order, at which the reward is granted.</summary>
    public int level;

    /// <summary>Number of the award in the event, or the amount for other types.</summary>
    public int value;
#pragma warning restore IDE1006
}

public enum LiveOpsRewardType
{
    Hint = 0,
    Postcard = 100,
    Medal = 101,
    Custom = 200,
    Custom1 = 201,
    Custom2 = 202,
    Custom3 = 203,
    Custom4 = 204,
}

/// <summary>A reward that was granted to the player.</summary>
public sealed class LiveOpsRewardItem_v3
{
    /// <summary>Id of a medal among all awards of the game, or 0 for other types.</summary>
    public uint Id;
    public LiveOpsRewardType Type;

    /// <summary>Number of the award in the event, or the amount for other types.</summary>
    public int Data;
}
