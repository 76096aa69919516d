/*
 * Tests a strip of segments with a sliding highlight and thin lines between the segments. The
 * strip is selected and rebuilt from code, and the results are read from its nodes.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class SegmentedControlsV2Tests
{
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
        // Rotating changes the layout during the slide, so the highlight has to end at the
        // segment's new position.
        run.Rotate();
        run.Seconds(0.5);
        Assert.Equal(
            run.World.All<SegmentedControlsV2Item>().ElementAt(1).Node.WorldPosition.X,
            highlight.WorldPosition.X,
            0.001f
        );
        // The middle segment touches both lines, so both are transparent.
        Assert.All(lines.AllBelow<Image>().Where(line => line.On), line => Assert.Equal(0, line.Color.A));
        strip.SelectControl(0, animated: false);
        // Segment 0 touches only the first line. Ceiling turns any partial opacity of the other
        // into 1.
        Assert.Equal(
            [0, 1],
            lines.AllBelow<Image>().Where(line => line.On).Select(line => MathF.Ceiling(line.Color.A))
        );

        strip.Init(new(["One", "Two"], null));
        // Two segments use no line at all.
        Assert.DoesNotContain(lines.AllBelow<Image>(), line => line.On);
        Assert.Equal(2, run.World.All<SegmentedControlsV2Item>().Count());
    }
}
