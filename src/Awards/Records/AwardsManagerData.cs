using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Awards;

// Data of an older release, saved as JSON in the settings. Awards have names instead of ids, and dates have the digits
// yyyyMMddHHmmss in local time. The members are named as in the JSON.
#pragma warning disable CA1707

public enum AwardEventState
{
    None = 0,
    ComingSoon = 1,
    Now = 2,
    Collected = 3,
}

public enum AwardEventType
{
    None = 0,
    LiveOps = 1,
    Tournaments = 2,
    Stickerbooks = 3,
}

public enum AwardFrameType
{
    None = 0,
    Bronze = 1,
    Silver = 2,
    Gold = 3,
    Wooden = 4,
}

public sealed class AwardsManagerData
{
    public string? VersionStr { get; set; }

    [AllowNull]
    public List<AwardChallenge> MedalsChallenges
    {
        get => field ??= [];
        set;
    }

    [AllowNull]
    public List<AwardEvent> MedalsEvents
    {
        get => field ??= [];
        set;
    }
    public ActiveOptions Options { get; set; }
    public bool IsChallengesMigrated { get; set; }
    public bool IsEventsMigrated { get; set; }
    public int TotalUnwatched { get; set; }
    public bool IsMigratedTo200 { get; set; }
}

public abstract class Award
{
    public string? id { get; set; }
    public AwardType award_type { get; set; }
    public AwardState state { get; set; }
    public long received_timestamp { get; set; }
    public bool is_watched { get; set; }

    /// <summary>Id of the award at the service, or 0 if it is not known yet.</summary>
    public uint award_id { get; set; }
    public bool is_migrated { get; set; }
}

public sealed class AwardChallenge : Award
{
    public int RequiredValue { get; set; }
    public int CurrentValue { get; set; }
    public int Month { get; set; }
    public int Year { get; set; }
}

public sealed class AwardEvent : Award
{
    public bool IsPostcard { get; set; }
    public long StartDateLong { get; set; }
    public long EndDateLong { get; set; }
    public int EventId { get; set; }
    public AwardFrameType FrameType { get; set; }
    public AwardEventState EventState { get; set; }
    public AwardEventType EventType { get; set; }
}
