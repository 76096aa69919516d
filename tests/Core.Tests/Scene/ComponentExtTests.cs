/*
 * Checks rectangle geometry, downloads run as routines, and copying of components. The geometry
 * tests are pure calculations. The download test talks to a local server and must keep running
 * frames itself, because the routine advances only with them.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Scene;

public sealed class ComponentExtTests : WorldTest
{
    /// <summary>
    /// The second rectangle moves towards the first. Going right by 9, its edge would pass from 2
    /// to 11, beyond 10, so it may go 8 less a margin of 0.0085. Going left, the edges are 12 apart
    /// and the margin is added. A diagonal direction gives zero on both axes.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 9, 0, 7.9915, 0)]
    [InlineData(1, 0, 7, 0, 0, 0)] // ends before the obstacle
    [InlineData(-1, 0, 9, 0, 12.0085, 0)]
    [InlineData(0, 1, 0, 9, 0, 7.9915)]
    [InlineData(0, -1, 0, 9, 0, 12.0085)]
    [InlineData(1, 1, 9, 9, 0, 0)]
    public void A_rectangle_can_move_until_it_almost_touches_the_next(
        float right,
        float up,
        float addX,
        float addY,
        double x,
        double y
    )
    {
        var allowed = new Rect(10, 10, 2, 2).AllowableDistanceXY(
            new Rect(0, 0, 2, 2),
            new(addX, addY, 0),
            new(right, up)
        );
        Assert.Equal(x, allowed.X, 4);
        Assert.Equal(y, allowed.Y, 4);
    }

    [Fact]
    public void Rectangles_that_touch_count_as_overlapping()
    {
        var box = new Rect(0, 0, 2, 2);
        // Edges belong to the rectangle and z is ignored, so (2, 0, 99) lies inside.
        Assert.True(box.ContainsXY(new(2, 0, 99)) && !box.ContainsXY(new(2.1f, 0, 0)));
        // The rectangles share only the corner (2, 2); an offset of 0.1 is enough to part them.
        Assert.True(box.IntersectsXY(new(2, 2, 1, 1)) && !box.IntersectsXY(new(2, 2, 1, 1), new(0.1f, 0, 0)));
    }

    [Theory]
    [InlineData(200, "done: hello")]
    [InlineData(404, "failed: HTTP/1.1 404 X")]
    public void A_download_calls_exactly_one_of_its_callbacks(int status, string expected)
    {
        using var server = new NastyServer { Pages = { ["/"] = _ => new(status, "hello"u8.ToArray()) } };
        var routine = new Node("host")
            .Add<Host>()
            .Download(
                server.Url,
                30,
                progress => Assert.InRange(progress, 0, 1),
                error => Calls.Add($"failed: {error}"),
                request =>
                {
                    // The callback receives the request open and disposes of it after reading the
                    // data.
                    using (request)
                        Calls.Add($"done: {System.Text.Encoding.ASCII.GetString(request.Data)}");
                }
            );
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    // Without this call the routine would stand still and the wait would run into
                    // its limit of 30 seconds.
                    Frame(0);
                    return !routine!.Running;
                },
                TimeSpan.FromSeconds(30)
            )
        );
        // One entry in total proves that the other callback stayed silent.
        Assert.Equal([expected], Calls);
        Assert.Contains(
            "keep-alive: timeout=5, max=1000",
            Assert.Single(server.Asked),
            StringComparison.OrdinalIgnoreCase
        );
    }

    [Fact]
    public void A_copy_has_the_parent_and_position_of_its_original()
    {
        var list = new Node("list");
        var original = new Node("original", list)
        {
            Active = false,
            Position = new(4, 5, 6),
            Turn = 30,
        }.Add<Host>();
        // Activation applies to the copy alone; the original stays inactive.
        var copy = original.GetInstanceSameParent(activate: true);
        Assert.Equal(
            (list, new Vector3(4, 5, 6), 30f, true),
            (copy.Node.Parent, copy.Node.Position, copy.Node.Turn, copy.On)
        );
        Assert.False(original.On);
    }

    private sealed class Host : Component;
}
