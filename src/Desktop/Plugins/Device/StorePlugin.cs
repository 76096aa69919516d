using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// The store from which the game came: ratings and updates. A desktop has none. If the settings name a page for the game,
/// it opens in the browser; else the player is thanked.
/// </summary>
internal sealed class StorePlugin(LocalDevice device) : NativePlugin
{
    public static void RateInit() { }

    /// <summary>Whether the platform asks. It never does: it has said thank you.</summary>
    public bool RateDialogShow(string settings)
    {
        ShowRateUsDialog();
        return true;
    }

    public void ShowRateUsDialog() => TextPage.Open(device, "thanks");
    public static bool IsUpdateReadyToInstall() => false;
    public static bool InstallUpdate() => false;

    public void OpenAppInPlayStore(string appId)
    {
        var page = device.Settings.Text("store_page");
        if (page.Length == 0 || !Uri.TryCreate(page, UriKind.Absolute, out var address) || !device.World.Window.OpenPage(address))
            ShowRateUsDialog();
    }
}
