/*
 * Follows a player through the trial games up to the popup that offers to join the leaderboard.
 * Three finished rounds complete the trial. The tests check that the screen counts rounds which
 * the service has not received, that the popup comes when the service catches up, and that it is
 * left out if another round was played or the tournament is over. One test compares brightness
 * from frame to frame while the screen opens and closes.
 */
using KivoChess.Engine;
using SkiaSharp;

namespace KivoChess.Tournaments.Tests;

/// <summary>The screen of the trial games, and the popup for joining the leaderboard.</summary>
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
        // The expected colour in the text is that of the dark design, so the design changes first.
        // Upper and lower case are ignored.
        run.ChangeSystemSettings(dark: true);
        Assert.Contains("<color=#EDF2F8>3 more games", Explanation(), StringComparison.OrdinalIgnoreCase);
        player.StopService();
        // Each text belongs to one more round without the service: from three games left to two,
        // then one, then none. After the third round the screen can only say that the update
        // failed, because the service has not confirmed the trial.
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
            // The waiting games are sent without a tap, so the clock moves on by 15 minutes to
            // make the next attempt due.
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
        // The brightness of the menu before the tap is the reference for both directions.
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
            // The check runs before the loop advances by a frame, so the first one sees the state
            // directly after the tap. Nine frames are checked, each with a tolerance of 1.
            for (var frame = 0; frame < 9; frame++, run.Frames(1))
                Assert.InRange(Paper(), paper - 1, paper + 1);
        }

        // Brightness beside the menu's buttons, where the background of the menu and that of the tournament's screen
        // look the same.
        int Paper()
        {
            // The picture is only 100 by 140 pixels, and the red value of one pixel near the left
            // edge serves as the brightness.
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
        // The awards cover the menu while the rounds are finished, so the popup could only appear
        // after Done. The fourth round is the further game that makes it unnecessary.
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
    public void The_popup_for_joining_is_left_out_if_the_tournament_is_over()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        run.Tap("Safe/Awards");
        run.Seconds(1);
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        // Without a complete trial the popup would be missing anyway, and the test would prove
        // nothing.
        Assert.True(CupPlayer.Tournament!.IsCalibrated);
        player.StopService();
        // The tournament ends while the awards are still open and the service is stopped, so the
        // game has to find out by its own clock that the offer is too late.
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Tap("Safe/Done");
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
    }
}
