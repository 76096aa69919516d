namespace KivoChess.Awards;

/// <summary>The monthly cups, also those that are still to be won.</summary>
public sealed class AwardsTabChallenges : AwardsTabAbstract
{
    protected override bool HasCollectedAwards() => Manager.HasCollectedDailyChallengesAwards();

    /// <summary>Whoever has the daily challenge has cups.</summary>
    protected override bool ShouldOfferRetry() => true;

    protected override IEnumerable<(int Year, IEnumerable<AwardCellData> Awards)> CreateSections() =>
        from cup in Manager.GetChallengesAwards()
        let month = (Year: Manager.GetYearParam(cup.AwardId), Month: Manager.GetMonthParam(cup.AwardId))
        where month is { Year: > 0, Month: >= 1 and <= 12 }
        group cup by month into cups
        orderby cups.Key descending
        group CreateCell(Best(cups), cups.Key.Month) by cups.Key.Year into year
        select (year.Key, year.AsEnumerable());

    /// <summary>Where the catalogue has two cups for a month: the one that was won last, or else the one that is further.</summary>
    private static AwardChallengeModel Best(IEnumerable<AwardChallengeModel> cups) =>
        cups.Aggregate(static (best, cup) => cup.State == AwardState.Accepted || best.CurrentValue < cup.CurrentValue ? cup : best);

    private AwardCellData CreateCell(AwardChallengeModel cup, int month) => new(cup,
        Manager.GetMonthLocalized(month, fullname: true, withFix: true), cup.IsComplete ? Manager.GetDcCompleted() : Manager.GetProgressTextLocalized(cup));
}
