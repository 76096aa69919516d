/*
 * Walks through the tournament's screens and compares each with a stored picture. The first test
 * covers the whole path on a phone, the second repeats the main screens with one setting changed,
 * and the third rotates a tablet on the way. The waits before the pictures are part of the
 * comparison: they let a screen settle or catch an animation at a certain moment, so a changed
 * duration in the game can make a picture differ.
 */
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>Pictures of all screens of a tournament on different devices.</summary>
public sealed class TournamentsPictureTests
{
    [Fact]
    public void Every_screen_looks_right_from_the_trial_to_the_leaderboard()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.ComparePicture("menu");
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.ComparePicture("tutorial");
        run.Back();
        run.Seconds(1);
        run.ComparePicture("calibration");
        run.Back();
        run.Seconds(1);
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        run.ComparePicture("joined");
        run.Back();
        run.Seconds(1);

        run.Tap("Sheet/Tournament");
        run.SeeNoEmptyScreen("to the table");
        run.Seconds(1.6);
        run.ComparePicture("table");
        // Eight rounds of 190 points make 1,520 points, enough for the row to climb while the
        // table is open.
        for (var i = 0; i < 8; i++)
            player.FinishRound(190);
        // The stars are visible only briefly. The test waits for their start and takes the picture
        // 0.2 seconds later, so that it shows the same moment in each run.
        run.Until(() => run.Find<Box>("Stars").Get<Particles>()!.Playing);
        run.Seconds(0.2);
        run.ComparePicture("table-stars");
        run.Seconds(4);
        run.ComparePicture("table-climbed");
        run.Back();
        run.SeeNoEmptyScreen("back to the menu");
        run.Seconds(1);

        run.Tap("Sheet/Daily");
        player.WinDailyChallenge();
        // The first picture shows the result before the row has climbed, the second one, four
        // seconds later, the place it has reached.
        run.Seconds(2.5);
        run.ComparePicture("result");
        run.Seconds(4);
        run.ComparePicture("result-climbed");
        run.Tap("SeeAll");
        run.Seconds(2);
        run.ComparePicture("table-over-result");
    }

    /// <summary>
    /// Each value changes one thing and leaves the rest at its default: the device, the language or
    /// the design. It is also part of the picture's name, so the three cases do not share pictures.
    /// </summary>
    [Theory]
    [InlineData("tablet")]
    [InlineData("arabic")]
    [InlineData("dark")]
    public void Menu_trial_and_leaderboard_look_right(string where)
    {
        using var player = new CupPlayer(
            where == "tablet" ? DeviceProfile.Tablet : DeviceProfile.PhoneShort,
            language: where == "arabic" ? "ar" : "en",
            dark: where == "dark",
            test: where
        );
        var run = player.Run;
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.ComparePicture($"calibration-{where}");
        run.Back();
        run.Seconds(1);
        for (var i = 0; i < 3; i++)
            player.FinishRound(100);
        run.Back();
        run.Seconds(1);
        // The trial is complete, so these six rounds count and bring 900 points, which the menu
        // and the table then show.
        for (var i = 0; i < 6; i++)
            player.FinishRound(150);
        run.ComparePicture($"menu-{where}");
        run.Tap("Sheet/Tournament");
        run.Seconds(2);
        run.ComparePicture($"table-{where}");
    }

    [Fact]
    public void A_tablet_can_be_rotated_on_every_screen()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        // The rotations add up over the test. The menu is pictured after the first and the table
        // after the third, so both appear in the turned position; the tutorial and the trial's
        // screen are rotated in between.
        run.Rotate();
        run.Seconds(1);
        run.ComparePicture("turned-menu");
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Rotate();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Rotate();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        player.JoinLeaderboard();
        run.Tap("Sheet/Tournament");
        run.Seconds(3);
        run.ComparePicture("turned-table");
        // The last rotation has no picture. It checks that the open table gets through it without
        // an error.
        run.Rotate();
        run.Seconds(1);
    }
}
