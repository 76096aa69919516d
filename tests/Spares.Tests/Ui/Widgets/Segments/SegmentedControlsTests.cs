using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

/// <summary>Checks components that need only a template.</summary>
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
        strip.Init(setup);
        strip.SelectControl(0, animated: false);
        strip.SelectControl(2, animated: true);
        strip.SetControlsItemCount(0, 7);
        strip.SetControlsItemCount(9, 7);
        _run.Seconds(0.5);
        SegmentedControlsItem[] items =
        [
            .. strip.Node.AllBelow<SegmentedControlsItem>().Where(item => item.Node.Active),
        ];
        Assert.Equal(["7", "12", "-1"], items.Select(item => item.Node.Find("Count")!.Get<Label>()!.Text));
        Assert.Equal([false, false, true], items.Select(item => item.Node.Find("Selected")!.Active));
        Assert.Equal(
            [1, 0],
            strip.Node.Find("Separators")!.AllBelow<Image>().Where(line => line.On).Select(line => line.Color.A)
        );
        Assert.Equal(items[2].Node.WorldPosition.X, strip.Node.Find("Highlight")!.WorldPosition.X, 0.001f);
        _run.Tap(items[1]);
        Assert.Equal([1], clicked);
    }

    [Fact]
    public void A_still_picture_shows_a_node_that_is_hidden_again_afterwards()
    {
        var still = _run.World.Assets.Load<RawImageUtils>("spares/still").Copy();
        var (image, scene) = (still.Node.Find("Still")!.Get<Image>()!, still.Node.Find("Scene")!);
        var shared = image.Picture!;
        still.RenderForSeconds(0.5f, isRealTime: true);
        Assert.Equal(new Vector2(40, 20), image.Picture!.Size);
        Assert.True(Brightness(image.Picture, new(0.5f)) < 20 && image.Node.Active && scene.Active);
        _run.Seconds(0.6);
        Assert.False(image.Node.Active || scene.Active);
        still.RenderOneFrame();
        Assert.True(shared.Alive);
    }

    [Fact]
    public void The_hand_of_a_clock_turns_and_a_faded_visual_disappears()
    {
        var clock = _run.World.Assets.Load<DynamicTimer>("spares/clock").Copy();
        var fading = clock.Node.Find("Fading")!.Get<Image>()!;
        _run.Seconds(1.02);
        Assert.Equal(-90, clock.Node.Find("Hand")!.Turn, 0.1f);
        _run.Seconds(3);
        Assert.Equal(0, MathF.IEEERemainder(clock.Node.Find("Hand")!.Turn, 360), 0.1f);
        Assert.Equal(1, fading.Color.A);
        _run.Seconds(2);
        Assert.Equal(0, fading.Color.A);
        clock.Node.Active = false;
        clock.Node.Active = true;
        Assert.Equal(1, fading.Color.A);
    }

    [Fact]
    public void A_moving_object_slides_down_in_real_time()
    {
        _run.World.Clock.Speed = 0;
        var box = new Box("Card") { Offset = new(10, 20) };
        box.Add<MovingObject>();
        _run.Seconds(0.25);
        Assert.Equal(new(10, 320), box.Offset);
        _run.Seconds(0.5);
        Assert.InRange(box.Offset.Y, 21, 319);
        _run.Seconds(0.75);
        Assert.Equal(new(10, 20), box.Offset);
    }

    [Fact]
    public void A_component_can_read_the_colour_of_a_visual()
    {
        var picture = new Box("Picture").Add<Image>();
        picture.Color = Color.Black;
        Assert.Equal(
            (Color.Black, Color.Clear),
            (picture.Node.Add<ColorProviderGraphic>().GetColor, new Box("Empty").Add<ColorProviderGraphic>().GetColor)
        );
    }

    private static int Brightness(Picture picture, Vector2 at)
    {
        using var bitmap = SkiaSharp.SKBitmap.Decode(picture.ToPng());
        return bitmap.GetPixel((int)(at.X * 39), (int)((1 - at.Y) * 19)).Red;
    }
}
