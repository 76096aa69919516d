/*
 * Renders the board and compares it with named pictures. The abstract class holds the shared test,
 * and its sealed subclasses run it with their own picture name, device profile and colour scheme.
 * The phone class also looks for gaps between tiles at many window widths, and the tablet class
 * checks where the board lies after a rotation.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using SkiaSharp;

namespace KivoChess.Game.Tests;

/// <summary>Takes pictures of the board, first with a new player's board aids and then with all of them.</summary>
public abstract class BoardViewPictureTests(string name, DeviceProfile profile, bool dark = false)
    : BoardViewTest(profile, dark)
{
    [Fact]
    public void The_board_and_its_marks_look_right()
    {
        var game = new ChessGame(ChessPosition.FromFEN("r4rk1/pp1bbppp/2p2n2/4p3/4P3/3P1N2/PPP2PPP/RNB2RK1 b - - 0 1"));
        // The bishop is moved here instead of being placed by the FEN, so the game has a last move
        // and it is White's turn when f3 is tapped.
        game.ExecuteUncheckedMoveWithFinishedCheck(new(ChessSquare.E7, ChessSquare.B4), ChessPieceType.Queen);
        Start(game);
        Run.ComparePicture($"board-{name}");
        Tap(ChessSquare.F3);
        Run.ComparePicture($"board-{name}-selected");
        Aids.HintVisualState = (HintVisualState)4095;
        Run.ComparePicture($"board-{name}-all-aids");
    }
}

public sealed class PhoneBoardViewPictureTests() : BoardViewPictureTests("phone", DeviceProfile.PhoneShort)
{
    /// <summary>Gaps between tiles are easy to see, even if they are as thin as a hair.</summary>
    [Fact]
    public void Tiles_meet_without_a_gap_in_a_window_of_any_size()
    {
        Start("4k3/8/8/8/8/8/8/4K3 w - - 0 1");
        var row = World.Camera.ToViewFraction(BoardPlaces.Centre(ChessSquare.A4));
        for (var width = 240; width < 1400; width += 30)
        {
            using var picture = World.Renderer.TakePicture(width, width * 1334 / 750);
            using var pixels = SKBitmap.Decode(picture.ToPng());
            HashSet<SKColor> colors = [];
            // ToViewFraction measures from the bottom, while the rows of the bitmap count from the
            // top.
            var y = (int)((1 - row.Y) * pixels.Height);
            // Stays inside the board and on the empty fourth rank, so only the two tile colours
            // should occur; a gap or a blended edge adds a third.
            for (var x = width * 40 / 750; x < width * 710 / 750; x++)
                colors.Add(pixels.GetPixel(x, y));
            Assert.True(colors.Count == 2, $"{width} pixels: {string.Join(' ', colors)}");
        }
    }
}

public sealed class DarkPhoneBoardViewPictureTests()
    : BoardViewPictureTests("phone-dark", DeviceProfile.PhoneShort, dark: true);

public sealed class TabletBoardViewPictureTests() : BoardViewPictureTests("tablet", DeviceProfile.Tablet)
{
    [Fact]
    public void The_board_looks_right_after_a_tablet_was_rotated()
    {
        Start(new ChessGame());
        // Uses the layout of the game screen, with the board on the left.
        Canvas.ReferenceSize = new(1194, 834);
        Field.Anchors = new(new(0, 1), new(0, 1));
        Field.Offset = new(40 + 754 / 2f, -40 + (Field.Size.X - 754) / 2);
        Run.Rotate();
        Run.ComparePicture("board-tablet-turned");
        // This is the board's top left corner. At two pixels per unit it belongs at (80, 1588),
        // counted from the bottom.
        var corner = World.Camera.ToPixels(new(-1, 1, 0));
        Assert.True(Vector2.Distance(corner, 2 * new Vector2(40, 834 - 40)) < 0.1f, $"{corner}");
    }
}
