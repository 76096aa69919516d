/*
 * Drives the whole game through a simulated player to test how the calendar selects a day, starts
 * it and returns from its board. Each test creates its own DailyPlayer, whose run taps controls by
 * path, advances time and can change the clock, the network or the theme. ComeToBoard and Win take
 * over once a day has started. Progress is set or read through DailyPlayer.Days, and the selection
 * through the current month of the calendar window. After leaving a board, tests wait until the
 * window is subscribed again before they read or tap it.
 */
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>The calendar, and the ways from it to a day and back.</summary>
public sealed class DailyChallengeCalendarWindowTests
{
    [Fact]
    public void An_interrupted_day_shows_its_progress_and_continues()
    {
        var day = new DateTime(2026, 2, 5);
        using var player = new DailyPlayer();
        var run = player.Run;
        OpenCalendar(run);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        // Single also checks the pages: it throws if no visible cell, or more than one, shows this
        // date.
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap("Controls/Play");
        var hands = player.ComeToBoard();
        hands.Move(new(ChessSquare.Parse("a1"), ChessSquare.Parse("a7")));
        hands.Confirm();
        // The player may move again only after the reply, so both moves have been made before Back
        // leaves the board.
        run.Until(() => hands.MayMove);
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        // One move has to count as more than nothing and less than a finished day, hence a range
        // instead of an exact share.
        Assert.InRange(DailyPlayer.Days.GetProgressForDay(day), 0.01f, 0.9f);
        Assert.Equal(day, run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date);
        Assert.Equal("Continue", GetPlayButtonText(run));
        // The next page is the current month, whose selected day was not started. Its "Play" shows
        // that the text follows the page and not the last day played.
        run.Tap("Controls/Next");
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
        run.Tap("Controls/Play");
        // The two moves are the player's own and the reply, so the day continued from its saved
        // position and did not start again.
        Assert.Equal(2, player.ComeToBoard().Moves.Count);
    }

    [Fact]
    public void After_a_win_the_calendar_selects_the_next_open_day()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        run.Seconds(0.5);
        // The calendar selects the next unfinished day, to which its star moves.
        Assert.Equal(
            DailyPlayer.Today,
            run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date
        );
        // The check above reads the selection half a second after Continue, when it is still
        // today. Selected waits until the calendar is subscribed, and by then the selection has
        // gone to the day before.
        Assert.Equal(DailyPlayer.Today.AddDays(-1), Selected());
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap(
            run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == DailyPlayer.Today)
        );
        // A finished day can still be selected by hand, and only the text of its button differs.
        Assert.Equal("Play again", GetPlayButtonText(run));
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        // Leaving the replay without a win keeps today selected. Only a new win, as below, moves
        // the selection on.
        Assert.Equal(DailyPlayer.Today, Selected());
        run.Tap("Controls/Play");
        player.Win();
        run.Tap("Safe/Continue");
        // The day was won again, so the calendar does not offer it a third time.
        Assert.Equal(DailyPlayer.Today.AddDays(-1), Selected());
        // Selects an older day by hand and does not play it. Opening the calendar again must drop
        // this choice and return to yesterday, the latest day that is still open.
        run.Tap(
            run.World.All<DailyChallengeCalendarDay>()
                .Single(cell => cell.On && cell.Data?.Date == DailyPlayer.Today.AddDays(-9))
        );
        Open();
        Assert.Equal(DailyPlayer.Today.AddDays(-1), Selected());

        // Leaves the calendar for the main menu first, because only a new opening chooses the day
        // again.
        void Open()
        {
            run.Tap("Tabs/Main");
            run.Until(() => run.Shown<MainMenuWindowView>());
            run.Seconds(0.5);
            run.Tap("Tabs/Daily");
        }

        // Waits for the subscription because the window can already exist while it is still
        // appearing or celebrating, with the former day selected.
        DateTime? Selected()
        {
            run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
            return run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date;
        }
    }

    [Fact]
    public void The_calendar_stays_visible_if_the_theme_changes_while_a_star_moves()
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        var cover = run.Find<Image>("Calendar/Cover");
        // The cover is fully transparent from here on, but its node stays active. The theme
        // therefore changes while the cover lies invisibly over the calendar.
        run.Until(() => cover.Color.A == 0);
        run.ChangeSystemSettings(dark: true);
        run.Frames(1);
        // A new theme sets colors again. If it also reset the alpha of the cover, the active cover
        // would hide the calendar, so both values are compared after a single frame.
        Assert.Equal((true, 0), (cover.Node.Active, cover.Color.A));
    }

    [Fact]
    public void Only_a_newly_selected_day_makes_a_click_sound()
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        OpenCalendar(run);
        run.Tap("Controls/Previous"); // fills pages again that were shown before
        run.Seconds(1);
        run.Tap("Controls/Next");
        run.Seconds(1);
        // The tuple is evaluated from left to right, and the order matters: the first tap selects
        // the day and clicks once, the second finds it already selected, and the third hits
        // tomorrow, which cannot be selected yet.
        Assert.Equal(
            (1, 0, 0),
            (
                ClicksOf(DailyPlayer.Today.AddDays(-3)),
                ClicksOf(DailyPlayer.Today.AddDays(-3)),
                ClicksOf(DailyPlayer.Today.AddDays(1))
            )
        );

        int ClicksOf(DateTime day)
        {
            run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
            var clicks = PlaybackController.GetPlayingSounds("dc_Click");
            // Lets the sound end, since the next call would otherwise count it again.
            run.Seconds(0.5);
            return clicks;
        }
    }

    [Fact]
    public void A_cup_in_the_awards_opens_its_month_which_can_be_played()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        // Five finished days give February a cup that is begun but not full.
        for (var day = 1; day <= 5; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        // The id of an award is the year times 100 plus the month, so 202602 is February 2026.
        // Cells without active content are left out, as Single accepts one match only.
        run.Tap(
            run.World.All<ChallengeCellView>()
                .Single(cell =>
                    cell.On && cell.Node.Find("Content") is { Active: true } && cell.Award.AwardId == 202602
                )
        );
        run.Seconds(1);
        var month = run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.Data;
        Assert.Equal((new(2026, 2, 1), 5), (month.Month, month.Days.Count(day => day.LooksDone)));
        run.Tap("Controls/Play");
        player.ComeToBoard();
        // The first Back leaves the board for the calendar. The second one ends in the main menu,
        // although the calendar was opened from the awards.
        run.Back();
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        run.Back();
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
    }

    [Fact]
    public void A_cup_of_an_older_month_than_the_calendar_opens_the_current_month()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var (run, awards) = (player.Run, Core.ProjectContext.Service<AwardsManager>());
        // 202506 is June 2025, and 30 is the number of its days, so the awards show a cup for a
        // month that the calendar of this player does not reach.
        awards.ClaimAward(new(202506, AwardType.Challenge, isSyncRequired: false));
        awards.SetChallengeAwardValues(new(202506, 30, 30));
        run.Tap("Safe/Awards");
        run.Seconds(1);
        run.Tap(
            run.World.All<ChallengeCellView>()
                .Single(cell =>
                    cell.On && cell.Node.Find("Content") is { Active: true } && cell.Award.AwardId == 202506
                )
        );
        run.Seconds(1);
        Assert.Equal(
            new DateTime(2026, 3, 1),
            run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.Data.Month
        );
    }

    [Fact]
    public void Back_leads_to_the_screen_from_which_the_day_was_started()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        // With today finished, the banner opens the calendar instead of a board, which gives the
        // first of the two ways to start a day.
        DailyPlayer.Days.UpdateProgressForDay(DailyPlayer.Today, 1);
        run.Tap("Sheet/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        run.Back();
        run.Seconds(1);
        run.World.Clock.Local = DailyPlayer.Today.AddDays(1).AddHours(12);
        run.Seconds(1);
        run.Tap("Sheet/Daily"); // today's challenge is open, so the banner starts it instead of opening the calendar
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        // The board was started from the main menu this time, so Back must not lead to the
        // calendar that was used the day before.
        run.Until(() => run.Shown<MainMenuWindowView>());
    }

    [Fact]
    public void An_open_calendar_shows_a_new_month_at_midnight()
    {
        using var player = new DailyPlayer(now: "2026-03-31 23:59");
        var run = player.Run;
        OpenCalendar(run);
        // Five seconds after midnight the window is still open, so it has to notice the new date
        // without being opened again.
        run.World.Clock.Local = new(2026, 4, 1, 0, 0, 5);
        run.Seconds(1);
        Assert.Equal(
            new DateTime(2026, 4, 1),
            run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date
        );
        run.Tap("Controls/Play");
        player.Win();
        // The win must count for 1 April, the new day, and not for the day on which the calendar
        // was opened.
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 4, 1)));
    }

    [Fact]
    public void Without_a_service_the_calendar_says_why_there_is_no_cup_and_no_level()
    {
        using var player = new DailyPlayer(online: false, played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Until(() => run.Shown<ToastController>());
        run.Seconds(1);
        run.ComparePicture("no-cup");
        Assert.False(run.Find<Node>("CupPlace/Around").Active);
        run.SetOnline(false);
        run.Tap("Controls/Play");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal("No connection", run.Find<Label>("Card/Title").Text);
        Assert.True(run.Find<Box>("Card/Icon").Active);
        run.Tap("Card/Button1");
        run.Seconds(1);
        // Closing the message returns to a calendar that still reacts, and the Back below can
        // leave it.
        Assert.True(run.World.First<DailyChallengeCalendarWindow>()!.IsSubscribed);
        run.Back();
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
        // The toast appears at each opening, and closing it must click exactly once. A handler
        // left over from the first round would show up as a second sound in the next one.
        for (var again = 0; again < 2; again++)
        {
            run.Tap("Tabs/Daily");
            run.Until(() => run.CanTap("Toast/Close"));
            run.Seconds(0.5);
            run.Tap("Toast/Close");
            Assert.Equal(1, PlaybackController.GetPlayingSounds("dc_Click"));
            run.Seconds(1);
            run.Back();
            run.Seconds(1);
        }
    }

    [Fact]
    public void A_day_of_a_missing_month_starts_after_the_download()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        // The calendar is already open when the stored month disappears, so Play itself has to
        // load it again.
        File.Delete(Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026"));
        run.Tap("Controls/Play");
        // The scene is still the menu right after the tap, as the board cannot open before the
        // month has arrived.
        Assert.Equal("Menu", run.Scene);
        Assert.Empty(player.ComeToBoard().Moves);
    }

    [Fact]
    public void A_missing_cup_is_loaded_when_the_network_is_available()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        // The network must be gone before the page turns, or the cup of February could load at
        // once.
        run.SetOnline(false);
        run.Tap("Controls/Previous");
        run.Seconds(2);
        var cup = run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.CupImage.Image;
        Assert.False(cup.On);
        run.SetOnline(true);
        // No tap follows the return of the network: the image that is already on the page has to
        // load by itself.
        run.Until(() => cup.On);
    }

    [Fact]
    public void Rotating_a_tablet_while_the_calendar_scrolls_leaves_one_whole_month_visible()
    {
        using var player = new DailyPlayer(DeviceProfile.Named("tablet"), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        // Three frames are too few for the scrolling to end, so the rotation changes the page
        // width in the middle of it.
        run.Frames(3);
        run.Rotate();
        run.Seconds(1);
        var pages = run.Find<PageStrip>("Calendar/Pages");
        // The offset is a multiple of the page width after the rotation: with a width of 800, page
        // 2 lies at -1600. An offset kept from the old width would show parts of two months.
        Assert.Equal((2, -2 * pages.Box.Size.X), (pages.Current, pages.Content!.Offset.X));
    }

    /// <summary>Opens the calendar for the first time, and closes its tutorial.</summary>
    private static string GetPlayButtonText(TestRun run) => run.Find<Label>("Controls/Play/Face/Text").Text;

    /// <summary>
    /// Opens the calendar of a player who has not seen the tutorial, which Back closes. If
    /// IsTutorialShown were set, the same Back would leave the calendar.
    /// </summary>
    private static void OpenCalendar(TestRun run)
    {
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
    }
}
