namespace KivoChess.LiveOps;

/// <summary>The levels of an event in the order in which they are played, and what they bring. Comes with the levels' pack.</summary>
public sealed class LiveOpsSequence
{
    public List<LiveOpsSequenceLevel>? Levels;
    public List<LiveOpsSequenceReward>? Rewards;
}

/// <param name="S">The stage, from 0 on.</param>
/// <param name="D">How difficult it is.</param>
/// <param name="Id">Progress is kept under it.</param>
public sealed record LiveOpsSequenceLevel(int S, int D, string Id)
{
    public static implicit operator LiveOpsLevel(LiveOpsSequenceLevel level) => level.ToLiveOpsLevel();
    public LiveOpsLevel ToLiveOpsLevel() => new() { Stage = S, Difficulty = D, LevelId = Id };
}

public sealed class LiveOpsSequenceReward
{
    public const string Award = "award";

#pragma warning disable IDE1006 // called as in the pack
    /// <summary>"award", or the name of a <see cref="LiveOpsRewardType"/>.</summary>
    public string? type;

    /// <summary>Falls due with this many levels done, whichever they are.</summary>
    public int level;

    /// <summary>Which of the event's awards; or how much of it.</summary>
    public int value;
#pragma warning restore IDE1006
}

public enum LiveOpsRewardType { Hint = 0, Postcard = 100, Medal = 101, Custom = 200, Custom1 = 201, Custom2 = 202, Custom3 = 203, Custom4 = 204 }

/// <summary>A reward that the player has been given.</summary>
public sealed class LiveOpsRewardItem_v3
{
    /// <summary>A medal's id among all awards of the game; else 0.</summary>
    public uint Id;
    public LiveOpsRewardType Type;

    /// <summary>Which of the event's awards; or how much of it.</summary>
    public int Data;
}
