/*
 * Tests how boxes and nodes derive size, position and turn from their parents, and how values set
 * in world terms are converted back. No test runs a frame, so each result must be up to date as
 * soon as it is read. The page is 100 x 200 units around the origin, which puts its edges at -50,
 * 50, -100 and 100.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class BoxTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so the world exists when the page is
    /// created.
    /// </summary>
    private readonly World _world = new(new());
    private readonly Box _page;

    public BoxTests() => _page = new("page") { ExtraSize = new(100, 200) };

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Size_and_position_follow_the_parent_in_the_same_call()
    {
        var header = new Box("header", _page)
        {
            Anchors = new(new(0, 1), new(1, 1)),
            Pivot = new(0.5f, 1),
            ExtraSize = new(0, 56),
        };
        var text = new Box("text", header);
        text.FillParent();
        // The order is left, top, right, bottom. The text is 100 - 16 - 72 = 12 wide and 56 - 4 =
        // 52 high.
        text.Insets = new(16, 4, 72, 0);
        Assert.Equal(new Vector2(100, 56), header.Size);
        Assert.Equal(new Vector2(12, 52), text.Size);
        Assert.Equal(new Insets(16, 4, 72, 0), text.Insets);

        _page.SetSize(Axis.Horizontal, 300);
        Assert.Equal(new Vector2(212, 52), text.Size);
        Assert.Equal(new Vector3(0, 100, 0), header.WorldPosition);
        // The page now reaches from -150 to 150, so the text starts at -150 + 16 = -134 and ends
        // at 150 - 72 = 78.
        Assert.Equal([new(-134, 44, 0), new(-134, 96, 0), new(78, 96, 0), new(78, 44, 0)], Corners(text));
    }

    [Theory]
    [InlineData(Edge.Left, -50, -100, -20, 100)]
    [InlineData(Edge.Right, 10, -100, 40, 100)]
    [InlineData(Edge.Top, -50, 60, 50, 90)]
    [InlineData(Edge.Bottom, -50, -90, 50, -60)]
    public void A_box_can_be_placed_at_a_distance_from_an_edge(
        Edge edge,
        float left,
        float bottom,
        float right,
        float top
    )
    {
        var box = new Box("box", _page) { Pivot = new(0.25f, 0.75f) };
        box.FillParent();
        // Sets the distance and the thickness across the edge, while the other direction stays
        // filled. At the right edge, 50 - 10 = 40 and 40 - 30 = 10. The uneven pivot must not
        // shift the result.
        box.Place(edge, edge == Edge.Left ? 0 : 10, 30);
        Assert.Equal([new(left, bottom, 0), new(right, top, 0)], Corners(box).Where((_, i) => i is 0 or 2));
    }

    [Fact]
    public void Mirrored_and_rotated_parents_affect_everything_below()
    {
        var mirrored = new Node("mirrored") { Scale = new(-2, 2), Position = new(10, 0, 5) };
        var arm = new Node("arm", mirrored) { Position = new(3, 1, -1), Turn = 90 };
        // The parent's scale applies to x and y but not to depth: 10 - 2 * 3 = 4, 2 * 1 = 2 and 5
        // - 1 = 4. Mirroring also reverses the turn.
        Assert.Equal(new(4, 2, 4), arm.WorldPosition);
        Assert.Equal(-90, arm.WorldTurn);
        var hand = new Node("hand", arm) { Position = new(1, 0, 0) };
        AssertNear(new(4, 4, 4), hand.WorldPosition);

        hand.WorldPosition = new(0, 0, 0);
        AssertNear(default, hand.WorldPosition);
        hand.WorldTurn = 30;
        Assert.Equal(30, hand.WorldTurn, 3);

        var place = hand.WorldPosition;
        // Without its parents, the hand must take over their mirrored scale to look the same.
        hand.SetParent(null, keepPlace: true);
        AssertNear(place, hand.WorldPosition);
        Assert.Equal(new Vector2(-2, 2), hand.Scale);
        Assert.Equal(30, hand.WorldTurn, 3);
    }

    [Fact]
    public void Setting_the_position_of_a_box_keeps_its_anchors()
    {
        var box = new Box("box", _page)
        {
            Anchors = new(Vector2.One, Vector2.One),
            ExtraSize = new(10, 10),
            Offset = new(-5, -5),
        };
        Assert.Equal(new(45, 95, 0), box.Position);
        box.Position = new(0, 0, 1);
        // The anchor is the page's upper right corner at (50, 100), so the middle is (-50, -100)
        // away from it. When the page grows to a width of 200, the corner moves to x = 100 and
        // takes the box to 50.
        Assert.Equal(new Vector2(-50, -100), box.Offset);
        _page.ExtraSize = new(200, 200);
        Assert.Equal(new(50, 0, 1), box.WorldPosition);
    }

    /// <summary>
    /// The order is bottom left, top left, top right, bottom right.
    /// </summary>
    private static Vector3[] Corners(Box box)
    {
        var corners = new Vector3[4];
        box.Corners(corners);
        return corners;
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"expected {expected}, was {actual}");
}
