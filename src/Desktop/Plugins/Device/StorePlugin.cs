using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// The store from which the game came: ratings and updates. A desktop has none. If the settings name a page for the game,
/// it opens in the browser.
/// </summary>
internal sealed class StorePlugin(LocalDevice device) : NativePlugin
{
    public static void RateInit() { }
    public static bool RateDialogShow(string settings) => false;
    public static void ShowRateUsDialog() { }
    public static bool IsUpdateReadyToInstall() => false;
    public static bool InstallUpdate() => false;

    public void OpenAppInPlayStore(string appId)
    {
        var page = device.Settings.Text("store_page");
        if (page.Length == 0 || !Uri.TryCreate(page, UriKind.Absolute, out var address) || !device.World.Window.OpenPage(address))
            device.World.Log.Info($"There is no store page to open for {appId}");
    }
}
