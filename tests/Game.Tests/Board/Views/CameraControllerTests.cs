/*
 * Checks that setting the same camera position again raises no event, and that the board covers
 * the expected pixels.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class CameraControllerTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void The_board_fills_its_area_and_reports_it_once()
    {
        var raised = 0;
        View.Camera.CameraPositionSet += () => raised++;
        View.Camera.SetCameraPosition(Field, TopEdge);
        Run.Frames(5);
        Assert.Equal(0, raised);
        // The corners below are 734 - 16 = 718 pixels apart: 359 units of two pixels, shared by
        // eight tiles.
        Assert.Equal(359f / 8, View.Camera.TileScreenSize, 3);
        var (low, high) = (World.Camera.ToPixels(new(-1, -1, 0)), World.Camera.ToPixels(new(1, 1, 0)));
        Assert.True(Vector2.Distance(low, new(16, 1334 - 2 * 507)) < 0.05f, $"{low}");
        Assert.True(Vector2.Distance(high, new(734, 1334 - 2 * 148)) < 0.05f, $"{high}");
    }
}
