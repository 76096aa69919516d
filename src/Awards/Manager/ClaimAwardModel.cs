namespace KivoChess.Awards;

/// <summary>An award that the player gets.</summary>
/// <param name="AwardId">As the service names it; 0 is none.</param>
/// <param name="IsSyncRequired">The service is to be told of it.</param>
/// <param name="ReceivedTime">Seconds since 1970.</param>
/// <param name="IsWatched">It is no news.</param>
public sealed record ClaimAwardModel(uint AwardId, AwardType AwardType, bool IsSyncRequired, ulong ReceivedTime, bool IsWatched)
{
    public ClaimAwardModel(uint awardId, AwardType awardType, bool isSyncRequired, DateTime receivedTime, bool isWatched = false)
        : this(awardId, awardType, isSyncRequired, receivedTime.ToUnixTime(), isWatched) { }

    /// <summary>Won at this moment.</summary>
    public ClaimAwardModel(uint awardId, AwardType awardType, bool isSyncRequired) : this(awardId, awardType, isSyncRequired, DateTimeExtensions.Now, false) { }
}

/// <summary>How far the player is on the way to a monthly cup.</summary>
/// <param name="CurrentValue">Finished days.</param>
/// <param name="RequiredValue">Days of the month.</param>
public sealed record ChallengeAwardValueModel(uint AwardId, int CurrentValue, int RequiredValue);
