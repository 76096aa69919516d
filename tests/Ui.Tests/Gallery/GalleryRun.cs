/*
 * Starts a test run with the gallery's catalogue of windows and the gallery already open, so that
 * tests need to name only the device, language or theme they care about.
 */
using System.Runtime.CompilerServices;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

internal static class GalleryRun
{
    /// <summary>
    /// The compiler fills in the calling test's name, so leave that argument out.
    /// </summary>
    public static TestRun Start(
        DeviceProfile? profile = null,
        string language = "en",
        bool dark = false,
        [CallerMemberName] string test = ""
    ) =>
        WindowsRun.Start(
            "templates/gallery/catalogue",
            profile,
            language,
            dark,
            static windows => windows.Open<GalleryWindow>(),
            test
        );
}
