/*
 * Tests ScreenUtils on simulated screens: the type of device, the safe area and the scale of a
 * canvas. Restart sets up a device with a given profile, Frame lets time pass and CoreEngineUtils
 * stands in for native code. The order of steps matters in the tests of the safe area, because its
 * value is cached between frames.
 */
using KivoChess.Engine;
using static KivoChess.Core.ScreenUtils;

namespace KivoChess.Core.Tests.Device;

public sealed class ScreenUtilsTests : WorldTest
{
    /// <summary>
    /// 1200 by 1920 pixels have a diagonal of about 2264, which at 226 dpi is 10 inches. The last
    /// case has the pixels of a PhoneX, but without a dpi value no size can be worked out and the
    /// result is Tablet.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 400, TypeOfMobileDevice.Phone5)] // 16:9 exactly
    [InlineData(750, 1334, 326, TypeOfMobileDevice.Phone)] // a little longer than 16:9
    [InlineData(1080, 2400, 400, TypeOfMobileDevice.PhoneX)]
    [InlineData(1536, 2048, 264, TypeOfMobileDevice.Tablet)] // because of its aspect ratio
    [InlineData(1200, 1920, 226, TypeOfMobileDevice.Tablet)] // because of its ten inches
    [InlineData(1080, 2400, 0, TypeOfMobileDevice.Tablet)]
    public void The_device_type_depends_on_aspect_ratio_and_size(
        int width,
        int height,
        int dpi,
        TypeOfMobileDevice expected
    )
    {
        Restart(new() { Profile = new("any", new(width, height), dpi, 2, CanRotate: true) });
        Assert.Equal(expected, DeviceType);
        Assert.Equal(expected == TypeOfMobileDevice.Tablet, new DeviceTypeProvider().IsTablet());
        Assert.Equal(1, ScreenAspect * InverseScreenAspect, 5);

        Assert.False(IsLandscape);
        World.Screen.Rotate(Orientation.Landscape);
        Assert.True(IsLandscape);
        // Turning the screen changes neither value: the aspect remains the longer side divided by
        // the shorter.
        Assert.Equal((expected, (float)height / width), (DeviceType, ScreenAspect));
    }

    [Fact]
    public void The_safe_area_excludes_the_status_bar_and_a_strip_for_gestures()
    {
        Restart(new() { Profile = DeviceProfile.PhoneShort.WithInsets("0 20 0 0") });
        // Rectangles start at the lower edge. The strip for gestures takes 32 pixels there, and
        // the inset of 20 points takes 40 at the top, because this profile has two pixels a point.
        Assert.Equal(new Rect(0, 32, 750, 1334 - 32 - 40), ScreenUtils.SafeArea);
        // Only the size of the given rectangle counts, not its position: 375 units for 750 pixels
        // halve each number.
        Assert.Equal(new Rect(0, 16, 375, 667 - 16 - 20), ScreenUtils.ScaledSafeArea(new Rect(-100, 50, 375, 667)));
        ScreenUtils.SetAndroidBottomSafeArea(0);
        Assert.Equal(new Rect(0, 0, 750, 1334 - 40), ScreenUtils.SafeArea);
    }

    [Fact]
    public void The_native_safe_area_takes_precedence_and_is_cached_for_some_frames()
    {
        var utils = new CoreEngineUtils();
        World.Native.Register("com.kivolane.core.CoreEngineUtils", utils);
        Frame();
        Assert.Equal(100, ScreenUtils.SafeArea.Bottom);
        utils.Pixels = 200;
        // The plugin already returns 200, but after 60 frames the cached 100 is still in use.
        for (var i = 0; i < 60; i++)
            Frame();
        Assert.Equal(100, ScreenUtils.SafeArea.Bottom);
        // The pause begins just before the cached value would run out, so the next frame keeps it.
        // SafeAreaForce asks the plugin regardless.
        ScreenUtils.SafeAreaDetector.PauseSafeAreaUpdate = true;
        Frame();
        Assert.Equal(100, ScreenUtils.SafeArea.Bottom);
        Assert.Equal(200, ScreenUtils.SafeAreaForce.Bottom);
        utils.Pixels = 300;
        ScreenUtils.SafeAreaDetector.PauseSafeAreaUpdate = false;
        for (var i = 0; i < 61; i++)
            Frame();
        Assert.Equal(300, ScreenUtils.SafeArea.Bottom);
    }

    [Fact]
    public void The_safe_area_is_updated_immediately_after_a_rotation()
    {
        Restart(new() { Profile = DeviceProfile.Tablet });
        Assert.Equal(1668, ScreenUtils.SafeArea.Width);
        World.Screen.Rotate(Orientation.Landscape);
        // No frame has passed since the rotation, so the new width can't come from the cache
        // simply running out.
        Assert.Equal(2388, ScreenUtils.SafeArea.Width);
    }

    /// <summary>
    /// The scale is the smaller of the two ratios of screen to reference size. The numbers fit a
    /// screen of 1080 by 2340: for 375 by 667 they are 2.88 and 3.51, so the width decides and the
    /// canvas grows in height.
    /// </summary>
    [Theory]
    [InlineData(375, 812.5, 2.88)]
    [InlineData(375, 667, 2.88)] // the canvas is extended in height
    [InlineData(375, 1000, 2.34)] // the canvas is extended in width
    public void The_scale_of_a_canvas_that_expands_to_the_screen_is_known(float width, float height, double scale)
    {
        var canvas = new Box("canvas").Add<Canvas>();
        canvas.ReferenceSize = new(width, height);
        Assert.Equal(scale, ScreenUtils.GetScaleForExpandMode(canvas), 2);
        // The same scale must follow from the size that the canvas really got.
        Assert.Equal(World.Screen.Pixels.Y / canvas.Box.Size.Y, ScreenUtils.GetScaleForExpandMode(canvas), 2);
    }

    private sealed class CoreEngineUtils : NativePlugin
    {
        public int Pixels = 100;

        public static int GetStatusBarHeight() => 0;

        /// <summary>
        /// Ignores its argument, so that a test can set the native result directly and see when it
        /// is read again.
        /// </summary>
        public int PointsToPixels(int points) => Pixels;
    }
}
