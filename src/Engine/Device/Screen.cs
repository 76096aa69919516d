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

    private Orientation _held;
    private Vector2 _desk = profile.Pixels;

    public DeviceProfile Profile { get; } = profile;

    public Orientation Orientation { get; private set; }
    public Vector2 Pixels => Profile.Resizes ? _desk : Orientation == Orientation.Portrait ? Profile.Pixels : new(Profile.Pixels.Y, Profile.Pixels.X);
    public float Dpi => Profile.Dpi / Profile.Scale * Scale;
    public float Scale { get; private set; } = profile.Scale;

    public Rect SafeArea
    {
        get
        {
            var upright = Profile.Insets;
            var insets = Orientation == Orientation.Portrait ? upright : new(upright.Top, upright.Right, upright.Bottom, upright.Left);
            return new Rect(0, 0, Pixels.X, Pixels.Y).Without(insets);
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
        if (!Profile.Resizes) return;
        pixels = Vector2.Max(pixels, Vector2.One);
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

    private void TurnIfDue()
    {
        if (!TurnAllowed || !Profile.Turns || Orientation == _held) return;
        Orientation = _held;
        log.Notify(Turned, static listener => listener());
    }
}
