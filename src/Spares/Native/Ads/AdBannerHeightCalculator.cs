using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>Calculates the height of a banner as a fraction of the screen's height.</summary>
public sealed class AdBannerHeightCalculator(IAdsManager adsManager)
{
    private const float FixedAspectRatio = 0.15625f;
    private const float BannerMinHeightInPoints = 50;

    /// <summary>Whether the height depends on the width of the screen, as on phones. On tablets it is fixed.</summary>
    public static bool IsAdaptiveBanner => !ScreenUtils.IsTablet;

    public float GetViewportBannerHeight() =>
        IsAdaptiveBanner
            ? GetMaxBannerViewportHeight()
            : GetBannerHeightInScreenPixels() / World.Current.Screen.Pixels.Y;

    public float GetViewportBannerPlaceHeight() => GetViewportBannerHeight();

    /// <summary>Returns the maximum height, and also passes it to the ads manager.</summary>
    public float GetMaxBannerViewportHeight()
    {
        var screen = World.Current.Screen.Pixels;
        var least = ScreenConversions.PointsToScreenViewportHeight(BannerMinHeightInPoints);
        var height = MathF.Max(screen.X * FixedAspectRatio / screen.Y, least);
        adsManager.SetBannerNormalizedRect(new(0, 1 - height, 1, height), force: false);
        return height;
    }

    public int GetBannerHeightInScreenPixels() => adsManager.GetBannerHeight();
}

/// <summary>Converts between pixels, points (1/160 inch) and millimetres.</summary>
public static class ScreenConversions
{
    private const float DefaultDpi = 72;
    private const float OnePointInInch = 1 / 160f;
    private const float MmInOneInch = 25.4f;

    /// <summary>Pixels per inch. Some devices report 0, so there is a default.</summary>
    public static float Dpi => World.Current.Screen.Dpi is var dpi and not 0 ? dpi : DefaultDpi;

    public static float PointsToPixels(float points) => Dpi * points * OnePointInInch;

    public static float PixelsToPoints(float pixels) => pixels / (Dpi * OnePointInInch);

    public static float PixelsToMillimeters(float pixels) => pixels * MmInOneInch / Dpi;

    public static float PointsToScreenViewportHeight(float points) =>
        PointsToPixels(points) / World.Current.Screen.Pixels.Y;

    public static float PointsToScreenViewportWidth(float points) =>
        PointsToPixels(points) / World.Current.Screen.Pixels.X;
}
