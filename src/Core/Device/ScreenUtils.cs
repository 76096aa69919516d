using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Type and size of the screen. Sizes are in pixels.</summary>
public static class ScreenUtils
{
    private const int GestureStripPoints = 16;
    private const int SafeAreaUpdateFrames = 60;

    [Flags]
    public enum TypeOfMobileDevice
    {
        Phone = 1,
        Phone5 = 2,
        PhoneX = 4,
        Tablet = 8,
        All = 15,
    }

    /// <summary>Screen size for which the phone's layouts are designed, in layout units.</summary>
    public static readonly Vector2 PhoneReferenceResolution = new(375, 667);

    /// <summary>Screen size for which the tablet's layouts are designed, in layout units.</summary>
    public static readonly Vector2 TabletReferenceResolution = new(834, 1194);

    private sealed class SharedState
    {
        public (float Aspect, TypeOfMobileDevice Type)? MeasuredDevice;
        public ISafeAreaDetector SafeAreaDetector = new SafeAreaDetectorAndroid(
            GestureStripPoints,
            SafeAreaUpdateFrames
        );
        public IDeviceTypeDetector DeviceTypeDetector = new DeviceTypeDetectorCommon();
    }

    private static SharedState Current => World.Current.Shared<SharedState>();
    private static Vector2 Pixels => World.Current.Screen.Pixels;

    public static float MinDimension => MathF.Min(Pixels.X, Pixels.Y);

    /// <summary>Ratio of the longer to the shorter side.</summary>
    public static float ScreenAspect => MeasuredDevice.Aspect;
    public static float InverseScreenAspect => 1 / ScreenAspect;

    public static TypeOfMobileDevice DeviceType => MeasuredDevice.Type;
    public static bool IsTablet => DeviceType == TypeOfMobileDevice.Tablet;

    /// <summary>
    /// Whether layouts are wide. This changes when the device is rotated, while aspect and type keep their first value.
    /// </summary>
    public static bool IsLandscape => World.Current.Screen.Orientation == Orientation.Landscape;

    public static IDeviceTypeDetector DeviceTypeDetector
    {
        get => Current.DeviceTypeDetector;
        set => Current.DeviceTypeDetector = value;
    }

    public static ISafeAreaDetector SafeAreaDetector
    {
        get => Current.SafeAreaDetector;
        set => Current.SafeAreaDetector = value;
    }

    public static Rect SafeArea => SafeAreaDetector.SafeArea(force: false);
    public static Rect SafeAreaForce => SafeAreaDetector.SafeArea(force: true);

    public static void SetAndroidBottomSafeArea(int points) =>
        SafeAreaDetector = new SafeAreaDetectorAndroid(points, SafeAreaUpdateFrames);

    /// <summary>Returns the safe area in the units of a box that covers the screen.</summary>
    public static Rect ScaledSafeArea(Box box) => ScaledSafeArea(box.Rect);

    /// <summary>
    /// Returns the safe area in the units of a rectangle that covers the screen. The position of the rectangle is
    /// ignored.
    /// </summary>
    public static Rect ScaledSafeArea(Rect rect)
    {
        var (area, scale) = (SafeArea, rect.Size / Pixels);
        return new(area.X * scale.X, area.Y * scale.Y, area.Width * scale.X, area.Height * scale.Y);
    }

    public static Rect SmallestSafeArea(Rect rect) => ScaledSafeArea(rect);

    /// <summary>
    /// Returns the number of pixels in a unit of a canvas that is extended on one side to fill the screen. Correct only
    /// in portrait orientation.
    /// </summary>
    public static float GetScaleForExpandMode(Canvas scaler)
    {
        var units = scaler.ReferenceSize;
        var isLongerThanScreen = MathF.Max(units.Y / units.X, units.X / units.Y) > ScreenAspect;
        return isLongerThanScreen ? Pixels.Y / units.Y : Pixels.X / units.X;
    }

    private static (float Aspect, TypeOfMobileDevice Type) MeasuredDevice => Current.MeasuredDevice ??= MeasureDevice();

    private static (float, TypeOfMobileDevice) MeasureDevice()
    {
        var aspect = Pixels.Y / Pixels.X;
        if (aspect < 1)
            aspect = 1 / aspect;
        return (aspect, DeviceTypeDetector.GetDeviceType(aspect));
    }
}
