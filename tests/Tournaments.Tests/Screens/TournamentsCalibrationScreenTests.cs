using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using SkiaSharp;

namespace KivoChess.Tournaments.Tests;

/// <summary>Trial games, joining the leaderboard, and its first visit.</summary>
public sealed class TournamentsCalibrationScreenTests
{
    /// <param name="isRestarted">
    /// Whether the trial games are sent after a restart, or while the trial's screen is open.
    /// </param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_screen_counts_trial_games_that_the_service_does_not_have_yet(bool isRestarted)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.ChangeSystemSettings(dark: true);
        Assert.Contains("<color=#EDF2F8>3 more games", Explanation(), StringComparison.OrdinalIgnoreCase);
        player.StopService();
        foreach (var text in (string[])["2 more games", "one more game", "could not be updated"])
        {
            player.FinishRound(150);
            Assert.Contains(text, Explanation(), StringComparison.Ordinal);
        }
        if (isRestarted)
            player.Restart();
        else
        {
            player.StartService();
            run.World.Clock.Local = run.World.Clock.Local.AddMinutes(15);
        }
        run.Until(run.Shown<TournamentsCalibrationFinishedPopUpVc>);
        run.Seconds(1);
        Assert.False(run.Shown<TournamentsCalibrationScreenController>());
        run.Back();
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/Tournament"));

        string Explanation() => run.Find<Label>("Calibration/Safe/Page/Middle/Text").Text.Replace('\u00a0', ' ');
    }

    [Fact]
    public void The_background_never_darkens_between_menu_and_tournament()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        var paper = Paper();
        run.Tap("Sheet/Tournament");
        Watch();
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.Back();
        Watch();

        void Watch()
        {
            for (var frame = 0; frame < 9; frame++, run.Frames(1))
                Assert.InRange(Paper(), paper - 1, paper + 1);
        }

        // Brightness beside the menu's buttons, where both screens have the same background.
        int Paper()
        {
            using var seen = run.World.Renderer.TakePicture(100, 140);
            using var pixels = SKBitmap.Decode(seen.ToPng());
            return pixels.GetPixel(3, 100).Red;
        }
    }

    [Fact]
    public void The_popup_for_joining_is_left_out_after_a_further_game()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        for (var i = 0; i < 4; i++)
            player.FinishRound(150);
        run.Tap("Safe/Done");
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
        Assert.True(run.CanTap("Sheet/Tournament"));
    }

    [Fact]
    public void The_countdown_on_the_banner_has_a_constant_width()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Restart();
        run.Until(() => run.World.First<TournamentsBannerView>() is { Node.ActiveInTree: true });
        var clock = run.Find<Box>("TournamentBanner/Time");
        var width = clock.Size.X;
        run.Seconds(2);
        Assert.Equal(clock.Size.X, width);
    }

    [Fact]
    public void The_popup_for_joining_is_left_out_if_the_tournament_is_over()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        Assert.True(CupPlayer.Tournament!.IsCalibrated);
        player.StopService();
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Tap("Safe/Done");
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
    }

    [Fact]
    public void The_log_says_once_why_there_is_no_medal()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        List<string> answers = [];
        run.World.Log.Written += line =>
        {
            if (line.Text.StartsWith("Why is there no medal?", StringComparison.Ordinal))
                answers.Add(line.Text);
        };
        player.FinishRound(150);
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        run.Seconds(5);
        Assert.Equal(
            ["Why is there no medal? cup-116 ended before the player joined the leaderboard: 2 trial games were left."],
            answers
        );
    }

    [Fact]
    public void The_text_below_a_result_stays_when_the_tournament_ends()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Sheet/Daily");
        player.WinDailyChallenge();
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        Assert.StartsWith(
            "2 more games",
            run.Find<Label>("Trial/Text").Text.Replace('\u00a0', ' '),
            StringComparison.Ordinal
        );
    }

    /// <summary>On a phone the tournament's panel appears only after the board was shown for a while.</summary>
    [Fact]
    public void If_the_tournament_ends_before_its_panel_appears_the_result_keeps_the_board()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        var match = new MatchPlayer(run);
        match.StartFrom(DailyPlayer.MateInOne, won: 2, difficulty: DifficultyType.Expert);
        match.Move();
        run.Until(run.Shown<WinScreenView>);
        run.World.Clock.Local = new(2026, 3, 22, 20, 0, 10);
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        run.Seconds(5);
        Assert.False(run.Shown<TournamentsWidgetController>());
    }

    [Fact]
    public void The_players_row_moves_only_after_the_tutorial_is_closed()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        run.Tap("Sheet/Tournament");
        run.Until(run.Shown<TournamentsTutorialPopUpVc>);
        run.Seconds(3);
        run.Back();
        run.Until(() => run.World.All<LeaderboardView>().Any(static table => table.Animating));
    }
}
