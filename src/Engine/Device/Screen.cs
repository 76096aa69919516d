using System.Numerics;

namespace KivoChess.Engine;

public enum Orientation
{
    Portrait,
    Landscape,
}

/// <summary>
/// The screen as the game sees it. Positions are in its pixels, from the lower left corner. A phone's screen always has
/// the size of its profile. A tablet's screen has the shape of the window: it is rotated, and made wider or taller than
/// the profile, until it fills the window.
/// </summary>
public sealed class Screen(DeviceProfile profile, Log log)
{
    /// <summary>
    /// Smallest size of a <see cref="DeviceProfile.Desk"/> in units. In a smaller window everything gets smaller.
    /// </summary>
    public static readonly Vector2 MinDeskSize = new(960, 640);

    /// <summary>
    /// Smallest size of a tablet's window on a monitor with a scale of 1. It fits into half the screen of a laptop, and
    /// the letters can still be read. The limit is the same for every shape. Otherwise the desktop could not change a
    /// tall window into a low one in a single step.
    /// </summary>
    public static readonly Vector2 MinTabletSize = new(480, 600);

    /// <summary>
    /// Maximum ratio of width to height for portrait orientation. It is a little above 1, because the board is larger
    /// in that orientation.
    /// </summary>
    private const float MaxPortraitRatio = 1.02f;

    /// <summary>Smaller margins in pixels of the window are ignored, because the size of a window is rounded.</summary>
    private const float MinMargin = 2;

    private Orientation _requestedOrientation;
    private Vector2 _windowSize;
    private Vector2 _margin;
    private Vector2 _desk = profile.Pixels;

    public DeviceProfile Profile { get; } = profile;

    /// <summary>
    /// Whether layouts are upright or wide. Only this property decides it: other code must not compare width and
    /// height, because an almost square window would then get parts of both layouts.
    /// </summary>
    public Orientation Orientation { get; private set; } = OrientationOf(profile.Pixels);

    /// <summary>Size of the whole screen.</summary>
    public Vector2 Pixels => PixelsWithoutMargin + _margin;

    /// <summary>
    /// Size of the device itself, in its current orientation. Layouts are made for this size, and a larger screen shows
    /// more background.
    /// </summary>
    public Vector2 PixelsWithoutMargin =>
        Profile.CanResize ? _desk
        : Orientation == Orientation.Portrait ? Profile.Pixels
        : new(Profile.Pixels.Y, Profile.Pixels.X);
    public float Dpi => Profile.Dpi / Profile.Scale * Scale;
    public float Scale { get; private set; } = profile.Scale;

    /// <summary>
    /// Part of the screen for everything but backgrounds: without notches, system bars and the area beyond the device.
    /// </summary>
    public Rect SafeArea
    {
        get
        {
            var upright = Profile.Insets;
            var insets =
                Orientation == Orientation.Portrait
                    ? upright
                    : new(upright.Top, upright.Right, upright.Bottom, upright.Left);
            var (x, y) = (_margin.X / 2, _margin.Y / 2);
            return new Rect(0, 0, Pixels.X, Pixels.Y).Without(
                new(insets.Left + x, insets.Top + y, insets.Right + x, insets.Bottom + y)
            );
        }
    }

    /// <summary>
    /// Whether the screen may be rotated. The game forbids this during some animations. The screen is then rotated
    /// afterwards.
    /// </summary>
    public bool RotationAllowed
    {
        get;
        set
        {
            field = value;
            UpdateShape();
        }
    } = true;

    /// <summary>Raised after the size, the scale or the orientation has changed.</summary>
    public event Action? Resized;

    /// <summary>Fits the screen to a window. A phone's screen stays as it is.</summary>
    /// <param name="pixels">Size of the window in monitor pixels.</param>
    /// <param name="scale">Monitor pixels per unit that the player has chosen for the monitor.</param>
    public void Resize(Vector2 pixels, float scale)
    {
        pixels = Vector2.Max(pixels, Vector2.One);
        if (!Profile.CanResize)
        {
            _windowSize = pixels;
            _requestedOrientation = OrientationOf(pixels);
            UpdateShape();
            return;
        }
        scale = MathF.Min(scale, MathF.Min(pixels.X / MinDeskSize.X, pixels.Y / MinDeskSize.Y));
        if (pixels == _desk && scale == Scale)
            return;
        _desk = pixels;
        Scale = scale;
        Orientation = OrientationOf(pixels);
        log.Notify(Resized, static listener => listener());
    }

    /// <summary>
    /// Rotates a tablet as soon as <see cref="RotationAllowed"/> permits it. The window is rotated too.
    /// </summary>
    public void Rotate(Orientation orientation)
    {
        if (OrientationOf(_windowSize) != orientation)
            _windowSize = new(_windowSize.Y, _windowSize.X);
        _requestedOrientation = orientation;
        UpdateShape();
    }

    /// <summary>Returns the orientation of a tablet in a window or on a monitor of this size.</summary>
    public static Orientation OrientationOf(Vector2 size) =>
        size.X > size.Y * MaxPortraitRatio ? Orientation.Landscape : Orientation.Portrait;

    private void UpdateShape()
    {
        if (!Profile.CanRotate)
            return;
        var before = (Orientation, _margin);
        if (RotationAllowed)
            Orientation = _requestedOrientation;
        _margin = ComputeMargin();
        if (before != (Orientation, _margin))
            log.Notify(Resized, static listener => listener());
    }

    /// <summary>
    /// Returns by how much the screen has to be wider or taller than the device to have the window's shape. While the
    /// screen may not be rotated, the window may have the other orientation: the device is smaller then, and the
    /// background still fills the window.
    /// </summary>
    private Vector2 ComputeMargin()
    {
        if (_windowSize == default)
            return default;
        var (device, shape) = (PixelsWithoutMargin, _windowSize.X / _windowSize.Y);
        var margin = Vector2.Clamp(
            new(device.Y * shape - device.X, device.X / shape - device.Y),
            Vector2.Zero,
            2 * device
        );
        margin = new(MathF.Floor(margin.X), MathF.Floor(margin.Y));
        var smallest = MinMargin * MathF.Max(device.X / _windowSize.X, device.Y / _windowSize.Y);
        return margin.X + margin.Y < smallest ? default : margin;
    }
}
