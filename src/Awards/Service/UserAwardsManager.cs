/*
 * Selects the awards that still have to be reported and turns them into the models of the request.
 * AwardsBackendController then queues and sends them.
 */
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>Reports the player's awards that the service has not confirmed yet.</summary>
public sealed class UserAwardsManager(AwardsBackendController awardsBackendController)
{
    public void OnUserClaimedAward(AbstractAwardModel award, Action<UserClaimedAwardModel[]>? success) =>
        OnUserClaimedAwards([award], success);

    public void OnUserClaimedAwards(IEnumerable<AbstractAwardModel> awards, Action<UserClaimedAwardModel[]>? success)
    {
        // The values are copied at once, so a post that waits in the queue is not affected by
        // later changes to the awards.
        List<UserClaimedAwardModel> claimed =
        [
            .. awards
                .Where(award => award.IsSyncRequired && award.AwardId != 0)
                .Select(award => new UserClaimedAwardModel
                {
                    Id = award.AwardId,
                    ObtainedAt = award.ReceivedTimestamp,
                }),
        ];
        // If no award is left, nothing is sent and success is not called.
        if (claimed.Count > 0)
            awardsBackendController.PostUserClaimedAwards(claimed, success);
    }
}
