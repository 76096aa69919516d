/*
 * Checks that shapes and pictures keep sharp edges wherever they are placed. The tests put them at
 * fractional positions on a sheet and read its pixels back, where a mixed colour would reveal a
 * smoothed edge. Two tests first take a picture of some nodes and then destroy them, so that only
 * the picture itself is seen when the sheet is drawn.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class SharpEdges
{
    private static readonly Color _red = Color.Parse("FF0000");
    private static readonly Color _green = Color.Parse("00FF00");

    [Theory]
    [InlineData(1)]
    [InlineData(1.25f)]
    [InlineData(1.5f)]
    public void Squares_of_a_board_meet_without_seams_at_any_zoom(float zoom)
    {
        using var sheet = new Sheet(zoom);
        const float side = 11.37f;
        for (var i = 0; i < 8; i++)
            sheet.Fill(i % 2 == 0 ? _red : _green, 4.3f + i * side, 10, side, side);
        sheet.Draw();
        // Moves on by one pixel, which is 0.8 units at a zoom of 1.25. The squares reach from 4.3
        // to 4.3 + 8 * 11.37 = 95.26, so the whole range lies on them.
        for (var x = 5f; x < 95; x += 1 / zoom)
            Assert.True(sheet[x, 15] == _red || sheet[x, 15] == _green, $"{sheet[x, 15]} at {x}");
    }

    [Theory]
    [InlineData(0.2f, 1)]
    [InlineData(1.19f, 1)]
    [InlineData(1.7f, 2)]
    public void A_thin_line_has_the_same_thickness_in_each_position(float thickness, int pixels)
    {
        using var sheet = new Sheet();
        // Each line starts a ninth of a unit further into its pixel than the one before: at 0,
        // 10.11, 20.22 and so on.
        for (var i = 0; i < 9; i++)
            sheet.Fill(_red, 0, 10 * i + i / 9f, 100, thickness);
        sheet.Draw();
        // For i = 0 the six rows begin at -1, which is off the sheet and must not be read.
        for (var i = 0; i < 9; i++)
            Assert.Equal(pixels, Enumerable.Range(10 * i - 1, 6).Count(y => y >= 0 && sheet[50, y] == _red));
        for (var y = 0; y < 100; y++)
            Assert.True(sheet[50, y] == _red || sheet[50, y] == Color.Black);
    }

    [Fact]
    public void A_picture_is_drawn_pixel_for_pixel_in_each_position()
    {
        using var sheet = new Sheet();
        // Stripes of one pixel, which would turn grey if the picture were stretched or moved a little.
        var stripes = sheet.Box(0, 0, 20, 20);
        for (var i = 0; i < 10; i++)
            sheet.Fill(Color.White, 2 * i, 0, 1, 20, stripes);
        var picture = sheet.World.Renderer.TakePicture(stripes, 20, 20);
        stripes.Destroy();
        var sprite = new Node("sprite").Add<Sprite>();
        sprite.Picture = picture;
        sprite.Size = new(20.3f);
        for (var i = 0; i < 7; i++)
        {
            sprite.Node.Position = new(40 + i * 0.37f, 50 - i * 0.21f, 0);
            sheet.Draw();
            Assert.Equal(10, Enumerable.Range(20, 50).Count(x => sheet[x, 50] == Color.White));
            // Ten white and 90 black pixels make up the whole row, so none can be grey.
            Assert.Equal(90, Enumerable.Range(0, 100).Count(x => sheet[x, 50] == Color.Black));
        }
    }

    [Fact]
    public void Borders_of_a_sliced_picture_keep_their_width()
    {
        using var sheet = new Sheet();
        var frame = sheet.Fill(_green, 0, 0, 10, 10);
        sheet.Fill(_red, 3, 3, 4, 4, frame.Node);
        var picture = sheet.World.Renderer.TakePicture(frame.Node, 10, 10);
        frame.Node.Destroy();
        var image = sheet.Fill(Color.White, 10, 10, 80, 50);
        image.Picture = picture;
        image.Kind = ImageKind.Sliced;
        image.Border = new(3, 3, 3, 3);
        sheet.Draw();
        // The image covers x 10 to 90 and y 10 to 60. Borders of 3 therefore end at x 13 and 87
        // and at y 13 and 57, and each pair of points lies on both sides of one of these edges.
        foreach (
            var (x, y, color) in new[]
            {
                (12, 30, _green),
                (13, 30, _red),
                (86, 30, _red),
                (87, 30, _green),
                (50, 12, _green),
                (50, 13, _red),
                (50, 56, _red),
                (50, 57, _green),
            }
        )
            Assert.Equal(color, sheet[x, y]);
    }
}
