using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Replaces the app store, in which players rate and update the game. If the settings contain a web page for the game,
/// it is opened instead. Otherwise the game only thanks the player.
/// </summary>
internal sealed class StorePlugin(LocalDevice device) : NativePlugin
{
    public static void RateInit() { }

    /// <summary>Thanks the player instead of asking for a rating. Returns true, because a page was shown.</summary>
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
        if (
            page.Length == 0
            || !Uri.TryCreate(page, UriKind.Absolute, out var address)
            || !device.World.Window.OpenPage(address)
        )
            ShowRateUsDialog();
    }
}
