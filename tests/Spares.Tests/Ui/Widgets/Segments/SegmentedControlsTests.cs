/*
 * Sets up a strip of three segments with counters, selects some of them from code, and checks the
 * counters, the highlight, the separators and the reported clicks.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class SegmentedControlsTests : IDisposable
{
    private readonly TestRun _run = WindowsRun.Start("templates/spares/catalogue");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Segments_show_counters_and_the_selected_one_has_no_separators()
    {
        List<int> clicked = [];
        var strip = _run
            .World.Assets.Load<SegmentedControls>("spares/segments-with-counters")
            .Copy(_run.Find<Node>("Windows"));
        SegmentedControlsSetup setup = new()
        {
            OnClick = clicked.Add,
            Segments = { ("Week", 0), ("Month", 12), ("Year", -1) },
        };
        strip.Init(setup);
        // A second setup must not add segments: three active items are expected below.
        strip.Init(setup);
        strip.SelectControl(0, animated: false);
        strip.SelectControl(2, animated: true);
        strip.SetControlsItemCount(0, 7);
        // There is no segment 9, and the call must simply have no effect.
        strip.SetControlsItemCount(9, 7);
        _run.Seconds(0.5);
        SegmentedControlsItem[] items =
        [
            .. strip.Node.AllBelow<SegmentedControlsItem>().Where(item => item.Node.Active),
        ];
        Assert.Equal(["7", "12", "-1"], items.Select(item => item.Node.Find("Count")!.Get<Label>()!.Text));
        Assert.Equal([false, false, true], items.Select(item => item.Node.Find("Selected")!.Active));
        // Of the two lines between three segments, the one beside the selected last segment is
        // transparent.
        Assert.Equal(
            [1, 0],
            strip.Node.Find("Separators")!.AllBelow<Image>().Where(line => line.On).Select(line => line.Color.A)
        );
        Assert.Equal(items[2].Node.WorldPosition.X, strip.Node.Find("Highlight")!.WorldPosition.X, 0.001f);
        _run.Tap(items[1]);
        // Only the tap is reported. Selecting segments from code does not call OnClick.
        Assert.Equal([1], clicked);
    }
}
