using System.Numerics;

namespace KivoChess.Engine;

public enum Orientation { Portrait, Landscape }

/// <summary>
/// The screen as the game sees it: all of the device profile, nothing of the monitor.
/// Positions are in its pixels, from the lower left corner.
/// </summary>
public sealed class Screen(DeviceProfile profile, Log log)
{
    private Orientation _held;

    public DeviceProfile Profile { get; } = profile;

    public Orientation Orientation { get; private set; }
    public Vector2 Pixels => Orientation == Orientation.Portrait ? Profile.Pixels : new(Profile.Pixels.Y, Profile.Pixels.X);
    public float Dpi => Profile.Dpi;
    public float Scale => Profile.Scale;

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
