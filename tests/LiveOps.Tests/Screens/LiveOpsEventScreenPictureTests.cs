/*
 * Opens both events with the packs from the program's folder and compares pictures of the tutorial
 * and of the screen behind it. The levels get the same progress in each run, so that the pictures
 * can be compared. On the tablet the screen is also turned and compared again.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Pictures of the events with their real packs.</summary>
public sealed class LiveOpsEventScreenPictureTests
{
    [Theory]
    [InlineData("road", "phone-short", "en", false)]
    [InlineData("road", "tablet", "de", false)]
    [InlineData("road", "phone", "ar", true)]
    [InlineData("coast", "phone-short", "en", false)]
    [InlineData("coast", "tablet", "ru", false)]
    [InlineData("coast", "phone", "ar", true)]
    public void The_tutorial_and_the_screen_of_an_event_look_right(
        string name,
        string device,
        string language,
        bool dark
    )
    {
        using var player = new EventPlayer(
            name == "road" ? EventPlayer.DuringMapEvent : EventPlayer.DuringPostcardEvent,
            AppContext.BaseDirectory,
            profile: DeviceProfile.Named(device),
            language: language,
            dark: dark
        );
        var run = player.WaitForEvent().Run;
        // The road has levels 1 to 4 finished, the coast 1, 2, 3 and 6. Level 5 gets 40 percent
        // below, so each picture shows finished, started and untouched levels.
        foreach (var level in (int[])[1, 2, 3, name == "road" ? 4 : 6])
            EventPlayer.Event!.SetLevelProgress($"{level}", 1);
        EventPlayer.Event!.SetLevelProgress("5", 0.4f);
        player.OpenEvent();
        run.Until(() => run.Shown<LiveOpsEventTutorialPopUpVc>());
        run.Seconds(1);
        run.ComparePicture($"{name}-tutorial-{device}");
        // Four taps lead through the tutorial and close it. The second after each tap lets the
        // movement end before the next one.
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(1);
        }
        run.ComparePicture($"{name}-{device}");
        if (device != "tablet")
            return;
        run.Rotate();
        run.Seconds(1);
        run.ComparePicture($"{name}-landscape");
    }
}
