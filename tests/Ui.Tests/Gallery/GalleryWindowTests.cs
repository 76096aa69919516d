using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>Compares pictures of every widget with approved ones.</summary>
public sealed class GalleryWindowTests
{
    private static readonly Dictionary<string, string> _openedBy = new()
    {
        ["popup"] = "Column/Buttons/Popup",
        ["toast"] = "Column/Header/Toast",
        ["loading"] = "Column/Buttons/Loading",
        ["pages"] = "Column/Banner/Button",
    };

    [Theory]
    [InlineData("phone", "en", false)]
    [InlineData("phone", "en", true)]
    [InlineData("phone", "ar", false)]
    [InlineData("phone-short", "de", false)]
    [InlineData("tablet", "en", false)]
    [InlineData("tablet", "ar", true)]
    public void All_widgets_look_right(string device, string language, bool dark)
    {
        using var run = GalleryRun.Start(DeviceProfile.Named(device), language, dark);
        run.Seconds(0.5);
        var name = $"gallery-{device}-{language}-{(dark ? "dark" : "light")}";
        run.ComparePicture(name);
        if (device != "tablet")
            return;
        run.Rotate();
        run.Seconds(0.5);
        run.ComparePicture($"{name}-turned");
    }

    [Theory]
    [InlineData("popup", "en", false)]
    [InlineData("popup", "ar", true)]
    [InlineData("toast", "en", false)]
    [InlineData("toast", "ar", false)]
    [InlineData("loading", "en", false)]
    [InlineData("pages", "en", false)]
    public void Windows_above_a_screen_look_right(string what, string language, bool dark)
    {
        using var run = GalleryRun.Start(DeviceProfile.PhoneShort, language, dark);
        run.Tap(_openedBy[what]);
        run.Seconds(0.7);
        run.ComparePicture($"{what}-{language}-{(dark ? "dark" : "light")}");
    }
}
