using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>One award of the player. Id 0 stands for none.</summary>
public abstract class AbstractAwardModel
{
    [KivoSerializerField(1)] public uint AwardId { get; set; }
    [KivoSerializerField(2)] public AwardType Type { get; set; }
    [KivoSerializerField(3)] public AwardState State { get; set; }

    /// <summary>Seconds since 1970 by the device's clock.</summary>
    [KivoSerializerField(4)] public ulong ReceivedTimestamp { get; set; }

    /// <summary>The player has seen it on the awards screen.</summary>
    [KivoSerializerField(5)] public bool IsWatched { get; set; }

    /// <summary>The service has not yet confirmed it.</summary>
    [KivoSerializerField(6)] public bool IsSyncRequired { get; set; }

    internal bool IsNew => State == AwardState.Accepted && !IsWatched;
}

/// <summary>The cup of a month of daily challenges, won or on the way.</summary>
[KivoSerializerClass(20)]
public sealed class AwardChallengeModel : AbstractAwardModel
{
    /// <summary>The days of the month; 0 while the daily challenge has not yet said.</summary>
    [KivoSerializerField(7)] public int RequiredValue { get; set; }
    [KivoSerializerField(8)] public int CurrentValue { get; set; }

    public bool IsComplete => RequiredValue > 0 && CurrentValue == RequiredValue;
}

/// <summary>A prize of an event or a tournament.</summary>
[KivoSerializerClass(21)]
public sealed class AwardEventModel : AbstractAwardModel;
