using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>This part adds awards. Each award counts only once, even if it is reported several times.</summary>
public sealed partial class AwardsManager
{
    private AwardsDataModel Data => DataManager.Data;

    /// <summary>Adds an award that the player has won but not seen yet.</summary>
    public void ClaimAward(ClaimAwardModel model)
    {
        if (ClaimAwardInternal(model with { IsWatched = false }) is not { } award)
        {
            World.Current.Log.Explain(
                "Why is there no new award?",
                model.AwardId == 0 ? "It has no id." : $"The player already has {model.AwardId}."
            );
            return;
        }
        CheckUnwatched(disableNotify: false);
        OnAwardsCountChanged();
        DataManager.Save();
        UserAwardsManager.OnUserClaimedAward(award, OnSuccessPostUserClaimedAwards);
    }

    /// <summary>Adds several awards, and reports them to the service in one request.</summary>
    /// <returns>False if the player already had all of them.</returns>
    public bool ClaimAwards(IEnumerable<ClaimAwardModel> models, bool saveAwardsData)
    {
        AbstractAwardModel[] added = [.. models.Select(ClaimAwardInternal).OfType<AbstractAwardModel>()];
        if (added.Length == 0)
            return false;
        UserAwardsManager.OnUserClaimedAwards(added, OnSuccessPostUserClaimedAwards);
        if (saveAwardsData)
        {
            OnAwardsCountChanged();
            DataManager.Save();
        }
        CheckUnwatched(disableNotify: false);
        return true;
    }

    /// <summary>Updates the player's progress towards monthly cups. Unknown cups are ignored.</summary>
    public void SetChallengeAwardsValues(IEnumerable<ChallengeAwardValueModel> values)
    {
        var changed = false;
        List<AbstractAwardModel> toTell = [];
        foreach (var (awardId, current, required) in values)
        {
            if (Data.ChallengeModels.Find(cup => cup.AwardId == awardId) is not { } award)
                continue;
            changed |= SetChallengeAwardValuesInternal(
                award,
                current,
                required,
                DateTimeExtensions.Now,
                isKnown: false
            );
            toTell.Add(award);
        }
        if (changed)
        {
            OnAwardsCountChanged();
            DataManager.Save();
        }
        UserAwardsManager.OnUserClaimedAwards(toTell, OnSuccessPostUserClaimedAwards);
    }

    public void SetChallengeAwardValues(ChallengeAwardValueModel value) => SetChallengeAwardsValues([value]);

    public void OnAwardsCountChanged() => Notify(AwardsCountChanged);

    /// <summary>Adds an award. Returns null if the player already has the award, or if it is invalid.</summary>
    private AbstractAwardModel? ClaimAwardInternal(ClaimAwardModel model) =>
        model.AwardType switch
        {
            AwardType.Challenge => Add(Data.ChallengeModels, new() { State = AwardState.Locked }, model),
            AwardType.Event => Add(Data.EventModels, new() { State = AwardState.Accepted }, model),
            _ => null,
        };

    private static T? Add<T>(List<T> awards, T award, ClaimAwardModel model)
        where T : AbstractAwardModel
    {
        if (model.AwardId == 0 || awards.Exists(known => known.AwardId == model.AwardId))
            return null;
        award.AwardId = model.AwardId;
        award.Type = model.AwardType;
        award.ReceivedTimestamp = model.ReceivedTime;
        award.IsSyncRequired = model.IsSyncRequired;
        award.IsWatched = model.IsWatched;
        awards.Add(award);
        return award;
    }

    /// <summary>
    /// Updates the progress towards a cup. A won cup stays won. A cup that already had all its days before it was
    /// marked as won counts as seen.
    /// </summary>
    /// <param name="isKnown">
    /// Whether the cup comes from the service. It is then not reported, and counts as seen.
    /// </param>
    /// <returns>Whether anything has changed.</returns>
    private static bool SetChallengeAwardValuesInternal(
        AwardChallengeModel award,
        int current,
        int required,
        ulong time,
        bool isKnown
    )
    {
        if (award.State == AwardState.Accepted && award.RequiredValue == award.CurrentValue)
            return false;
        if (required <= 0)
            return false; // the number of days is not known yet
        if (current == required && award.State != AwardState.Accepted)
        {
            award.State = AwardState.Accepted;
            award.ReceivedTimestamp = time;
            award.IsSyncRequired = !isKnown;
            award.IsWatched = isKnown || award.RequiredValue == award.CurrentValue;
        }
        award.RequiredValue = required;
        award.CurrentValue = current;
        return true;
    }
}
