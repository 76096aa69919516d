/*
 * Checks the calendar rules without a running service, by passing fixed UTC times to EventRun,
 * TournamentWeek and AwardIds. All three count from January 2024, and the numbers of events and
 * tournaments reappear inside the award ids. A change to the numbering therefore also changes the
 * ids that are checked in the last test.
 */
using System.Globalization;

namespace KivoChess.Service.Tests;

/// <summary>Checks the times of events and tournaments, and the ids of their awards.</summary>
public sealed class PlanTests
{
    /// <summary>
    /// An event stays in the list for three days after its end: event 52 ends on 1 March at 00:00,
    /// is still there on 3 March at 23:59 and is gone on 4 March.
    /// </summary>
    [Theory]
    [InlineData("2024-01-01 00:00", "1 2")] // no earlier event exists
    [InlineData("2026-03-01 00:00", "52 53 54")] // the last event ended at this moment
    [InlineData("2026-03-03 23:59", "52 53 54")]
    [InlineData("2026-03-04 00:00", "53 54")]
    [InlineData("2026-03-15 00:00", "53 54")]
    [InlineData("2026-03-18 00:00", "54 55")]
    [InlineData("2026-12-31 23:59", "72 73")]
    public void The_current_the_next_and_the_last_event_are_announced(string utc, string numbers) =>
        Assert.Equal(numbers, string.Join(' ', EventRun.GetAnnounced(Time(utc)).Select(run => run.Number)));

    [Fact]
    public void A_month_has_a_map_event_and_then_a_postcard_event()
    {
        // January 2024 has events 1 and 2. February 2026 is 25 months later, so its first event is
        // 25 * 2 + 1 = 51.
        var road = EventRun.FirstInMonth(2026, 2);
        Assert.Equal(51, road.Number);
        Assert.Equal((true, Time("2026-02-01 00:00"), Time("2026-02-15 00:00")), (road.IsMap, road.Start, road.End));
        var postcards = new EventRun(52);
        Assert.Equal(
            (false, Time("2026-02-16 00:00"), Time("2026-03-01 00:00")),
            (postcards.IsMap, postcards.Start, postcards.End)
        );
    }

    [Theory]
    [InlineData("2024-01-01 00:00", 1)]
    [InlineData("2024-01-07 19:59", 1)]
    [InlineData("1971-05-03 12:00", 1)] // also before the first tournament
    [InlineData("2024-01-07 20:00", 2)] // the next tournament, because none is running
    [InlineData("2026-03-19 12:00", 116)]
    public void There_is_always_a_current_or_next_tournament(string utc, int week)
    {
        // Week 1 starts on Monday, 1 January 2024. The end at 20:00 on Sunday no longer belongs to
        // the week, so that moment already gives week 2.
        var found = TournamentWeek.At(Time(utc));
        Assert.Equal(week, found.Number);
        Assert.Equal(
            (DayOfWeek.Monday, DayOfWeek.Sunday, 20),
            (found.Start.DayOfWeek, found.End.DayOfWeek, found.End.Hour)
        );
    }

    [Fact]
    public void The_award_ids_reach_from_the_first_month_to_the_next_one()
    {
        var known = AwardIds.GetCurrent(new(2026, 12, 31), Time("2026-12-31 12:00")).ToArray();
        Assert.Equal(known.Length, known.Distinct().Count());
        // The 36 months from 2024 to 2026 fill the places 0 to 35, and the next month follows at
        // 36.
        Assert.Equal([202401, 202612, 202701], new[] { known[0], known[35], known[36] });
        // Event ids start with award 1 of event 1 and reach award 4 of event 74, the second event
        // of January 2027.
        Assert.Equal((1_000_011, 1_000_744), (known[37], known.Last(id => id < 2_000_000)));
        // The date lies in week 157, and the oldest tournament with ids is week 105, 52 weeks
        // earlier.
        Assert.Equal([2_001_051, 2_001_578], new[] { known.Where(id => id > 2_000_000).Min(), known.Max() });
    }

    /// <summary>
    /// Both styles are needed: without AdjustToUniversal, the parsed time would be converted to the
    /// time zone of the computer.
    /// </summary>
    private static DateTime Time(string text) =>
        DateTime.Parse(
            text,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
}
