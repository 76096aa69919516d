/*
 * Checks that mirroring a node mirrors what it shows, and that a visual that throws does not spoil
 * the others. The nested Failing class throws halfway through its drawing, and the second test
 * then looks at its neighbour, at the clip around both and at the log.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class VisualTests : IDisposable
{
    private static readonly Color _red = Color.Parse("FF0000");
    private static readonly Color _green = Color.Parse("00FF00");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void Mirrored_nodes_mirror_their_pictures_corners_and_clips()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        // Together with the position below, this turns x into 100 - x, so the image at 10 to 50
        // appears at 50 to 90 with its green half on the left.
        window.Scale = new(-1, 1);
        window.Position = new(100, 0, 0);

        var (left, right) = (_sheet.Fill(_red, 0, 0, 50, 100), _sheet.Fill(_green, 50, 0, 50, 100));
        var holder = _sheet.Box(0, 0, 100, 100);
        left.Node.SetParent(holder);
        right.Node.SetParent(holder);
        var picture = _sheet.World.Renderer.TakePicture(holder, 40, 40);
        // The picture stays usable without the nodes that it was taken from.
        holder.Destroy();

        var image = _sheet.Fill(Color.White, 10, 10, 40, 40, window);
        image.Picture = picture;
        var card = _sheet.Fill(_red, 10, 60, 30, 30, window);
        card.Radius = 15;
        card.Rounded = Corners.TopLeft;
        _sheet.Draw();
        Assert.Equal(_green, _sheet[50, 30]);
        Assert.Equal(_red, _sheet[89, 30]);
        Assert.Equal(Color.Black, _sheet[49, 30]);
        // In the mirrored window, the card's round upper left corner is on the right.
        Assert.Equal(Color.Black, _sheet[89, 89]);
        // The card appears at x 60 to 90; its other upper corner stays square.
        Assert.Equal(_red, _sheet[60, 89]);
    }

    [Fact]
    public void A_visual_that_fails_is_logged_once_and_the_others_are_drawn()
    {
        var page = _sheet.Box(0, 0, 50, 100);
        page.Add<Clip>();
        _sheet.Box(0, 0, 10, 10, page).Add<Failing>();
        _sheet.Fill(_red, 0, 0, 100, 100, page);
        var lines = 0;
        _sheet.World.Log.Written += line =>
        {
            if (line.Text.Contains("broken pencil"))
                lines++;
        };
        _sheet.Draw();
        _sheet.Draw();
        // Red here shows that the tiny clip of Failing is gone. Black at x 75 shows that the
        // page's own clip still holds, as the red image is 100 wide.
        Assert.Equal(_red, _sheet[25, 50]);
        Assert.Equal(Color.Black, _sheet[75, 50]);
        _sheet.World.Frame();
        Assert.Equal(1, lines);
    }

    private sealed class Failing : Visual
    {
        protected override void Draw(in Pen pen)
        {
            // Neither this save nor the clip is undone before the exception, so the caller has to
            // restore the canvas.
            pen.Canvas.Save();
            pen.Canvas.ClipRect(new(0, 0, 1, 1));
            throw new InvalidOperationException("broken pencil");
        }
    }
}
