using KivoChess.Awards;

namespace KivoChess.Tournaments;

/// <summary>Helper method for several parts of the tournaments.</summary>
public static class TournamentsHelper
{
    /// <summary>Returns a medal that was won now and has to be reported to the service.</summary>
    public static ClaimAwardModel GetClaimAwardModel(uint awardId) =>
        new(awardId, AwardType.Event, isSyncRequired: true);
}
