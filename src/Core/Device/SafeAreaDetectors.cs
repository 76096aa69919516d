using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Returns the part of the screen that is not covered by a notch or by bars of the system.</summary>
public interface ISafeAreaDetector
{
    /// <summary>Whether to read the safe area again only when the caller forces it.</summary>
    bool PauseSafeAreaUpdate { get; set; }

    /// <summary>Returns the safe area in pixels, from the lower left corner of the screen.</summary>
    Rect SafeArea(bool force);
}

/// <summary>
/// Caches the safe area for some frames, because reading it is slow. Reads it earlier if the screen has another size.
/// </summary>
public abstract class CachedSafeArea(int frameUpdateInterval) : ISafeAreaDetector
{
    private Rect _safeAreaCached;
    private int? _lastUpdatedFrame;
    private Vector2 _lastUpdatedSize;

    public bool PauseSafeAreaUpdate { get; set; }

    public Rect SafeArea(bool force)
    {
        var (frame, size) = (World.Current.Clock.Frame, World.Current.Screen.Pixels);
        var isOld = frame - _lastUpdatedFrame > frameUpdateInterval || size != _lastUpdatedSize;
        if (force || _lastUpdatedFrame is null || (isOld && !PauseSafeAreaUpdate))
        {
            _safeAreaCached = ReadSafeArea(World.Current.Screen);
            _lastUpdatedFrame = frame;
            _lastUpdatedSize = size;
        }
        return _safeAreaCached;
    }

    protected abstract Rect ReadSafeArea(Screen screen);
}

/// <summary>Excludes the status bar, and at the bottom a strip of fixed height for system gestures.</summary>
public sealed class SafeAreaDetectorAndroid(int safePointsBottom, int frameUpdateInterval)
    : CachedSafeArea(frameUpdateInterval)
{
    protected override Rect ReadSafeArea(Screen screen) =>
        Rect.Between(
            0,
            NativeDevice.PointsToPixels(safePointsBottom),
            screen.Pixels.X,
            screen.Pixels.Y - NativeDevice.StatusBarHeight
        );
}

/// <summary>
/// Uses the system's safe area. On short old phones it excludes the status bar too, because their system does not.
/// </summary>
public sealed class SafeAreaDetectorIos(int iphone5TopSafeSpace, int frameUpdateInterval)
    : CachedSafeArea(frameUpdateInterval)
{
    private const int MaxShortScreenHeight = 1136;

    public SafeAreaDetectorIos(int frameUpdateInterval)
        : this(32, frameUpdateInterval) { }

    protected override Rect ReadSafeArea(Screen screen)
    {
        var (size, area) = (screen.Pixels, screen.SafeArea);
        var isUncounted = size.Y <= MaxShortScreenHeight && MathF.Abs(area.Height - size.Y) < 0.1f;
        return isUncounted ? new(0, 0, size.X, size.Y - iphone5TopSafeSpace) : area;
    }
}

/// <summary>Returns the engine's safe area without a cache.</summary>
public sealed class SafeAreaDetectorEngine : ISafeAreaDetector
{
    public bool PauseSafeAreaUpdate { get; set; }

    public Rect SafeArea(bool force) => World.Current.Screen.SafeArea;
}
