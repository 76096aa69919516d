namespace KivoChess.Awards;

/// <summary>An award that the player gets.</summary>
/// <param name="AwardId">Id at the service, or 0 for none.</param>
/// <param name="IsSyncRequired">Whether the award has to be reported to the service.</param>
/// <param name="ReceivedTime">Seconds since 1970.</param>
/// <param name="IsWatched">Whether the player has already seen the award.</param>
public sealed record ClaimAwardModel(
    uint AwardId,
    AwardType AwardType,
    bool IsSyncRequired,
    ulong ReceivedTime,
    bool IsWatched
)
{
    public ClaimAwardModel(
        uint awardId,
        AwardType awardType,
        bool isSyncRequired,
        DateTime receivedTime,
        bool isWatched = false
    )
        : this(awardId, awardType, isSyncRequired, receivedTime.ToUnixTime(), isWatched) { }

    /// <summary>Creates an award that was won now.</summary>
    public ClaimAwardModel(uint awardId, AwardType awardType, bool isSyncRequired)
        : this(awardId, awardType, isSyncRequired, DateTimeExtensions.Now, false) { }
}

/// <summary>The player's progress towards a monthly cup.</summary>
/// <param name="CurrentValue">Number of finished days.</param>
/// <param name="RequiredValue">Number of days in the month.</param>
public sealed record ChallengeAwardValueModel(uint AwardId, int CurrentValue, int RequiredValue);
