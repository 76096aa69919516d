using KivoChess.Awards;

namespace KivoChess.LiveOps;

/// <summary>
/// Manages the awards of an event. If the game has no awards, none can be claimed, and the event works without them.
/// </summary>
public sealed class LiveOpsEventAwardsManager
{
    private readonly LiveOpsCustomAwardItemMeta[] _awards;
    private readonly int _configId;

    public LiveOpsEventAwardsManager(LiveOpsCustomAwardItemMeta[] awards, int configId)
    {
        _awards = awards;
        _configId = configId;
        if (AwardsManager.Instance is not { IsInitialized: true } manager)
            return;
        foreach (var award in awards)
            manager.CacheSprite(award.ExternalId, AwardResourceType.Thumbnail);
    }

    public List<uint> GetAwards() => [.. _awards.Select(award => award.ExternalId)];

    /// <summary>Returns how many of these rewards grant the award.</summary>
    public int Count(uint award, IEnumerable<LiveOpsSequenceReward> rewards) =>
        rewards.Count(reward =>
            reward.type == LiveOpsSequenceReward.Award
            && Array.Find(_awards, one => one.Value == reward.value)?.ExternalId == award
        );

    /// <summary>
    /// Converts the reward of a level to the award that the player gets, which is always a medal. If the event does not
    /// have this award, reports that and returns null.
    /// </summary>
    public LiveOpsRewardItem_v3? GetAwardAsReward(LiveOpsSequenceReward reward)
    {
        if (Array.Find(_awards, award => award.Value == reward.value) is { } found)
            return new()
            {
                Id = found.ExternalId,
                Type = LiveOpsRewardType.Medal,
                Data = found.Value,
            };
        LiveOpsAnalytics.LiveOpsHandledException(
            FormattableString.Invariant(
                $"reward is missing in the config. event id: {_configId}, award value: {reward.value}"
            )
        );
        return null;
    }

    /// <summary>Grants the medals among the rewards. The game handles all other rewards.</summary>
    public void ApplyIfExists(List<LiveOpsRewardItem_v3> rewards)
    {
        if (AwardsManager.Instance is not { IsInitialized: true } manager)
            return;
        foreach (var reward in rewards)
            if (reward.Type == LiveOpsRewardType.Medal)
                manager.ClaimAward(new(reward.Id, AwardType.Event, isSyncRequired: true));
    }
}
