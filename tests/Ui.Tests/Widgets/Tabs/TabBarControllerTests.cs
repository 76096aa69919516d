using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests buttons, switches, segments and tabs with simulated touches.</summary>
public sealed class TabBarControllerTests
{
    [Fact]
    public void A_pressed_button_shrinks_and_grows_back_more_slowly()
    {
        using var run = GalleryRun.Start();
        run.Seconds(0.5);
        var face = run.Find<Node>("Buttons/Loading/Face");
        var edge = run.Find<Box>("Buttons/Loading");
        run.Press(new Vector3(Vector2.Transform(new Vector2(edge.Rect.Left + 1, 0), edge.ToWorld), 0));
        run.Seconds(0.05);
        Assert.InRange(face.Scale.X, 0.981f, 0.999f);
        run.Seconds(0.05);
        for (var i = 0; i < 30; i++) // stays pressed, although the finger is outside of the shrunken button
        {
            run.Frames(1);
            Assert.Equal((0.98f, 0.92f), (face.Scale.X, face.Get<Group>()!.Opacity));
        }
        run.World.Input.Leave();
        run.Seconds(0.1);
        Assert.InRange(face.Scale.X, 0.981f, 0.9999f);
        run.Seconds(0.1);
        Assert.Equal((1, 1), (face.Scale.X, face.Get<Group>()!.Opacity));
    }

    [Fact]
    public void Segments_tabs_and_switches_report_touches()
    {
        using var run = GalleryRun.Start();
        var told = run.Find<GalleryWindow>("Gallery").Events;
        run.Tap(run.World.All<SegmentedControlsV2Item>().Last());
        run.Tap("Switch");
        run.World.First<KivoToggle>()!.Press(); // ignored, because the handle is still sliding
        run.Seconds(0.3);
        run.Tap("Switch");
        run.Tap(run.World.All<TabBarButton>().Last());
        run.Tap(run.World.All<TabBarButton>().Last());
        Assert.Equal(
            ["segment 2", "switch False", "switch True", "tab sound", "tab DailyChallenge", "tab DailyChallenge"],
            told
        );

        run.World.First<SegmentedControlsV2>()!.Unsubscribe();
        run.Tap(run.World.All<SegmentedControlsV2Item>().First());
        Assert.Equal(6, told.Count);
    }

    [Fact]
    public void The_highlight_slides_to_the_selected_segment_and_the_separators_beside_it_disappear()
    {
        using var run = GalleryRun.Start(DeviceProfile.Tablet);
        run.Seconds(0.5);
        var strip = run.World.First<SegmentedControlsV2>()!;
        var (highlight, lines) = (run.Find<Box>("Strip/Selection"), run.Find<Node>("Separators"));
        strip.SelectControl(2, animated: true);
        run.Seconds(0.1);
        strip.SelectControl(1, animated: true); // during the first animation
        run.Rotate();
        run.Seconds(0.5);
        Assert.Equal(
            run.World.All<SegmentedControlsV2Item>().ElementAt(1).Node.WorldPosition.X,
            highlight.WorldPosition.X,
            0.001f
        );
        Assert.All(lines.AllBelow<Image>().Where(line => line.On), line => Assert.Equal(0, line.Color.A));
        strip.SelectControl(0, animated: false);
        Assert.Equal(
            [0, 1],
            lines.AllBelow<Image>().Where(line => line.On).Select(line => MathF.Ceiling(line.Color.A))
        );

        strip.Init(new(["One", "Two"], null));
        Assert.DoesNotContain(lines.AllBelow<Image>(), line => line.On);
        Assert.Equal(2, run.World.All<SegmentedControlsV2Item>().Count());
    }

    [Fact]
    public void Tabs_that_are_created_later_can_be_tapped_too()
    {
        using var run = GalleryRun.Start();
        run.Seconds(0.5);
        var bar = run.World.First<TabBarController>()!;
        bar.SetButtons([TabBarButtonType.DailyChallenge], TabBarButtonType.DailyChallenge);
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
            bar.SetSize(Axis.Horizontal, row = 400);
            run.Frames(1);
            Assert.All(tabs, tab => Assert.Equal(70 + tab.Text!.PreferredWidth, tab.Box.Size.X, 0.01f));
            var gap = tabs[1].Box.Insets.Left - tabs[0].Box.Insets.Left - tabs[0].Box.Size.X;
            Assert.Equal(1.06f * gap, tabs[0].Box.Insets.Left, 0.01f);
            Assert.Equal(row, tabs[1].Box.Insets.Left + tabs[1].Box.Size.X + 1.06f * gap, 0.01f);
        }
        Assert.Single(tabs.Select(tab => tab.Text!.Size).Distinct());
    }
}
