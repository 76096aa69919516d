using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>How the player gets awards. Each counts once, however often it is told.</summary>
public sealed partial class AwardsManager
{
    private AwardsDataModel Data => DataManager.Data;

    /// <summary>The award is always news, whatever the model says.</summary>
    public void ClaimAward(ClaimAwardModel model)
    {
        if (ClaimAwardInternal(model with { IsWatched = false }) is not { } award)
        {
            World.Current.Log.Why("Why is there no new award?", model.AwardId == 0 ? "It came without a number." : $"The player has {model.AwardId} already.");
            return;
        }
        CheckUnwatched(disableNotify: false);
        OnAwardsCountChanged();
        DataManager.Save();
        UserAwardsManager.OnUserClaimedAward(award, OnSuccessPostUserClaimedAwards);
    }

    /// <summary>The same for several, which the service hears of in one message.</summary>
    /// <returns>False when the player had all of them.</returns>
    public bool ClaimAwards(IEnumerable<ClaimAwardModel> models, bool saveAwardsData)
    {
        AbstractAwardModel[] added = [.. models.Select(ClaimAwardInternal).OfType<AbstractAwardModel>()];
        if (added.Length == 0) return false;
        UserAwardsManager.OnUserClaimedAwards(added, OnSuccessPostUserClaimedAwards);
        if (saveAwardsData)
        {
            OnAwardsCountChanged();
            DataManager.Save();
        }
        CheckUnwatched(disableNotify: false);
        return true;
    }

    /// <summary>The player has come further on the way to monthly cups that were claimed before.</summary>
    public void SetChallengeAwardsValues(IEnumerable<ChallengeAwardValueModel> values)
    {
        var changed = false;
        List<AbstractAwardModel> toTell = [];
        foreach (var (awardId, current, required) in values)
        {
            if (Data.ChallengeModels.Find(cup => cup.AwardId == awardId) is not { } award) continue;
            changed |= SetChallengeAwardValuesInternal(award, current, required, DateTimeExtensions.Now, isKnown: false);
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

    /// <summary>Null when the player has it already, or when it is none.</summary>
    private AbstractAwardModel? ClaimAwardInternal(ClaimAwardModel model) => model.AwardType switch
    {
        AwardType.Challenge => Add(Data.ChallengeModels, new() { State = AwardState.Locked }, model),
        AwardType.Event => Add(Data.EventModels, new() { State = AwardState.Accepted }, model),
        _ => null,
    };

    private static T? Add<T>(List<T> awards, T award, ClaimAwardModel model) where T : AbstractAwardModel
    {
        if (model.AwardId == 0 || awards.Exists(known => known.AwardId == model.AwardId)) return null;
        (award.AwardId, award.Type, award.ReceivedTimestamp) = (model.AwardId, model.AwardType, model.ReceivedTime);
        (award.IsSyncRequired, award.IsWatched) = (model.IsSyncRequired, model.IsWatched);
        awards.Add(award);
        return award;
    }

    /// <summary>
    /// A cup that was claimed and won in one step is an old one that was only just reported, so it is no news. One that was won stays won.
    /// </summary>
    /// <param name="isKnown">The service has told of it, so it need not be told, and the player has seen it.</param>
    /// <returns>Whether anything changed.</returns>
    private static bool SetChallengeAwardValuesInternal(AwardChallengeModel award, int current, int required, ulong time, bool isKnown)
    {
        if (award.State == AwardState.Accepted && award.RequiredValue == award.CurrentValue) return false;
        if (required <= 0) return false;        // of a month without days nothing is known yet
        if (current == required && award.State != AwardState.Accepted)
        {
            (award.State, award.ReceivedTimestamp) = (AwardState.Accepted, time);
            (award.IsSyncRequired, award.IsWatched) = (!isKnown, isKnown || award.RequiredValue == award.CurrentValue);
        }
        (award.RequiredValue, award.CurrentValue) = (required, current);
        return true;
    }
}
