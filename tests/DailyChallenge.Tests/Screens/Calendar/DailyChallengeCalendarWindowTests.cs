using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Interrupted, lost and repeated days, and the ways between menu, calendar and board.</summary>
public sealed class DailyChallengeCalendarWindowTests
{
    private static readonly DateTime _today = new(2026, 3, 19);

    [Fact]
    public void The_level_of_a_Monday_can_be_won()
    {
        using var player = new DailyPlayer(now: "2026-03-16 12:00", fen: null);
        player.Run.Tap("Sheet/Daily");
        var hands = player.ComeToBoard();
        for (var moves = 0; !player.Run.Shown<DailyChallengeWinScreen>(); moves++)
        {
            Assert.True(moves < 80, hands.Game.ChessPosition.FEN);
            player.Run.Until(() => hands.MayMove || player.Run.Shown<DailyChallengeWinScreen>());
            if (!hands.MayMove)
                break;
            hands.Move(Thinker.BestMove(hands.Game.ChessPosition));
            hands.Confirm();
            player.Run.Until(() => hands.MayMove || !hands.Board.HasGameStarted);
        }
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 3, 16)));
    }

    [Fact]
    public void An_interrupted_day_shows_its_progress_and_continues()
    {
        var day = new DateTime(2026, 2, 5);
        using var player = new DailyPlayer();
        var run = player.Run;
        OpenCalendar(run);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap("Controls/Play");
        var hands = player.ComeToBoard();
        hands.Move(new(ChessSquare.Parse("a1"), ChessSquare.Parse("a7")));
        hands.Confirm();
        run.Until(() => hands.MayMove);
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        Assert.InRange(DailyPlayer.Days.GetProgressForDay(day), 0.01f, 0.9f);
        Assert.Equal(day, run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date);
        Assert.Equal("Continue", GetPlayButtonText(run));
        run.Tap("Controls/Next");
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
        run.Tap("Controls/Play");
        Assert.Equal(2, player.ComeToBoard().Moves.Count);
    }

    [Fact]
    public void Undoing_a_capture_reduces_the_progress_of_the_day()
    {
        using var player = new DailyPlayer(fen: "q5k1/5pp1/7p/8/8/8/5PPP/R5K1 w - - 0 1");
        var run = player.Run;
        run.Tap("Sheet/Daily");
        var hands = player.ComeToBoard();
        hands.Move(new(ChessSquare.Parse("a1"), ChessSquare.Parse("a8")));
        hands.Confirm();
        run.Until(() => hands.MayMove);
        Assert.Equal(0.75f, DailyPlayer.Days.GetProgressForDay(_today));
        run.Tap("TakeBack/Undo");
        run.Until(() => hands.MayMove && hands.Moves.Count == 0);
        run.Tap("NavBar/Back");
        run.Until(() => run.Scene == "Menu");
        Assert.Equal(0.05f, DailyPlayer.Days.GetProgressForDay(_today));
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
        // The star moves to this day.
        Assert.Equal(_today, run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date);
        Assert.Equal(_today.AddDays(-1), Selected());
        Assert.Equal("Play", GetPlayButtonText(run));
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == _today));
        Assert.Equal("Play again", GetPlayButtonText(run));
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        Assert.Equal(_today, Selected());
        run.Tap("Controls/Play");
        player.Win();
        run.Tap("Safe/Continue");
        // The day was won again, so the calendar does not offer it a third time.
        Assert.Equal(_today.AddDays(-1), Selected());
        run.Tap(
            run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == _today.AddDays(-9))
        );
        Open();
        Assert.Equal(_today.AddDays(-1), Selected());

        void Open()
        {
            run.Tap("Tabs/Main");
            run.Until(() => run.Shown<MainMenuWindowView>());
            run.Seconds(0.5);
            run.Tap("Tabs/Daily");
        }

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
        run.Until(() => cover.Color.A == 0);
        run.ChangeSystemSettings(dark: true);
        run.Frames(1);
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
        Assert.Equal(
            (1, 0, 0),
            (ClicksOf(_today.AddDays(-3)), ClicksOf(_today.AddDays(-3)), ClicksOf(_today.AddDays(1)))
        );

        int ClicksOf(DateTime day)
        {
            run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(cell => cell.On && cell.Data?.Date == day));
            var clicks = PlaybackController.GetPlayingSounds("dc_Click");
            run.Seconds(0.5);
            return clicks;
        }
    }

    [Theory]
    [InlineData("Sheet/Daily")]
    [InlineData("Tabs/Daily", "Controls/Play")]
    public void A_lost_day_can_be_played_again(params string[] way)
    {
        using var player = new DailyPlayer(fen: DailyPlayer.MatedInOne, played: new() { IsTutorialShown = true });
        var run = player.Run;
        foreach (var button in way)
        {
            run.Tap(button);
            run.Seconds(1);
        }
        var hands = player.ComeToBoard();
        hands.Move(new(ChessSquare.Parse("a2"), ChessSquare.Parse("a3")));
        hands.Confirm();
        run.Until(() => run.Shown<DailyChallengeLoseScreen>());
        run.Seconds(1);
        run.ComparePicture("lost");
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(_today));
        run.Tap("Safe/Continue");
        run.Seconds(0.5);
        Assert.Empty(player.ComeToBoard().Moves);
        run.Tap("NavBar/Back");
        run.Until(() => run.CanTap(way[^1])); // the screen from which the day was started
    }

    /// <summary>An ad can appear between checkmate and result, and many players close the game there.</summary>
    [Fact]
    public void Closing_the_game_before_the_result_of_a_lost_day_resets_its_progress()
    {
        using var player = new DailyPlayer(fen: DailyPlayer.MatedInOne);
        var run = player.Run;
        run.Tap("Sheet/Daily");
        var (hands, isOver) = (player.ComeToBoard(), false);
        MatchPlayer.Service<GameManager>().LevelFinished += _ => isOver = true;
        hands.Move(new(ChessSquare.Parse("a2"), ChessSquare.Parse("a3")));
        hands.Confirm();
        run.Until(() => isOver);
        Assert.False(run.Shown<DailyChallengeLoseScreen>());
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Fact]
    public void Without_a_service_a_message_appears_and_later_the_day_can_be_played()
    {
        using var player = new DailyPlayer(online: false);
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(0.5);
        run.ComparePicture("no-month");
        Assert.False(run.Shown<LoadingScreen>());
        run.Tap("Card/Button1");
        run.Seconds(1);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        Assert.True(run.Shown<RetryRowView>());

        player.StartService();
        run.Tap("Message/Button");
        run.Until(() =>
            run.World.All<ChallengeCellView>()
                .Count(static cell => cell.On && cell.Node.Find("Content") is { Active: true }) == 4
        );
        run.Seconds(1);
        run.ComparePicture("four-cups-to-win");
        run.Tap("Safe/Done");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        player.ComeToBoard();
    }

    [Fact]
    public void A_cup_in_the_awards_opens_its_month_which_can_be_played()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        for (var day = 1; day <= 5; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Safe/Awards");
        run.Seconds(1);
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
        DailyPlayer.Days.UpdateProgressForDay(_today, 1);
        run.Tap("Sheet/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        run.Back();
        run.Seconds(1);
        run.World.Clock.Local = _today.AddDays(1).AddHours(12);
        run.Seconds(1);
        run.Tap("Sheet/Daily"); // today's challenge is open, so the banner starts it instead of opening the calendar
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        run.Until(() => run.Shown<MainMenuWindowView>());
    }

    /// <summary>The rating question can appear for the first time after the fifth win.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(3)] // the fourth win is another day, whose result is closed at once
    public void After_a_won_day_the_rating_question_can_appear(int winsBefore)
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        for (var i = 0; i < winsBefore; i++)
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        run.Tap("Sheet/Daily");
        if (winsBefore == 3)
        {
            player.Win();
            run.Tap("Safe/Continue");
            run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
            run.World.Clock.Local = run.World.Clock.Local.AddDays(1);
            run.Seconds(1);
            run.Tap("Controls/Play");
        }
        player.Win();
        run.Until(() => run.Shown<RateUsWindowView>());
        run.Seconds(1);
        run.Tap("RateUs/Frame/Card/No");
        run.Seconds(1);
        run.Tap("Safe/Continue");
    }

    [Fact]
    public void Texts_of_a_won_day_and_a_cup_follow_the_language()
    {
        using var player = new DailyPlayer(now: "2026-02-28 12:00", played: new() { IsTutorialShown = true });
        var run = player.Run;
        for (var day = 1; day < 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.ChangeSystemSettings("de");
        Assert.DoesNotContain("February", run.Find<Label>("Safe/Description").Text, StringComparison.Ordinal);
        run.Tap("Safe/Continue");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        run.ChangeSystemSettings("en");
        Assert.Contains("February", run.Find<Label>("Safe/Texts/Description").Text, StringComparison.Ordinal);
    }

    [Fact]
    public void An_open_calendar_shows_a_new_month_at_midnight()
    {
        using var player = new DailyPlayer(now: "2026-03-31 23:59");
        var run = player.Run;
        OpenCalendar(run);
        run.World.Clock.Local = new(2026, 4, 1, 0, 0, 5);
        run.Seconds(1);
        Assert.Equal(
            new DateTime(2026, 4, 1),
            run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.SelectedDay!.Date
        );
        run.Tap("Controls/Play");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 4, 1)));
    }

    [Fact]
    public void An_app_can_add_content_to_the_buttons_that_start_a_day()
    {
        using var player = new DailyPlayer(
            fen: DailyPlayer.MatedInOne,
            played: new() { IsTutorialShown = true },
            before: static () =>
            {
                var price = new Box("Price") { Active = false };
                price.KeepAcrossScenes();
                var content = new Asset<DailyChallengePlayButtonAbstractContent>(price.Add<Price>());
                DailyChallengeContext.Bind(
                    new DailyChallengePlayButtonContentSettings { Banner = content, Calendar = content }
                );
            }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        run.Tap("Tabs/Main");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        player.ComeToBoard();
        Assert.Equal(2, run.World.Shared<Till>().Paid);
    }

    private sealed class Till
    {
        public int Paid;
    }

    private sealed class Price : DailyChallengePlayButtonAbstractContent
    {
        public override void OnClick() => World.Shared<Till>().Paid++;
    }

    /// <summary>Opens the calendar for the first time, and closes its tutorial.</summary>
    private static string GetPlayButtonText(TestRun run) => run.Find<Label>("Controls/Play/Face/Text").Text;

    private static void OpenCalendar(TestRun run)
    {
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
    }
}
