/*
 * Plays the start of the game in one run per device, language and theme, and compares pictures of
 * the splash, the about page and a small message. The run waits for the Bootstrap scene, then for
 * the menu, and there opens the about page twice through the local function OpenAbout. That
 * function puts a message below the page each time, so each way of closing the page also shows
 * what becomes of the window below it.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Takes pictures of the splash and other small windows.</summary>
public sealed class AboutWindowTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "en", true)]
    [InlineData("phone", "ar", false)]
    [InlineData("tablet", "en", false)]
    public void Splash_about_page_and_messages_look_right(string device, string language, bool dark)
    {
        // Becomes part of each picture's name, such as "phone-ar-light" for the third case, so
        // that no two cases share a picture.
        var name = $"{device}-{language}-{(dark ? "dark" : "light")}";
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Bootstrap");
        run.Seconds(0.62);
        run.ComparePicture($"splash-{name}");
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);

        var windows = ProjectContext.Service<WindowsManager>();
        OpenAbout();
        run.ComparePicture($"about-{name}");
        if (device == "tablet")
        {
            run.Rotate();
            run.Seconds(0.5);
            run.ComparePicture($"about-{name}-turned");
        }
        run.Back();
        run.Seconds(0.5);
        // Going back closes only the page, so the message below it is shown again. It must be
        // closed before OpenAbout opens another one.
        Assert.True(run.Shown<KivoPopupView>() && !run.Shown<AboutWindowView>());
        SmallMessage.Close(run);
        OpenAbout();
        run.Tap("Content/Done");
        run.Seconds(0.5);
        // The Done button closes the page together with the message, unlike going back.
        Assert.False(run.Shown<KivoPopupView>() || run.Shown<AboutWindowView>());
        SmallMessage.Open(run);
        run.ComparePicture($"message-offline-{name}");
        SmallMessage.Close(run);

        // Opens the page above a message. In the game it opens above the settings, which are a popup on tablets, like
        // the message.
        void OpenAbout()
        {
            SmallMessage.Open(run);
            windows.Open<AboutWindowController>(
                device == "tablet"
                    ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.Change)
                    : new KivoTransitionWithFading(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft)
            );
            run.Seconds(0.5);
        }
    }
}
