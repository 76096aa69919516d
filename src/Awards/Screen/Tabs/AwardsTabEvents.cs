/*
 * Builds the sections of the tab from the collected event awards, which the manager already
 * returns grouped by year. Each award becomes a cell with its localized name and the date when it
 * was received.
 */
namespace KivoChess.Awards;

/// <summary>The tab with the awards from events and tournaments, sorted by date.</summary>
public sealed class AwardsTabEvents : AwardsTabAbstract
{
    protected override bool HasCollectedAwards() => Manager.HasCollectedEventAwards();

    /// <summary>
    /// A retry is offered only while the catalogue is not downloaded.
    /// </summary>
    protected override bool ShouldOfferRetry() => !Manager.IsCatalogDownloaded();

    protected override IEnumerable<(int Year, IEnumerable<AwardCellData> Awards)> CreateSections() =>
        from year in Manager.GetCollectedEventAwardsByYears()
        select (year.Year, year.Awards.Select(CreateCell));

    private AwardCellData CreateCell(AwardEventModel prize) =>
        new(prize, Manager.GetAwardLocalized(prize), Manager.GetCollectedDateTextLocalized(prize.ReceivedTimestamp));
}
