using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>One award of the player. An id of 0 means none.</summary>
public abstract class AbstractAwardModel
{
    [KivoSerializerField(1)]
    public uint AwardId { get; set; }

    [KivoSerializerField(2)]
    public AwardType Type { get; set; }

    [KivoSerializerField(3)]
    public AwardState State { get; set; }

    /// <summary>Seconds since 1970 by the device's clock.</summary>
    [KivoSerializerField(4)]
    public ulong ReceivedTimestamp { get; set; }

    /// <summary>Whether the player has seen the award on the awards screen.</summary>
    [KivoSerializerField(5)]
    public bool IsWatched { get; set; }

    /// <summary>Whether the service has not confirmed the award yet.</summary>
    [KivoSerializerField(6)]
    public bool IsSyncRequired { get; set; }

    internal bool IsNew => State == AwardState.Accepted && !IsWatched;
}

/// <summary>Cup for a month of daily challenges, which is won or in progress.</summary>
[KivoSerializerClass(20)]
public sealed class AwardChallengeModel : AbstractAwardModel
{
    /// <summary>Number of days in the month, or 0 if the daily challenge has not reported it yet.</summary>
    [KivoSerializerField(7)]
    public int RequiredValue { get; set; }

    [KivoSerializerField(8)]
    public int CurrentValue { get; set; }

    public bool IsComplete => RequiredValue > 0 && CurrentValue == RequiredValue;
}

/// <summary>A prize of an event or a tournament.</summary>
[KivoSerializerClass(21)]
public sealed class AwardEventModel : AbstractAwardModel;
