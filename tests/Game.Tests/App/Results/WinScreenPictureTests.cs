/*
 * Compares the settled result screen with stored pictures for matches, levels and the tutorial,
 * over several devices, languages and both colour schemes. Each test starts a suitable run and
 * hands it to Look, which plays to the ending and compares. The prefixes level- and lesson- keep
 * the picture names of the three kinds apart.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class WinScreenPictureTests
{
    [Theory]
    [InlineData(Ending.Won, "phone-short", "en", false)]
    [InlineData(Ending.Lost, "phone-short", "de", true)]
    [InlineData(Ending.Won, "phone", "ar", false)]
    [InlineData(Ending.Won, "tablet", "ru", false)]
    [InlineData(Ending.Lost, "tablet", "ar", true)]
    public void The_result_of_a_match_looks_right(Ending ending, string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        // A loss on phone-short in dark German, for example, is compared with
        // result-Lost-phone-short-de-dark.
        Look(run, ending, $"{device}-{language}{(dark ? "-dark" : "")}");
    }

    [Theory]
    [InlineData(Ending.Drawn, "phone-short", "en", false)]
    [InlineData(Ending.Won, "tablet", "fr", true)]
    public void The_result_of_a_level_looks_right(Ending ending, string device, string language, bool dark)
    {
        using var run = ResultPlayer.StartWithLevels(
            DeviceProfile.Named(device),
            new() { Language = language, Dark = dark }
        );
        Look(run, ending, $"level-{device}-{language}{(dark ? "-dark" : "")}");
    }

    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("tablet", "es", true)]
    public void The_result_of_the_tutorial_looks_right(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        Look(run, Ending.Won, $"lesson-{device}-{language}{(dark ? "-dark" : "")}", isLesson: true);
    }

    private static void Look(TestRun run, Ending ending, string name, bool isLesson = false)
    {
        new ResultPlayer(run).PlayTo(ending, isLesson);
        // PlayTo returns when the result starts to appear, so its animation needs time to end
        // before the comparison.
        run.Seconds(6);
        run.ComparePicture($"result-{ending}-{name}");
        // A device that can rotate is compared a second time, to check that an open result adapts
        // to the turn.
        if (!run.World.Screen.Profile.CanRotate)
            return;
        run.Rotate();
        run.Seconds(0.5);
        run.ComparePicture($"result-{ending}-{name}-turned");
    }
}
