/*
 * Brings an event to a chosen moment, restarts the game on wrong dates and then on a right one,
 * and checks that progress has survived. A case is a moment and a string of dates separated by
 * '|', which the test splits and starts on one by one. Moments at which the event is won or over
 * end with the finish popup; the others compare the saved state and go on to the board.
 */
using KivoChess.Awards;
using KivoChess.Core;

namespace KivoChess.LiveOps.Tests;

/// <summary>The game starts with a wrong date, and later with the right one again.</summary>
public sealed class WrongClockStartTests
{
    private const string AfterEvent = "2026-03-30 08:00";
    private const string DuringNextEvent = "2026-03-16 08:00";

    private static readonly string[] _dates =
    [
        "1971-05-01 12:00",
        "2013-07-01 12:00",
        "2023-12-30 12:00",
        "2026-03-12 12:00",
        "2026-04-19 12:00",
        "2028-03-19 12:00",
        "2038-01-19 12:00",
    ];

    public enum Moment
    {
        BeforeTheFirst,
        Unopened,
        InTheMiddle,
        DuringALevel,
        Won,
        /// <summary>
        /// BringTo completes nine levels for this and the next value, as for InTheMiddle; only the
        /// dates of the player and of the right start differ.
        /// </summary>
        OverAndUnseen,
        OverAndNextRuns,
    }

    public static TheoryData<string, Moment> GetCases()
    {
        var table = new TheoryData<string, Moment>();
        // Seven single dates and two joined lists, forward and backward, give nine strings for
        // each of seven moments, so 63 cases.
        foreach (var moment in Enum.GetValues<Moment>())
        foreach (var date in _dates.Append(string.Join('|', _dates)).Append(string.Join('|', _dates.Reverse())))
            table.Add(date, moment);
        return table;
    }

    [Theory]
    [MemberData(nameof(GetCases))]
    public void Progress_is_the_same_after_starts_with_a_wrong_clock(string dates, Moment moment)
    {
        // OverAndNextRuns begins in the map event, so that the postcard event, 54, can be the next
        // one. Without a won match no event appears, which BeforeTheFirst needs.
        using var player = new EventPlayer(
            moment == Moment.OverAndNextRuns ? EventPlayer.DuringMapEvent : EventPlayer.DuringPostcardEvent,
            won: moment == Moment.BeforeTheFirst ? 0 : 1
        );
        var run = player.Run;
        BringTo(moment, player);
        run.Seconds(1);
        var before = GetSavedState();
        foreach (var date in dates.Split('|'))
        {
            StartOn(date);
            run.Seconds(3);
        }

        StartOn(
            moment switch
            {
                Moment.OverAndUnseen => AfterEvent,
                Moment.OverAndNextRuns => DuringNextEvent,
                _ => "2026-03-19 15:00",
            }
        );
        if (moment is Moment.Won or Moment.OverAndUnseen or Moment.OverAndNextRuns)
        {
            // For Won the popup comes although the date is still within the event, because all
            // levels are complete.
            run.Until(() => run.Shown<EventFinishedPopUpVc>());
            run.Seconds(1);
            run.Tap("EventFinished/Card/Button");
            // With no event the left side is null too, so this also waits until the finished event
            // is gone.
            run.Until(() => EventPlayer.Event?.Id == (moment == Moment.OverAndNextRuns ? 54 : null));
            StartOn("2026-01-20 12:00"); // on a date before the event, the game must not repeat its end
            run.Seconds(3);
            StartOn(moment == Moment.OverAndNextRuns ? DuringNextEvent : AfterEvent);
            run.Seconds(3);
            Assert.False(run.Shown<EventFinishedPopUpVc>());
            return;
        }
        if (moment == Moment.BeforeTheFirst)
        {
            run.Seconds(1);
            Assert.Null(EventPlayer.Event);
            // The missing win is written straight into the settings, and the restart lets the game
            // read it.
            new SettingsStore().SetValue("LiveOps.WonMatches", 1);
            StartOn("2026-03-19 16:00");
        }
        player.WaitForEvent().Run.Seconds(1);
        Assert.Equal(54, EventPlayer.Event!.Id);
        // BeforeTheFirst has nothing to compare, since no event existed when the first state was
        // taken.
        if (moment != Moment.BeforeTheFirst)
            Assert.Equal(before, GetSavedState());
        player.OpenEvent();
        run.Tap("Bare/Play");
        // Two moves show that the level begun in BringTo was resumed; zero means a fresh board.
        Assert.Equal(moment == Moment.DuringALevel ? 2 : 0, player.ComeToBoard().Moves.Count);

        void StartOn(string date)
        {
            // The clock must be set before the restart, so that the start itself already sees the
            // date.
            run.World.Clock.Local = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture);
            run.Restart();
            run.Until(() => run.Scene == "Menu");
        }
    }

    private static void BringTo(Moment moment, EventPlayer player)
    {
        if (moment == Moment.BeforeTheFirst)
            return;
        player.WaitForEvent().Run.Seconds(1);
        if (moment == Moment.Unopened)
            return;
        player.OpenEvent();
        // 36 is the number of levels in the packs of TestPacks, and 9 is one stage of them.
        for (var level = 1; level <= (moment == Moment.Won ? 36 : 9); level++)
            EventPlayer.Event!.SetLevelComplete($"{level}");
        if (moment == Moment.DuringALevel)
            player.BeginLevel();
    }

    private static string GetSavedState()
    {
        var (one, common, packs) = (
            EventPlayer.Event,
            EventPlayer.Controller.CommonProgress,
            EventPlayer.Controller.ResourceManager
        );
        // Two states are compared as JSON text, so a lost level, another pack version or an award
        // given twice all show up. Without an event its values are null and -1 is asked for.
        return new GeneralJsonProvider().ToJson(
            new
            {
                one?.Id,
                one?.Progress,
                Levels = one?.GetAllLevels(),
                common.IsOldUser,
                Over = common.IsEventFinished(one?.Id ?? -1),
                Packs = one?.Config.GetPackIds().Select(packs.GetResourceVersion),
                Awards = AwardsManager.Instance!.DataManager.Data.EventModels.Select(award => award.AwardId),
            }
        );
    }
}
