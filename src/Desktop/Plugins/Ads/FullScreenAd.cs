using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Base class of pages with a countdown. A ring and a number show the remaining time.</summary>
internal abstract class FullScreenAd
{
    private readonly LocalDevice _device;
    private readonly double _seconds;
    private readonly double _startTime;

    protected FullScreenAd(LocalDevice device, string template, string countdown, double seconds)
    {
        _device = device;
        _seconds = Math.Max(seconds, 0.001);
        _startTime = device.World.Clock.RealNow;
        Page = SystemPage.Open(device, template, GoBack);
        Ring = Page.Part<Image>(countdown + "/Ring");
        Number = Page.Part<Label>(countdown + "/Number");
    }

    /// <summary>Whether the player has watched long enough for a reward.</summary>
    public virtual bool IsEarned => false;

    protected SystemPage Page { get; }
    protected Image Ring { get; }
    protected Label Number { get; }
    protected SystemTexts Texts => _device.Texts;

    /// <summary>Progress of the countdown, from 0 to 1.</summary>
    protected float Progress => (float)Math.Clamp((_device.World.Clock.RealNow - _startTime) / _seconds, 0, 1);
    protected int SecondsLeft => (int)Math.Ceiling(_seconds * (1 - Progress) - 1e-3);

    /// <summary>Updates the countdown and returns whether the page has to close. Called once in each frame.</summary>
    public virtual bool IsOver()
    {
        Ring.Fill = 1 - Progress;
        Number.Text = SecondsLeft.ToString(CultureInfo.InvariantCulture);
        return false;
    }

    public void Close() => Page.Close();

    protected abstract void GoBack();
}
