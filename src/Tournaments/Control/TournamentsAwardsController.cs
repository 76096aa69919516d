using System.Globalization;
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Claims the medals that the player has won, when he sees his result, and loads their pictures. Each medal is one of
/// the awards on the awards screen.
/// </summary>
public sealed class TournamentsAwardsController(TournamentsController controller, TournamentsInitializationData data)
    : TournamentsSubControllerBase(controller, data)
{
    private Action<AwardEvent> _onApplied = static _ => { };

    public void Initialize(Action<AwardEvent> onApplied) => _onApplied = onApplied;

    /// <summary>Explains in the log why the player has no medal.</summary>
    public static void LogWhyNoMedal(string reason) => World.Current.Log.Explain("Why is there no medal?", reason);

    /// <summary>Returns the id of an award, or 0 if the text is not an id.</summary>
    public static uint ParseAwardId(string? award) =>
        uint.TryParse(award, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Returns whether the player has already received the medal.</summary>
    public bool HasMedal(AchievementInfo won) =>
        Data.AwardsManager.DataManager.Data.EventModels.Exists(award => award.AwardId == ParseAwardId(won.AwardId));

    /// <param name="onFailed">Called if the picture does not exist or cannot be downloaded now.</param>
    public void LoadMedalSprite(
        uint medalId,
        AwardResourceType type,
        Action<Picture> callback,
        Action? onFailed = null
    ) => Data.AwardsManager.ProvideSprite(medalId, type, callback, onFailed);

    public void UnloadMedalSprite(Picture? sprite) => Data.AwardsManager.ReleaseSprite(sprite);

    public void ApplyAchievements(IEnumerable<AchievementInfo> achievements)
    {
        foreach (var won in achievements)
        {
            if (ParseAwardId(won.AwardId) is not (> 0 and var id) || won.Medal == TrophyType.None)
            {
                LogWhyNoMedal($"The service sent an invalid one: {won.Medal}, award '{won.AwardId}'.");
                continue;
            }
            Data.AwardsManager.ClaimAward(TournamentsHelper.GetClaimAwardModel(id));
            _onApplied(
                new()
                {
                    id = won.Id,
                    award_id = id,
                    award_type = AwardType.Event,
                    received_timestamp = won.ClaimedDate.ToSecondsPrecision(),
                    state = AwardState.Accepted,
                    EventState = AwardEventState.Collected,
                    EventType = AwardEventType.Tournaments,
                }
            );
        }
    }

    /// <summary>Loads the pictures of the medals early if the player has points and may win one.</summary>
    public void TryLoadTrophyAssets(TournamentResponse? response)
    {
        if (Controller.CurrentTournament is not { Silent: false, LocalTotalScore: > 0 })
            return;
        foreach (var trophy in response?.Info?.Trophies ?? [])
            if (ParseAwardId(trophy?.Award) is > 0 and var id)
                Data.AwardsManager.CacheSprite(id, AwardResourceType.Thumbnail);
    }
}
