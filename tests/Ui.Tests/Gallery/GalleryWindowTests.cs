/*
 * Runs the gallery screen through GalleryRun and checks it in three ways: by pictures, by the
 * event texts that the window records, and by creating the widget templates. Each test starts its
 * own run and disposes it at the end, so no test depends on what another one tapped. Time moves
 * only through calls such as Seconds and Frames, so these stand between an action and the check of
 * its result.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>Tests every widget on one screen: how it looks, and what it reports.</summary>
public sealed class GalleryWindowTests
{
    /// <summary>
    /// Maps a name from the test data, which is also part of the picture name, to the button that
    /// opens the window. A new case needs an entry here, otherwise the lookup throws.
    /// </summary>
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
        // For example, "phone", "ar" and false give "gallery-phone-ar-light".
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

    [Fact]
    public void Segments_tabs_and_switches_report_touches()
    {
        using var run = GalleryRun.Start();
        // The list is fetched once, before the taps, so the checks below need the window to keep
        // adding to this same list.
        var told = run.Find<GalleryWindow>("Gallery").Events;
        run.Tap(run.World.All<SegmentedControlsV2Item>().Last());
        run.Tap("Switch");
        run.World.First<KivoToggle>()!.Press(); // ignored, because the handle is still sliding
        run.Seconds(0.3);
        run.Tap("Switch");
        run.Tap(run.World.All<TabBarButton>().Last());
        run.Tap(run.World.All<TabBarButton>().Last());
        // The second tap on the last tab is reported again, while the press on the sliding switch
        // leaves no entry between False and True.
        Assert.Equal(
            ["segment 2", "switch False", "switch True", "tab sound", "tab DailyChallenge", "tab DailyChallenge"],
            told
        );

        // The six events from above must stay the only ones, although another segment is tapped.
        run.World.First<SegmentedControlsV2>()!.Unsubscribe();
        run.Tap(run.World.All<SegmentedControlsV2Item>().First());
        Assert.Equal(6, told.Count);
    }

    [Fact]
    public void Every_widget_can_be_created()
    {
        using var run = GalleryRun.Start();
        var folder = Path.Combine(AppContext.BaseDirectory, "assets/templates/widgets");
        // The folder is searched, so a new template is tested without a change here.
        foreach (var file in Directory.EnumerateFiles(folder, "*.xml"))
            run.World.Assets.Load<Node>($"widgets/{Path.GetFileNameWithoutExtension(file)}").Copy().Active = true;
        run.Frames(2); // a mistake in a template or in the first frame is logged as an error, which fails the test
    }
}
