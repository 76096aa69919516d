using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Shows a message over the current screen, like the one about a missing network.</summary>
internal static class SmallMessage
{
    public static void Open(TestRun run)
    {
        IWindowsManager windows = ProjectContext.Service<WindowsManager>();
        windows.Open<KivoPopupController, KivoPopupData>(
            new("offline_title", "offline_description", "", new("common_ok", () => windows.Back())),
            isPopup: true
        );
        run.Seconds(0.5);
    }

    public static void Close(TestRun run)
    {
        run.Tap("AlertPopup/Frame/Card/Button1");
        run.Seconds(0.5);
    }
}
