/*
 * Follows a player from the trial games to the leaderboard, with the screens, popups and texts
 * seen on the way. The tests tap through the real game and finish matches with Play. Some stop the
 * service or move the clock past the end of the tournament at a chosen moment. The order of these
 * steps is what they test, so a step that is moved can leave a test green without its case.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using SkiaSharp;

namespace KivoChess.Tournaments.Tests;

/// <summary>The way to the table, and the first look at it.</summary>
public sealed class Newcomers
{
    /// <param name="isRestarted">The service counts them at the next start, or while the screen still says that it could not.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Trial_games_count_on_the_screen_before_the_service_has_them(bool isRestarted)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back();     // the explanation
        run.Seconds(1);
        run.Choose(dark: true);
        Assert.Contains("<color=#EDF2F8>3 more games", Explanation(), StringComparison.OrdinalIgnoreCase);
        player.StopService();
        // The service is stopped, so the texts come from the game's own count: 3 - 1 = 2, then
        // one, and after the third game the message that the update failed.
        foreach (var text in (string[])["2 more games", "one more game", "could not be updated"])
        {
            player.Play(150);
            Assert.Contains(text, Explanation(), StringComparison.Ordinal);
        }
        if (isRestarted) player.Restart();
        else
        {
            player.StartService();
            // Moves the clock on, so that the failed request is repeated without a restart.
            run.World.Clock.Local = run.World.Clock.Local.AddMinutes(15);
        }
        run.Until(run.Shown<TournamentsCalibrationFinishedPopUpVc>);
        run.Seconds(1);
        // The popup takes the place of the trial screen, so one Back is enough to reach the menu.
        Assert.False(run.Shown<TournamentsCalibrationScreenController>());
        run.Back();
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/Tournament"));

        // The label contains no-break spaces. They are replaced so that the expected texts can be
        // written with plain ones.
        string Explanation() => run.Find<Label>("Calibration/Safe/Page/Middle/Text").Text.Replace('\u00a0', ' ');
    }

    [Fact]
    public void Nothing_darkens_on_the_way_from_the_menu_to_the_tournament_and_back()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        // Taken before the first tap, as the brightness that the later frames are compared with.
        var paper = Paper();
        run.Tap("Sheet/Tournament");
        Watch();
        run.Seconds(1);
        run.Back();     // the explanation
        run.Seconds(1);
        run.Back();
        Watch();

        void Watch()
        {
            // The picture is taken before the next frame runs, so the first one shows the state
            // right after the tap. A difference of 1 is allowed for rounding: with 250, the values
            // 249 to 251 pass.
            for (var frame = 0; frame < 9; frame++, run.Frames(1)) Assert.InRange(Paper(), paper - 1, paper + 1);
        }

        // Beside the menu's buttons, where both screens are the same.
        int Paper()
        {
            // One pixel is enough, because a shade over the whole screen would lower its red value
            // too.
            using var seen = run.World.Renderer.TakePicture(100, 140);
            using var pixels = SKBitmap.Decode(seen.ToPng());
            return pixels.GetPixel(3, 100).Red;
        }
    }

    [Fact]
    public void Who_has_played_on_the_table_already_is_not_told_that_he_has_joined_it()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        // Three trial games and one that counts are played before the menu is seen again. By then
        // the news of having joined is out of date.
        for (var i = 0; i < 4; i++) player.Play(150);
        run.Tap("Safe/Done");
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
        Assert.True(run.CanTap("Sheet/Tournament"));
    }

    [Fact]
    public void The_banners_clock_has_its_width_from_its_first_second_on()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Restart();
        // Waits for the first moment at which the banner is active, since a later measurement
        // would miss a change of width in the first second.
        run.Until(() => run.World.First<TournamentsBannerView>() is { Node.ActiveInTree: true });
        var clock = run.Find<Box>("TournamentBanner/Time");
        var width = clock.Size.X;
        run.Seconds(2);
        Assert.Equal(clock.Size.X, width);
    }

    [Fact]
    public void Nobody_joins_a_table_that_is_closed()
    {
        // Ten minutes before the end of cup-116, which leaves time to finish the trial.
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        for (var i = 0; i < 3; i++) player.Play(150);
        Assert.True(CupPlayer.Tournament!.IsCalibrated);
        // Without the service the game cannot be told of the next tournament. It has to see from
        // the clock that this one has ended.
        player.StopService();
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Tap("Safe/Done");
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
    }

    [Fact]
    public void Who_wins_nothing_finds_the_reason_in_the_log_once()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        List<string> answers = [];
        run.World.Log.Written += line =>
        {
            if (line.Text.StartsWith("Why is there no medal?", StringComparison.Ordinal)) answers.Add(line.Text);
        };
        // One of the three trial games is played, which leaves the 2 that the log line names.
        player.Play(150);
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        // A second answer would have time to appear here, and the comparison with a list of one
        // line would then fail.
        run.Seconds(5);
        Assert.Equal(["Why is there no medal? cup-116 ended before the player joined the leaderboard: 2 trial games were left."], answers);
    }

    [Fact]
    public void A_result_keeps_its_words_though_the_trials_tournament_ends()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.WinDay();
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        // The result was shown during cup-116 with one trial game played. Its text must keep that
        // count although the current tournament is now cup-117.
        Assert.StartsWith("2 more games", run.Find<Label>("Trial/Text").Text.Replace('\u00a0', ' '), StringComparison.Ordinal);
    }

    /// <summary>On a phone the block comes only after a look at the board.</summary>
    [Fact]
    public void A_result_keeps_its_board_when_the_trials_tournament_ends_before_the_block_has_come()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        match.Move();
        run.Until(run.Shown<WinScreenView>);
        // The clock moves as soon as the win screen is shown, before the block appears. The five
        // seconds further down give the block the time in which it would have come.
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        run.Seconds(5);
        Assert.False(run.Shown<TournamentsWidgetController>());
    }

    [Fact]
    public void The_first_way_up_the_table_begins_when_the_explanation_has_gone()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        for (var i = 0; i < 3; i++) player.Play(150);
        run.Back();
        run.Seconds(1);
        run.Tap("Sheet/Tournament");
        run.Until(run.Shown<TournamentsTutorialPopUpVc>);
        // An animation that started too early would run behind the explanation during this time.
        // The table must be moving after Back.
        run.Seconds(3);
        run.Back();
        run.Until(() => run.World.All<LeaderboardView>().Any(static table => table.Animating));
    }
}
