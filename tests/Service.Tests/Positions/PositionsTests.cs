/*
 * Checks how the list of winning positions is divided between the days and the events. The list is
 * read once from the assets and shared by all tests, which only read it. DayPositions gives one
 * position for a date and EventLevels gives sets of them, and the two must not overlap.
 * CheckTwoYears holds the rules for days, so that they can be tested with the real list and with
 * longer ones.
 */
using KivoChess.Chess;

namespace KivoChess.Service.Tests;

/// <summary>Checks which positions the daily challenge and the events use.</summary>
public sealed class PositionsTests
{
    private static readonly IReadOnlyList<WinningPosition> _all = WinningPosition.ReadAll(
        Path.Combine(AppContext.BaseDirectory, "assets", WinningPosition.File)
    );

    [Fact]
    public void White_moves_first_in_all_positions_and_none_occurs_twice()
    {
        Assert.All(_all, position => Assert.Equal(ChessColor.White, ChessPosition.FromFEN(position.Fen).PlayerTurn));
        Assert.Equal(_all.Count, _all.DistinctBy(position => position.Fen).Count());
    }

    [Fact]
    public void Days_get_harder_from_Monday_to_Sunday_and_no_position_is_repeated_within_two_years()
    {
        var days = new DayPositions(_all);
        CheckTwoYears(days);
        // The days start on 1 January 2024, so the day before is out of range.
        Assert.Throws<ArgumentOutOfRangeException>(() => days[new(2023, 12, 31)]);
    }

    [Fact]
    public void Days_still_get_harder_and_do_not_repeat_after_positions_were_added()
    {
        // The list grows by seven positions at a time, up to 259. Each new one has its own text,
        // because equal ones would count as repeats.
        for (var more = 7; more <= 37 * 7; more += 7)
            CheckTwoYears(
                new([
                    .. _all,
                    .. Enumerable.Range(0, more).Select(number => new WinningPosition($"new {number}", 95, "attack")),
                ])
            );
    }

    [Fact]
    public void Events_share_no_position_with_each_other_or_with_the_days()
    {
        var sets = Enumerable
            .Range(1, EventLevels.SetCount)
            .Select(set => EventLevels.GetPositions(set, _all))
            .ToArray();
        var days = new DayPositions(_all);
        var dates = Enumerable.Range(0, 3 * 365).Select(day => days[new DateOnly(2024, 1, 1).AddDays(day)]);
        var events = sets.SelectMany(set => set).ToHashSet();
        // The set drops duplicates, so the full count is reached only if no two levels share a
        // position.
        Assert.Equal(EventLevels.SetCount * EventLevels.LevelsPerSet, events.Count);
        Assert.DoesNotContain(dates, events.Contains);
        // Set numbers start at 1 and wrap around: event 23 has set 12 and event 24 has set 1
        // again.
        Assert.Equal(
            (2, 12, 1),
            (EventLevels.GetSetNumber(1), EventLevels.GetSetNumber(23), EventLevels.GetSetNumber(24))
        );
        // Pins one position to its place in the list, so a changed order or choice is noticed. The
        // array starts at 0, hence the minus 1.
        Assert.Same(_all[40 * 35 + 1], sets[EventLevels.GetSetNumber(13) - 1][^1]);
    }

    private static void CheckTwoYears(DayPositions days)
    {
        var monday = new DateOnly(2025, 12, 29);
        var dates = Enumerable.Range(0, 2 * 52 * 7).Select(monday.AddDays).ToArray();
        Assert.Equal(dates.Length, dates.Select(date => days[date].Fen).Distinct().Count());
        // Sunday is 0 in DayOfWeek. Adding 6 modulo 7 makes Monday 0 and Sunday 6, so the groups
        // follow the week.
        var chances = dates
            .GroupBy(date => ((int)date.DayOfWeek + 6) % 7)
            .OrderBy(day => day.Key)
            .Select(day => day.Average(date => days[date].Chance))
            .ToArray();
        // A higher chance means an easier position, so the averages must not rise from Monday to
        // Sunday.
        Assert.Equal(chances.OrderDescending(), chances);
    }
}
