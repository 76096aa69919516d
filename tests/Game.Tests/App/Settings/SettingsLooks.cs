/*
 * Opens the settings and then the board options for several devices, languages and themes, and
 * takes a picture of each state. It asserts nothing itself, so apart from a step that fails, its
 * result is the pictures.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using KivoChess.Ui;

namespace KivoChess.Game.Tests.Settings;

public sealed class SettingsLooks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone-short", "ar", true)]
    [InlineData("phone", "ru", true)]
    [InlineData("phone", "de", false)]
    [InlineData("phone-short", "fr", false)]
    [InlineData("phone-short", "es", false)]
    [InlineData("phone-short", "pt", false)]
    [InlineData("tablet", "en", false)]
    [InlineData("tablet", "ar", true)]
    public void Settings_and_board_aids(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        // A tablet shows the settings as a modal popup, and the phones slide them up from below.
        // The transition and isPopup must agree, so both depend on the device.
        IWindowTransition rise = device == "tablet" ? new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New) : new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp);
        MatchPlayer.Service<UserProfileManager>().IsShowNewMessageButton = dark;
        MatchPlayer.Service<WindowsManager>().Open<SettingsScreenVc>(rise, isPopup: device == "tablet");
        run.Seconds(1);
        // The name keeps the pictures of the cases apart, for example "settings-tablet-ar-dark".
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";
        run.Picture($"settings-{name}");
        run.Tap("Settings/Sheet/Safe/Groups/Game/Board");
        run.Seconds(1);
        run.Picture($"board-setup-{name}");
        // Sets the state in the provider instead of touching the switches one by one, before the
        // picture that ends in "-all".
        MatchPlayer.Service<HintVisualDataProvider>().HintVisualState = (HintVisualState)4095;
        run.Drag("BoardSetup/Sheet/Safe/List", new System.Numerics.Vector2(0, 400));
        run.Seconds(2);
        run.Picture($"board-setup-{name}-all");
        if (device != "tablet") return;
        run.Turn();
        run.Seconds(0.5);
        run.Picture($"board-setup-{name}-landscape");
    }
}
