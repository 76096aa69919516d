/*
 * Opens four small windows one after the other above the main menu, on different devices, in two
 * languages and in light and dark. Answer handles each of them: it waits, compares a picture, taps
 * a button and checks that the main menu is on top again. A window that stays open therefore fails
 * before the next one is opened. The loading screen also has to report through its two callbacks.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

/// <summary>Checks small windows with a message or a question.</summary>
public sealed class AlertWindowTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void The_buttons_of_alert_question_and_loading_screen_work(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        IWindowsManager windows = ProjectContext.Service<WindowsManager>();
        // The settings have to be added before the first Open, so that the manager can find these
        // windows.
        windows.AddUiSceneSettings(run.World.Assets.Load<UiSceneSettingsBase>("templates/spares/small-windows"));
        List<string> told = [];

        windows.Open<AlertController, AlertSettings>(new(), isPopup: true);
        Answer("alert", "Alert/Frame/Card/Confirm");
        windows.Open<ChoiceWindowController, ChoiceWindowSettings>(new(), isPopup: true);
        Answer("choice", "Choice/Frame/Card/Refuse");
        windows.Open<NoInternetWindowController>(isPopup: true);
        Answer("no-internet", "NoInternet/Frame/Card/Confirm");
        // The first callback notes "left" and the second "closed".
        windows.Open<KivoLoadingScreenController, KivoLoadingScreenData>(
            new(() => told.Add("left"), () => told.Add("closed")),
            isPopup: true
        );
        Answer("loading", "LoadingScreen/Content/Safe/Back");
        // The callbacks run in the reverse order of their parameters: the screen is closed first,
        // and then the player has left.
        Assert.Equal(["closed", "left"], told);

        void Answer(string picture, string button)
        {
            // The window gets time to finish opening, so that the picture does not show it
            // halfway.
            run.Seconds(0.5);
            // The name does not contain the dark look, so another case with the same device and
            // language would share these pictures.
            run.ComparePicture($"{picture}-{device}-{language}");
            run.Tap(button);
            run.Seconds(0.5);
            Assert.IsType<MainMenuWindowController>(windows.GetTop());
        }
    }
}
