/*
 * Checks the tweens that are created directly on nodes, boxes, images, groups and scroll areas.
 * Each test starts several of them and advances the world by frames of 0.1 seconds, the first of
 * which only shows the start. What matters is the direction of turns, the exact end values and
 * what happens when two tweens write to the same property.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Motion;

public sealed class TweensTests : WorldTest
{
    private readonly Node _node;

    public TweensTests() => _node = new("node") { Position = new(2, 3, 4) };

    /// <summary>Rotating by an angle, in contrast, turns by the whole angle.</summary>
    [Theory]
    [InlineData(-270, 0, 45, 0)]
    [InlineData(350, 10, 0, 10)]
    [InlineData(0, 90, 45, 90)]
    public void Rotating_to_an_angle_takes_the_shorter_direction(float from, float to, float half, float end)
    {
        // The start is taken as the equivalent angle nearest to the target: -270 counts as 90 and
        // 350 as -10. Halfway to 0 and 10 this gives 45 and 0.
        _node.Turn = from;
        _node.TurnTo(to, 0.2f).Ease(Eases.Linear);
        Frames(2);
        Assert.Equal(half, _node.Turn, 3);
        Frame();
        Assert.Equal(end, _node.Turn);
        _node.TurnBy(-720, 0.2f).Ease(Eases.Linear);
        Frames(2);
        Assert.Equal(end - 360, _node.Turn, 3);
    }

    [Fact]
    public void Moved_boxes_and_nodes_end_exactly_at_their_target()
    {
        var page = new Box("page") { ExtraSize = new(100, 200) };
        var box = new Box("box", page) { Anchors = Anchors.Fill };
        box.SizeTo(new(30, 40), 0.1f);
        box.OffsetTo(new(1, 2), 0.1f);
        var row = new Box("row", page) { ExtraSize = new(10, 10) };
        row.HeightTo(50, 0.1f);
        _node.MoveToWorld(new(0.1f, 0.2f, 0.3f), 0.1f);
        _node.ScaleTo(0.7f, 0.1f);
        Frames(3);
        // The values are compared without a tolerance. Numbers such as 0.1 have no exact binary
        // form, so a tween must set its target rather than a computed sum.
        Assert.Equal(new Vector2(30, 40), box.Size);
        Assert.Equal(new Vector2(1, 2), box.Offset);
        Assert.Equal(new Vector2(10, 50), row.Size);
        Assert.Equal(new(0.1f, 0.2f, 0.3f), _node.WorldPosition);
        Assert.Equal(new(0.7f), _node.Scale);
    }

    [Fact]
    public void Colours_and_scroll_areas_can_be_animated_and_may_exceed_their_end_value()
    {
        var page = new Box("page") { ExtraSize = new(100, 200) };
        var image = page.Add<Image>();
        var group = page.Add<Group>();
        var area = page.Add<ScrollArea>();
        area.Content = new Box("rows", page) { ExtraSize = new(100, 900) };
        area.Vertical = true;
        // Both tweens write the opacity of the image. The colour ends after 0.1 seconds with
        // opacity 0, and the longer fade then determines the final 0.5.
        image.ColorTo(new(0.2f, 0.4f, 0.6f, 0), 0.1f);
        image.FadeTo(0.5f, 0.2f).From(1);
        group.FadeTo(1, 0.2f).From(0).Ease(Eases.OutBack);
        area.ScrollTo(new(0, 0.25f), 0.2f);
        Frames(2);
        // Halfway through, OutBack is at about 1.088, and the opacity must not be cut off at 1.
        Assert.InRange(group.Opacity, 1.05f, 1.1f);
        Frame();
        Assert.Equal(new(0.2f, 0.4f, 0.6f, 0.5f), image.Color);
        Assert.Equal(1, group.Opacity);
        Assert.Equal(0.25f, area.Position.Y, 4);
    }
}
