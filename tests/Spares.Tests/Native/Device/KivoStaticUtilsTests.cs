/*
 * Checks values that are read through static calls on a phone, and the largest height of an
 * advertising banner, in a world where the app has only just begun.
 */
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Spares.Tests;

public sealed class KivoStaticUtilsTests
{
    [Fact]
    public void Device_data_is_available_before_any_service_exists()
    {
        using var run = TestRun.Start(
            static world => new ChessApp { Link = "kivo://open" }.Begin(world),
            DeviceProfile.Phone,
            options: new() { Dark = true }
        );
        Assert.True(KivoStaticUtils.IsDarkMode());
        Assert.Equal((2.88f, "kivo://open"), (KivoStaticUtils.GetDeviceScale(), KivoStaticUtils.GetDeeplink()));

        var ads = new AdsManager();
        ads.Initialize();
        // The height is a fraction of the viewport, about 0.072, so the tolerance has to be tiny.
        Assert.Equal(168.75f / 2340, new AdBannerHeightCalculator(ads).GetMaxBannerViewportHeight(), 1e-6f);
    }
}
