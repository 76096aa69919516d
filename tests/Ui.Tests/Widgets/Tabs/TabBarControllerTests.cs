/*
 * Tests the tab bar of the gallery: taps on tabs that were added later, and the widths, positions
 * and font size of tabs on phone and tablet. The layout is compared one frame after a change of
 * language or size, because it is not up to date before.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class TabBarControllerTests
{
    [Fact]
    public void Tabs_that_are_created_later_can_be_tapped_too()
    {
        using var run = GalleryRun.Start();
        run.Seconds(0.5);
        var bar = run.World.First<TabBarController>()!;
        bar.SetButtons([TabBarButtonType.DailyChallenge], TabBarButtonType.DailyChallenge);
        // The Main tab is new in this second call and must react to a tap as well.
        bar.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.DailyChallenge);
        run.Tap(run.World.All<TabBarButton>().First());
        Assert.Equal(["tab sound", "tab Main"], run.Find<GalleryWindow>("Gallery").Events);
    }

    [Theory]
    [InlineData("phone", "en")]
    [InlineData("phone", "ru")]
    [InlineData("tablet", "de")]
    public void Tabs_share_the_bar_and_one_font_size_also_after_a_change_of_language(string device, string language)
    {
        using var run = GalleryRun.Start(DeviceProfile.Named(device));
        run.Seconds(0.5);
        LocalizationControllerBase.Instance!.SetLanguage(language);
        run.Frames(1);
        TabBarButton[] tabs = [.. run.World.All<TabBarButton>()];
        var row = run.Find<Box>("TabBar/Content/Tabs").Size.X;
        if (device == "phone")
            Assert.All(tabs, tab => Assert.Equal(row / 2, tab.Box.Size.X, 0.01f));
        else
        {
            var bar = run.Find<Box>("TabBar");
            // The tabs are centred on the bar.
            Assert.Equal((float[])[-110, 110], tabs.Select(tab => (tab.Box.Insets.Left - tab.Box.Insets.Right) / 2));
            // On a narrow bar, each tab gets only the width that its caption needs.
            bar.Anchors = Anchors.Center;
            // The new width also goes into row, which the last check of this branch needs.
            bar.SetSize(Axis.Horizontal, row = 400);
            run.Frames(1);
            // The caption's width plus 70 units.
            Assert.All(tabs, tab => Assert.Equal(70 + tab.Text!.PreferredWidth, tab.Box.Size.X, 0.01f));
            var gap = tabs[1].Box.Insets.Left - tabs[0].Box.Insets.Left - tabs[0].Box.Size.X;
            // Each outer margin is 1.06 times the gap. Tabs of 120 and 124 on 400 units would
            // leave 156, which makes a gap of 50 and margins of 53.
            Assert.Equal(1.06f * gap, tabs[0].Box.Insets.Left, 0.01f);
            Assert.Equal(row, tabs[1].Box.Insets.Left + tabs[1].Box.Size.X + 1.06f * gap, 0.01f);
        }
        // A longer caption must not shrink on its own.
        Assert.Single(tabs.Select(tab => tab.Text!.Size).Distinct());
    }
}
