/*
 * Drives the settings and the board options through SettingsPlayer and compares a picture of each
 * state, for several devices, languages and themes.
 */
namespace KivoChess.Game.Tests;

public sealed class SettingsScreenPictureTests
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
    public void Settings_and_board_aids_look_right(string device, string language, bool dark)
    {
        using var run = SettingsPlayer.Start(device, language, dark);
        var settings = new SettingsPlayer(run);
        // The button for messages is tied to the dark cases, so both states are covered without
        // more cases.
        MatchPlayer.Service<UserProfileManager>().IsShowNewMessageButton = dark;
        settings.OpenFromMenu();
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";
        run.ComparePicture($"settings-{name}");
        settings.OpenAids();
        run.ComparePicture($"board-setup-{name}");
        // Touch scrolls until the switch is well inside the list and then taps it, so the rows may
        // lie outside the view at first. The list is left where the last switch was reached, and
        // the next picture shows it there.
        foreach (
            var aid in new[]
            {
                "Moves/AttackCapabilityDirections",
                "Moves/AttackCapabilityTargets",
                "Threats/CurrentThreatDirections",
                "Threats/CurrentThreateningPieces",
                "Danger/ThreatDirections",
                "Danger/ThreateningPieces",
            }
        )
            settings.Touch(aid);
        run.Seconds(1);
        run.ComparePicture($"board-setup-{name}-all");
        // Only the tablet is rotated, so the phones have three pictures and the tablet has four.
        if (device != "tablet")
            return;
        run.Rotate();
        run.Seconds(0.5);
        run.ComparePicture($"board-setup-{name}-landscape");
    }
}
