using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// A placeholder for a full-screen ad. After the countdown, the ring is replaced by a button that closes the page.
/// </summary>
internal sealed class PlaceholderAd : FullScreenAd
{
    private const string SafeAreaPath = "Safe/";
    private bool _isClosed;

    public PlaceholderAd(LocalDevice device)
        : base(device, "advert", SafeAreaPath + "Countdown", device.Settings.Number("ad_seconds")) =>
        Page.OnTap(SafeAreaPath + "Close", GoBack);

    public override bool IsOver()
    {
        base.IsOver();
        var mayClose = Progress >= 1;
        Page.Root.Find(SafeAreaPath + "Countdown")!.Active = !mayClose;
        Page.Root.Find(SafeAreaPath + "Close")!.Active = mayClose;
        Page.Part<Image>(SafeAreaPath + "Bar/Done").Fill = Progress;
        Page.SetText(SafeAreaPath + "Status", mayClose ? Texts["ad_now"] : Texts.Format("ad_wait", SecondsLeft));
        return _isClosed;
    }

    protected override void GoBack() => _isClosed = Progress >= 1;
}
