using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Stands where a phone shows an advertisement. The ring turns into a cross when the player may close it.</summary>
internal sealed class PlaceholderAd : FullScreenAd
{
    private const string Safe = "Safe/";
    private bool _isClosed;

    public PlaceholderAd(LocalDevice device) : base(device, "advert", Safe + "Countdown", device.Settings.Number("ad_seconds")) =>
        Page.OnTap(Safe + "Close", GoBack);

    public override bool IsOver()
    {
        base.IsOver();
        var mayClose = Progress >= 1;
        Page.Root.Find(Safe + "Countdown")!.Active = !mayClose;
        Page.Root.Find(Safe + "Close")!.Active = mayClose;
        Page.Part<Image>(Safe + "Bar/Done").Fill = Progress;
        Page.SetText(Safe + "Status", mayClose ? Texts["ad_now"] : Texts.Format("ad_wait", SecondsLeft));
        return _isClosed;
    }

    protected override void GoBack() => _isClosed = Progress >= 1;
}
