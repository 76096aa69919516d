/*
 * Draws labels on a sheet of 100 by 100 units and reads single pixels back to check colours,
 * mirroring, pixel alignment and allocations. The tests set up a label, call Draw and only then
 * sample the sheet, because pixels show the last drawing. Sheet coordinates count upwards from the
 * bottom.
 */
using System.Numerics;
using KivoChess.Engine.Tests.Drawing;

namespace KivoChess.Engine.Tests.Text;

public sealed class LabelDrawingTests : IDisposable
{
    private static readonly Color _red = Color.Parse("#FF0000");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void Tags_colour_their_part_and_fade_with_the_label()
    {
        var label = Label("<color=#FF0000>■</color>■<alpha=#80>■", 30);
        var third = label.Lines[0].Width / 3;
        // The first line hangs from the top edge at 100, so its middle lies half a line height
        // below that.
        var middle = 100 - label.Lines[0].Height / 2;
        _sheet.Draw();
        Assert.Equal([_red, Color.White, Grey(0x80)], Seen());

        label.Color = Color.White.WithAlpha(0.5f);
        _sheet.Draw();
        // Alphas multiply: the third square has 0x80 from its tag and half of that from the label,
        // which gives 0x40. On black, white with that alpha looks like a grey of the same value.
        Assert.Equal([_red with { R = 0x80 / 255f }, Grey(0x80), Grey(0x40)], Seen());

        Color[] Seen() => [.. Enumerable.Range(0, 3).Select(i => _sheet[third * (i + 0.5f), middle])];
        static Color Grey(int part) => Color.FromBytes(part, part, part);
    }

    [Fact]
    public void A_label_in_a_mirrored_window_is_mirrored_unless_it_is_mirrored_itself()
    {
        var window = _sheet.Box(0, 0, 100, 100);
        window.Pivot = new(0.5f);
        window.Offset = new(50, 50);
        var label = Label("L", 80, window);
        Assert.Equal("left", Stem());

        window.Scale = new(-1, 1);
        Assert.Equal("right", Stem());

        // The pivot in the middle makes the label flip in place. Two flips cancel out, so the stem
        // is on the left again.
        label.Box.Pivot = new(0.5f);
        label.Box.Offset = new(50, 50);
        label.Box.Scale = new(-1, 1);
        Assert.Equal("left", Stem());

        // Returns the side of the L's vertical line, which is the only part of the letter at this height.
        string Stem()
        {
            _sheet.Draw();
            var columns = Enumerable.Range(0, 100).Where(x => _sheet[x, 60].R > 0.5f).ToArray();
            return columns.Length == 0 ? "nowhere"
                : columns.Average() < 50 ? "left"
                : "right";
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    [InlineData(0.5f)]
    [InlineData(0.8f)]
    public void Letters_are_drawn_on_whole_pixels(float offset)
    {
        var label = Label("■\nE\nE", 20);
        // Moves the label by a fraction of a pixel, which the drawing has to round away.
        label.Box.Offset += new Vector2(0, offset);
        _sheet.Draw();
        // Takes a column of pixels through both letters E. There must be no grey pixel at their lower edges.
        var column = Enumerable.Range(0, 100).Select(y => _sheet[8, 99 - y].R).ToArray();
        // A foot is a full pixel directly followed by an empty one. A grey pixel between them, as
        // from a letter at a fractional height, would break the pair. Starting at 1 keeps y - 1
        // inside the column.
        var feet = Enumerable.Range(1, 98).Where(y => column[y - 1] > 0.99f && column[y] < 0.01f).ToArray();
        Assert.True(feet.Length >= 2, string.Join(' ', column.Select(shade => $"{shade:0.0}")));
    }

    [Fact]
    public void Drawing_an_unchanged_label_allocates_nothing()
    {
        var label = Label("Your move, <color=#FF0000>White</color>. Every game is saved after each move.", 12);
        label.AutoSize = true;
        // The first run takes the one-time allocations, so that the measured run sees only
        // repeated ones.
        Frames();
        Assert.Equal(0, Allocations.Of(Frames));

        void Frames()
        {
            for (var i = 0; i < 50; i++)
            {
                // Only colour and turn change here. The text and its lines stay as they are.
                label.Color = Color.White.WithAlpha(i / 50f);
                label.Box.Turn = i;
                _sheet.Draw();
            }
        }
    }

    private Label Label(string text, float size, Node? parent = null)
    {
        var label = _sheet.Box(0, 0, 100, 100, parent).Add<Label>();
        label.Text = text;
        label.Size = size;
        return label;
    }
}
