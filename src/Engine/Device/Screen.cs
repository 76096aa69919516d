using System.Numerics;

namespace KivoChess.Engine;

public enum Orientation { Portrait, Landscape }

/// <summary>
/// The screen as the game sees it: all of the device profile, nothing of the monitor.
/// Positions are in its pixels, from the lower left corner.
/// </summary>
public sealed class Screen(DeviceProfile profile, Log log)
{
    /// <summary>In units. In a smaller window everything gets smaller.</summary>
    public static readonly Vector2 LeastDesk = new(960, 640);

    private const int SmallestMargin = 8;

    private Orientation _held;
    private Vector2 _window, _margin;
    private Vector2 _desk = profile.Pixels;

    public DeviceProfile Profile { get; } = profile;

    public Orientation Orientation { get; private set; }
    public Vector2 Pixels => DevicePixels + _margin;

    /// <summary>Size of the device itself, as it is held. Layouts are made for it.</summary>
    public Vector2 DevicePixels => Profile.Resizes ? _desk : Orientation == Orientation.Portrait ? Profile.Pixels : new(Profile.Pixels.Y, Profile.Pixels.X);
    public float Dpi => Profile.Dpi / Profile.Scale * Scale;
    public float Scale { get; private set; } = profile.Scale;

    public Rect SafeArea
    {
        get
        {
            var upright = Profile.Insets;
            var insets = Orientation == Orientation.Portrait ? upright : new(upright.Top, upright.Right, upright.Bottom, upright.Left);
            var (x, y) = (_margin.X / 2, _margin.Y / 2);
            return new Rect(0, 0, Pixels.X, Pixels.Y).Without(new(insets.Left + x, insets.Top + y, insets.Right + x, insets.Bottom + y));
        }
    }

    /// <summary>The game switches this off while it animates; a device turned meanwhile shows it once it is on again.</summary>
    public bool TurnAllowed
    {
        get;
        set { field = value; TurnIfDue(); }
    } = true;

    /// <summary>Raised after the sides were swapped.</summary>
    public event Action? Turned;

    /// <summary>Raised after a screen that is the window itself got another size or scale.</summary>
    public event Action? Resized;

    /// <summary>The window has this many pixels, and the monitor so many to a unit. Devices are not impressed.</summary>
    public void Resize(Vector2 pixels, float scale)
    {
        pixels = Vector2.Max(pixels, Vector2.One);
        _window = pixels;
        if (!Profile.Resizes)
        {
            if (Profile.Turns && FillWindow()) log.Notify(Turned, static listener => listener());
            return;
        }
        scale = MathF.Min(scale, MathF.Min(pixels.X / LeastDesk.X, pixels.Y / LeastDesk.Y));
        if (pixels == _desk && scale == Scale) return;
        (_desk, Scale) = (pixels, scale);
        log.Notify(Resized, static listener => listener());
    }

    /// <summary>How the player holds the device. A window's shape says it, or a test.</summary>
    public void Hold(Orientation held)
    {
        _held = held;
        TurnIfDue();
    }

    /// <summary>
    /// Makes the screen wider or taller than the device, so that it has the window's shape. The part beyond the device is outside the safe area: only
    /// backgrounds reach it. A window of the other orientation is about to be resized, and changes nothing.
    /// </summary>
    /// <returns>Whether the size has changed.</returns>
    private bool FillWindow()
    {
        var (device, shape) = (DevicePixels, _window.X / _window.Y);
        var margin = _window == default || _window.X > _window.Y != device.X > device.Y ? default
            : Vector2.Clamp(new(device.Y * shape - device.X, device.X / shape - device.Y), Vector2.Zero, device);
        margin = new(MathF.Floor(margin.X), MathF.Floor(margin.Y));
        if (margin.X + margin.Y < SmallestMargin) margin = default;       // the window's size is rounded
        if (margin == _margin) return false;
        _margin = margin;
        return true;
    }

    private void TurnIfDue()
    {
        if (!TurnAllowed || !Profile.Turns || Orientation == _held) return;
        Orientation = _held;
        FillWindow();
        log.Notify(Turned, static listener => listener());
    }
}
