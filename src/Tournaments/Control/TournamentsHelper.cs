using KivoChess.Awards;

namespace KivoChess.Tournaments;

/// <summary>What the parts of the tournaments share.</summary>
public static class TournamentsHelper
{
    /// <summary>A medal, won at this moment, of which the service is to be told.</summary>
    public static ClaimAwardModel GetClaimAwardModel(uint awardId) => new(awardId, AwardType.Event, isSyncRequired: true);
}
