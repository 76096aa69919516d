/*
 * Tests how a canvas fits its box to the camera's view, the screen and its own units. An outermost
 * canvas sizes and places its box so that it covers the view, while an inner one leaves its box to
 * the normal layout. The tests change the camera, the units or the orientation and compare the
 * box's size and corners with the view.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class CanvasTests : IDisposable
{
    private readonly World _world = new(new() { Profile = DeviceProfile.Tablet.WithInsets("0 24 0 20") });
    private readonly Box _sheet = new("sheet");

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(1080, 2340, 375, 812.5f)]
    [InlineData(750, 1334, 375, 667)]
    [InlineData(2000, 1000, 1334, 667)]
    public void The_outermost_canvas_covers_the_screen_and_is_never_smaller_than_its_units(
        float across,
        float up,
        float width,
        float height
    )
    {
        _world.Camera.Pixels = new(across, up);
        _sheet.Add<Canvas>();
        AssertNear(new(width, height), _sheet.Size);
        AssertCoversView();
    }

    [Fact]
    public void A_canvas_follows_the_camera_and_its_units_in_the_same_call()
    {
        var canvas = _sheet.Add<Canvas>();
        var corner = new Box("corner", _sheet) { Anchors = new(Vector2.One, Vector2.One) };
        _world.Camera.HalfHeight = 2;
        _world.Camera.Position = new(7, -3, 0);
        AssertCoversView();
        // The view's upper edge is at -3 + 2 = -1. Other units change the scale of the sheet but
        // not this place.
        Assert.Equal(-1, corner.WorldPosition.Y, 3);

        canvas.ReferenceSize = new(1668, 2388);
        AssertNear(new(1668, 2388), _sheet.Size);
        AssertCoversView();
        Assert.Equal(-1, corner.WorldPosition.Y, 3);
    }

    [Fact]
    public void Rotating_the_screen_lays_out_all_boxes_on_it()
    {
        _sheet.Add<Canvas>().ReferenceSize = new(834, 1194);
        var safe = new Box("safe", _sheet);
        safe.Add<SafeArea>();
        safe.Add<Stack>().SpreadWidth = true;
        var line = new Box("line", safe) { ExtraSize = new(0, 1) };
        _world.Frame();
        // A place lists left, top, width and height. The insets leave 1194 - 24 - 20 = 1150 units
        // of height, and the stack spreads the line over the full width.
        Assert.Equal(("0 24 834 1150", "0 0 834 1"), (safe.Place(), line.Place()));

        _world.Screen.Rotate(Orientation.Landscape);
        // The units must turn with the screen. With the old ones, the sheet would be 1194 units
        // high and about 1709 wide. The inset of 24 is now on the left.
        _sheet.Get<Canvas>()!.ReferenceSize = new(1194, 834);
        _world.Frame();
        Assert.Equal(("24 0 1150 834", "0 0 1150 1"), (safe.Place(), line.Place()));
    }

    [Fact]
    public void Inner_canvases_follow_their_parent()
    {
        var root = _sheet.Add<Canvas>();
        var window = new Box("window", _sheet) { ExtraSize = new(100, 50), Offset = new(10, 0) };
        var inner = window.Add<Canvas>();
        Assert.Equal(new Vector2(100, 50), window.Size);
        Assert.Same(root, inner.Root);
        Assert.Same(root, root.Root);

        var lying = new Box("lying") { ExtraSize = new(2, 1) };
        // This box has no parent, so its canvas would otherwise cover the view. Once it stops
        // following the camera, the box has its own size and place.
        lying.Add<Canvas>().FollowsCamera = false;
        Assert.Equal((new Vector2(2, 1), Vector3.Zero), (lying.Size, lying.WorldPosition));
    }

    private void AssertCoversView()
    {
        var corners = new Vector3[4];
        _sheet.Corners(corners);
        // The camera is in the middle of the view, so half the view's size leads to opposite
        // corners: 0 is the bottom left and 2 the top right.
        var (camera, view) = (_world.Camera, _world.Camera.ViewSize / 2);
        AssertNear(new Vector2(camera.Position.X, camera.Position.Y) - view, new(corners[0].X, corners[0].Y));
        AssertNear(new Vector2(camera.Position.X, camera.Position.Y) + view, new(corners[2].X, corners[2].Y));
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"expected {expected}, was {actual}");
}
