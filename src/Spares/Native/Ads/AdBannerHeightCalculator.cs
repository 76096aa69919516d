using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>How much of the screen's height a banner takes, as a fraction.</summary>
public sealed class AdBannerHeightCalculator(IAdsManager adsManager)
{
    private const float FixedAspectRatio = 0.15625f;
    private const float BannerMinHeightInPoints = 50;

    /// <summary>Phones give a banner a share of their width, tablets a fixed size.</summary>
    public static bool IsAdaptiveBanner => !ScreenUtils.IsTablet;

    public float GetViewportBannerHeight() =>
        IsAdaptiveBanner ? GetMaxBannerViewportHeight() : GetBannerHeightInScreenPixels() / World.Current.Screen.Pixels.Y;

    public float GetViewportBannerPlaceHeight() => GetViewportBannerHeight();

    /// <summary>Also tells the ads manager that it may take no more.</summary>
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

/// <summary>Pixels, points (1/160 inch) and millimetres.</summary>
public static class ScreenConversions
{
    private const float DefaultDpi = 72;
    private const float OnePointInInch = 1 / 160f;
    private const float MmInOneInch = 25.4f;

    /// <summary>Some devices do not know theirs.</summary>
    public static float Dpi => World.Current.Screen.Dpi is var dpi and not 0 ? dpi : DefaultDpi;

    public static float PointsToPixels(float points) => Dpi * points * OnePointInInch;
    public static float PixelsToPoints(float pixels) => pixels / (Dpi * OnePointInInch);
    public static float PixelsToMillimeters(float pixels) => pixels * MmInOneInch / Dpi;
    public static float PointsToScreenViewportHeight(float points) => PointsToPixels(points) / World.Current.Screen.Pixels.Y;
    public static float PointsToScreenViewportWidth(float points) => PointsToPixels(points) / World.Current.Screen.Pixels.X;
}
