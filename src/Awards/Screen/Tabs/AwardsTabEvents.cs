namespace KivoChess.Awards;

/// <summary>The prizes of events and tournaments, by the day on which they were won.</summary>
public sealed class AwardsTabEvents : AwardsTabAbstract
{
    protected override bool HasCollectedAwards() => Manager.HasCollectedEventAwards();
    protected override bool ShouldOfferRetry() => !Manager.IsCatalogDownloaded();

    protected override IEnumerable<(int Year, IEnumerable<AwardCellData> Awards)> CreateSections() =>
        from year in Manager.GetCollectedEventAwardsByYears()
        select (year.Year, year.Awards.Select(CreateCell));

    private AwardCellData CreateCell(AwardEventModel prize) =>
        new(prize, Manager.GetAwardLocalized(prize), Manager.GetCollectedDateTextLocalized(prize.ReceivedTimestamp));
}
