using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>This part decides which awards the player sees, and which are new to him.</summary>
public sealed partial class AwardsManager
{
    public ActiveOptions GetOptions() => Data.Options;

    public void SetOptions(ActiveOptions options)
    {
        if (Data.Options == options)
            return;
        Data.Options = options;
        DataManager.Save();
    }

    public List<AwardsTabType> GetAllTabs()
    {
        List<AwardsTabType> tabs = [];
        if (Data.Options.HasFlag(ActiveOptions.Challenges))
            tabs.Add(AwardsTabType.Challenges);
        if (Data.Options.HasFlag(ActiveOptions.Events))
            tabs.Add(AwardsTabType.Events);
        return tabs;
    }

    public AbstractAwardModel[] GetAwards(AwardsTabType tab) =>
        tab switch
        {
            AwardsTabType.Challenges => GetChallengesAwards(),
            AwardsTabType.Events => GetEventsAwards(),
            _ => [],
        };

    public AwardChallengeModel[] GetChallengesAwards() =>
        HighestWeightFilter(
            Data.ChallengeModels.FindAll(cup => cup.State == AwardState.Accepted || !IsFutureMonth(cup))
        );

    public AwardEventModel[] GetEventsAwards() => HighestWeightFilter(Data.EventModels);

    public int GetUnwatchedCountByTab(AwardsTabType tab) =>
        Settings.ShowNewAwardsBadges ? GetAwards(tab).Count(award => award.IsNew) : 0;

    /// <summary>Returns the tab with the newest award that the player has not seen yet, or null.</summary>
    public AwardsTabType? FindTabOfNewestUnwatched()
    {
        var tabsWithNewAwards =
            from tab in GetAllTabs()
            let newAwards = GetAwards(tab).Where(award => award.IsNew).ToArray()
            where newAwards.Length > 0
            orderby newAwards.Max(award => award.ReceivedTimestamp) descending
            select tab;
        return tabsWithNewAwards.Cast<AwardsTabType?>().FirstOrDefault();
    }

    /// <summary>Returns the number of new awards in both tabs, even if only one is shown.</summary>
    public int GetTotalUnwatched() =>
        GetUnwatchedCountByTab(AwardsTabType.Challenges) + GetUnwatchedCountByTab(AwardsTabType.Events);

    /// <param name="disableNotify">
    /// Whether to update only the number of new awards, without saving it or calling listeners.
    /// </param>
    public void CheckUnwatched(bool disableNotify)
    {
        var count = GetTotalUnwatched();
        if (count == Data.TotalUnwatched)
            return;
        Data.TotalUnwatched = count;
        if (disableNotify)
            return;
        DataManager.Save();
        Notify(UnwatchedCountChanged);
    }

    /// <summary>Marks all awards of a tab as seen.</summary>
    public void SetTabWatched(AwardsTabType tab)
    {
        AbstractAwardModel[] seen = [.. GetAwards(tab).Where(award => award.IsNew)];
        if (seen.Length == 0)
            return;
        foreach (var award in seen)
            award.IsWatched = true;
        DataManager.Save();
        CheckUnwatched(disableNotify: false);
    }

    /// <summary>
    /// Returns whether a cup belongs to a future month, because it was added while the clock was set ahead.
    /// </summary>
    private bool IsFutureMonth(AwardChallengeModel cup) =>
        (GetYearParam(cup.AwardId), GetMonthParam(cup.AwardId)).CompareTo((ETime.Now.Year, ETime.Now.Month)) > 0;

    /// <summary>
    /// Leaves out awards that the catalogue does not contain. From each set, such as bronze, silver and gold of an
    /// event, only the best award remains.
    /// </summary>
    private T[] HighestWeightFilter<T>(List<T> awards)
        where T : AbstractAwardModel
    {
        var best = new OrderedDictionary<uint, (T Award, short Weight)>();
        List<T> single = [];
        foreach (var award in awards)
        {
            if (AwardsMetaManager.ProvideMeta(award.AwardId) is not { } meta)
            {
                World.Current.Log.Explain(
                    $"Why is award {award.AwardId} not shown?",
                    $"It is not in the catalogue of {AwardsMetaManager.CachedAwards.Count} awards."
                );
                continue;
            }
            if (meta.SetId == 0)
                single.Add(award);
            else if (!best.TryGetValue(meta.SetId, out var other) || meta.Weight > other.Weight)
                best[meta.SetId] = (award, meta.Weight);
        }
        return [.. best.Values.Select(winner => winner.Award), .. single];
    }
}
