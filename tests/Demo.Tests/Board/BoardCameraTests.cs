/*
 * Checks the colours and places of the squares, and that BoardCamera projects each of them to the
 * screen and back.
 */
using System.Numerics;

namespace KivoChess.Demo.Tests;

public class BoardCameraTests
{
    [Fact]
    public void A1_is_dark_and_at_the_left_near_the_viewer()
    {
        var tiles = InitializeChessTile.InitTiles();
        Assert.Equal((true, true, false), (tiles[0].IsDark, tiles[63].IsDark, tiles[7].IsDark));
        var camera = new BoardCamera(new(400, 400), 76.5f);
        var (a1, h8) = (camera.Project(tiles[0].Place), camera.Project(tiles[63].Place));
        // Y grows upwards on the screen, and what is nearer to the viewer has the larger scale.
        Assert.True(a1.X < h8.X && a1.Y < h8.Y && camera.ScaleAt(tiles[0].Place) > camera.ScaleAt(tiles[63].Place));
        foreach (var tile in tiles)
            Assert.True(Vector3.Distance(tile.Place, camera.ToBoard(camera.Project(tile.Place))) < 1e-3f);
    }
}
