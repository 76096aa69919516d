namespace KivoChess.Engine;

/// <summary>
/// Continues the picture of the image on the same node to the left and to the right, so that a floor or a sky reaches
/// the edges of a very wide window. The drawing must have content beyond its frame there. Put this before the image,
/// which then covers the inner edges.
/// </summary>
public sealed class Continuation : Visual
{
    /// <summary>Number of strips on each side. Strips outside the window cost no time.</summary>
    private const int Strips = 5;

    /// <summary>Width of a strip as a fraction of the picture.</summary>
    private const float StripWidth = 0.25f;

    /// <summary>
    /// Neighbouring strips overlap by this fraction of the picture. Otherwise there could be gaps, because positions
    /// are rounded to whole pixels.
    /// </summary>
    private const float Overlap = 0.004f;

    protected internal override Rect? DrawnBounds
    {
        get
        {
            var width = (Strips * StripWidth + Overlap) * Box.Size.X;
            return Box.Rect.Without(new(-width, 0, -width, 0));
        }
    }

    protected override void Draw(in Pen pen)
    {
        if (Node.Get<Image>()?.Picture is not { Alive: true } picture)
            return;
        for (var i = 0; i < Strips; i++)
        {
            DrawStrip(pen, picture, 1 + i * StripWidth);
            DrawStrip(pen, picture, -(i + 1) * StripWidth);
        }
    }

    /// <param name="left">Left edge of the strip as a fraction of the picture's width.</param>
    private void DrawStrip(in Pen pen, Picture picture, float left)
    {
        const float width = StripWidth + 2 * Overlap;
        left -= Overlap;
        var rect = Box.Rect;
        pen.Draw(
            picture.GetStrip(left * picture.Size.X, width * picture.Size.X),
            rect with
            {
                X = rect.X + left * rect.Width,
                Width = width * rect.Width,
            },
            Color
        );
    }
}
