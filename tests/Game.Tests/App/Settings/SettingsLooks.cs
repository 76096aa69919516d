using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using KivoChess.Ui;

namespace KivoChess.Game.Tests.Settings;

public sealed class SettingsLooks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    public void Settings_and_board_aids(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        ProjectContext.GetInstance<WindowsManager>()!.Open<SettingsScreenVc>(new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp));
        run.Seconds(1);
        var name = $"{device}-{language}{(dark ? "-dark" : "")}";
        run.Picture($"settings-{name}");
        run.Tap("Settings/Sheet/Safe/Groups/Game/Board");
        run.Seconds(1);
        run.Picture($"board-setup-{name}");
    }
}
