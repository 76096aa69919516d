namespace KivoChess.Awards;

/// <summary>The tab with the monthly cups, including those that the player has not won yet.</summary>
public sealed class AwardsTabChallenges : AwardsTabAbstract
{
    protected override bool HasCollectedAwards() => Manager.HasCollectedDailyChallengesAwards();

    /// <summary>Always true, because every player of the daily challenge has cups once they are loaded.</summary>
    protected override bool ShouldOfferRetry() => true;

    protected override IEnumerable<(int Year, IEnumerable<AwardCellData> Awards)> CreateSections() =>
        from cup in Manager.GetChallengesAwards()
        let month = (Year: Manager.GetYearParam(cup.AwardId), Month: Manager.GetMonthParam(cup.AwardId))
        where month is { Year: > 0, Month: >= 1 and <= 12 }
        group cup by month into cups
        orderby cups.Key descending
        group CreateCell(ChooseCupToShow(cups), cups.Key.Month) by cups.Key.Year into year
        select (year.Key, year.AsEnumerable());

    /// <summary>
    /// Returns the cup to show if the catalogue has several for one month: the last one that was won, otherwise the one
    /// with the most progress.
    /// </summary>
    private static AwardChallengeModel ChooseCupToShow(IEnumerable<AwardChallengeModel> cups) =>
        cups.Aggregate(
            static (best, cup) => cup.State == AwardState.Accepted || best.CurrentValue < cup.CurrentValue ? cup : best
        );

    private AwardCellData CreateCell(AwardChallengeModel cup, int month) =>
        new(
            cup,
            Manager.GetMonthLocalized(month, fullname: true, withFix: true),
            cup.IsComplete ? Manager.GetDcCompleted() : Manager.GetProgressTextLocalized(cup)
        );
}
