using System.Numerics;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class VisualTests : IDisposable
{
    private static readonly Color _red = Color.Parse("FF0000");
    private static readonly Color _green = Color.Parse("00FF00");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_clip_limits_everything_below_it_and_nothing_else()
    {
        var page = _sheet.Box(20, 20, 60, 60);
        page.Add<Clip>().Radius = 20;
        page.Add<Image>().Color = _green;
        var row = _sheet.Box(10, -50, 200, 200, page);
        row.Add<Clip>();
        _sheet.Fill(_red, -50, 0, 200, 200, row).Order = new(DrawLayer.UI, 9);
        _sheet.Fill(_green, 90, 90, 10, 10);
        _sheet.Draw();
        Assert.Equal(_red, _sheet[50, 50]);
        // A clip does not affect the image on its own node, so the page keeps its square corner.
        Assert.Equal(_green, _sheet[21, 21]);
        Assert.Equal(_green, _sheet[25, 50]); // the row is not visible here, because its clip starts at 30
        Assert.Equal(Color.Black, _sheet[85, 50]);
        Assert.Equal(_green, _sheet[95, 95]);
    }

    [Fact]
    public void The_opacities_of_nested_groups_are_multiplied_and_limited_to_1()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        var (outer, inner) = (window.Add<Group>(), _sheet.Box(0, 0, 100, 100, window).Add<Group>());
        _sheet.Fill(Color.White, parent: inner.Node);
        outer.Opacity = 1.4f;
        inner.Opacity = 0.5f;
        Assert.Equal(0.5f, Shown(), 0.01f);
        outer.Opacity = 0.5f;
        Assert.Equal(0.25f, Shown(), 0.01f);
        inner.Alone = true;
        Assert.Equal(0.5f, Shown(), 0.01f);
        outer.Opacity = -0.2f;
        inner.Alone = false;
        Assert.Equal(0, Shown());

        float Shown()
        {
            _sheet.Draw();
            return _sheet[50, 50].R;
        }
    }

    [Fact]
    public void Mirrored_nodes_mirror_their_pictures_corners_and_clips()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        window.Scale = new(-1, 1);
        window.Position = new(100, 0, 0);

        var (left, right) = (_sheet.Fill(_red, 0, 0, 50, 100), _sheet.Fill(_green, 50, 0, 50, 100));
        var holder = _sheet.Box(0, 0, 100, 100);
        left.Node.SetParent(holder);
        right.Node.SetParent(holder);
        var picture = _sheet.World.Renderer.TakePicture(holder, 40, 40);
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
        Assert.Equal(_red, _sheet[60, 89]);
    }

    [Fact]
    public void A_dimmer_leaves_holes_open_that_may_overlap()
    {
        _sheet.Fill(Color.White);
        var dimmer = _sheet.Box(0, 0, 100, 100).Add<Dimmer>();
        dimmer.Color = Color.Black;
        dimmer.HolesUnder = _sheet.Box(0, 0, 100, 100, dimmer.Node);
        _sheet.Fill(Color.Clear, 10, 10, 40, 40, dimmer.HolesUnder);
        _sheet.Fill(Color.Clear, 30, 30, 40, 40, dimmer.HolesUnder).Radius = 20;
        _sheet.Fill(Color.Clear, 80, 0, 20, 20, dimmer.HolesUnder).Enabled = false;
        _sheet.Box(80, 80, 20, 20, dimmer.HolesUnder).Active = false;
        _sheet.Draw();
        foreach (
            var (x, y, hole) in new[]
            {
                (12, 12, true),
                (40, 40, true),
                (65, 50, true),
                (68, 68, false),
                (90, 90, false),
                (90, 10, false),
                (5, 50, false),
            }
        )
            Assert.Equal(hole ? Color.White : Color.Black, _sheet[x, y]);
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
        Assert.Equal(_red, _sheet[25, 50]);
        Assert.Equal(Color.Black, _sheet[75, 50]);
        _sheet.World.Frame();
        Assert.Equal(1, lines);
    }

    private sealed class Failing : Visual
    {
        protected override void Draw(in Pen pen)
        {
            pen.Canvas.Save();
            pen.Canvas.ClipRect(new(0, 0, 1, 1));
            throw new InvalidOperationException("broken pencil");
        }
    }

    [Fact]
    public void A_picture_of_a_single_node_can_have_any_size()
    {
        _sheet.Fill(_green);
        var card = _sheet.Fill(_red, 10, 20, 40, 20);
        card.Radius = 10;
        using var picture = _sheet.World.Renderer.TakePicture(card.Node, 80, 40);
        Assert.Equal(new Vector2(80, 40), picture.Size);
        using var bitmap = SkiaSharp.SKBitmap.Decode(picture.ToPng());
        Assert.Equal(0, bitmap.GetPixel(1, 1).Alpha);
        Assert.Equal(new(255, 0, 0), bitmap.GetPixel(78, 20));
    }

    [Theory]
    [InlineData("#FF0000", "#0000FF", "#FFFFFF")]
    [InlineData("#FF0000", "#0000FF", "#FFFFFF80")]
    [InlineData("#FF000080", "#0000FF00", "#FFFFFF")]
    public void A_cached_gradient_looks_the_same_as_a_new_one(string from, string to, string color)
    {
        _sheet.Fill(Color.White);
        var gradient = _sheet.Fill(Color.Parse(color)).Node.Add<Gradient>();
        gradient.From = Color.Parse(from);
        gradient.To = Color.Parse(to);
        _sheet.Draw();
        var before = Enumerable.Range(0, 10).Select(row => _sheet[50, row * 10]).ToList();
        _sheet.Draw();
        for (var row = 0; row < 10; row++)
            Assert.True(
                IsClose(before[row], _sheet[50, row * 10]),
                $"{before[row]} became {_sheet[50, row * 10]} in row {row}"
            );

        static bool IsClose(Color a, Color b) =>
            MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) < 0.03f;
    }
}
