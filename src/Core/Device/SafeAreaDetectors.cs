using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Tells which part of the screen no bar and no notch of the system covers.</summary>
public interface ISafeAreaDetector
{
    /// <summary>While set, only a forced read looks at the screen again.</summary>
    bool PauseSafeAreaUpdate { get; set; }

    /// <summary>In pixels of the screen, from its lower left corner.</summary>
    Rect SafeArea(bool force);
}

/// <summary>Asking the system costs something, so the answer is kept for some frames, unless the screen was turned.</summary>
public abstract class CachedSafeArea(int frameUpdateInterval) : ISafeAreaDetector
{
    private Rect _safeAreaCached;
    private int? _lastUpdatedFrame;
    private float _lastUpdatedWidth;

    public bool PauseSafeAreaUpdate { get; set; }

    public Rect SafeArea(bool force)
    {
        var (frame, width) = (World.Current.Clock.Frame, World.Current.Screen.Pixels.X);
        var isOld = frame - _lastUpdatedFrame > frameUpdateInterval || width != _lastUpdatedWidth;
        if (force || _lastUpdatedFrame is null || (isOld && !PauseSafeAreaUpdate))
        {
            _safeAreaCached = ReadSafeArea(World.Current.Screen);
            (_lastUpdatedFrame, _lastUpdatedWidth) = (frame, width);
        }
        return _safeAreaCached;
    }

    protected abstract Rect ReadSafeArea(Screen screen);
}

/// <summary>Leaves out the status bar, and at the bottom a strip of fixed height for the system's gestures.</summary>
public sealed class SafeAreaDetectorAndroid(int safePointsBottom, int frameUpdateInterval) : CachedSafeArea(frameUpdateInterval)
{
    protected override Rect ReadSafeArea(Screen screen) =>
        Rect.Between(0, NativeDevice.PointsToPixels(safePointsBottom), screen.Pixels.X, screen.Pixels.Y - NativeDevice.StatusBarHeight);
}

/// <summary>What the system says, except on short old phones that do not count their status bar.</summary>
public sealed class SafeAreaDetectorIos(int iphone5TopSafeSpace, int frameUpdateInterval) : CachedSafeArea(frameUpdateInterval)
{
    private const int MaxShortScreenHeight = 1136;

    public SafeAreaDetectorIos(int frameUpdateInterval) : this(32, frameUpdateInterval) { }

    protected override Rect ReadSafeArea(Screen screen)
    {
        var (size, area) = (screen.Pixels, screen.SafeArea);
        var isUncounted = size.Y <= MaxShortScreenHeight && MathF.Abs(area.Height - size.Y) < 0.1f;
        return isUncounted ? new(0, 0, size.X, size.Y - iphone5TopSafeSpace) : area;
    }
}

/// <summary>The engine's own answer, always fresh.</summary>
public sealed class SafeAreaDetectorEngine : ISafeAreaDetector
{
    public bool PauseSafeAreaUpdate { get; set; }
    public Rect SafeArea(bool force) => World.Current.Screen.SafeArea;
}
