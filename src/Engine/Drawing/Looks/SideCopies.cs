namespace KivoChess.Engine;

/// <summary>
/// Repeats the picture of the image on the same node to the left and to the right, so that a landscape reaches the
/// edges of a very wide window. The right edge of the picture has to fit its left edge.
/// </summary>
public sealed class SideCopies : Visual
{
    /// <summary>
    /// Fraction of the picture that is repeated, from its outer edge. A value below 1 leaves out things in the middle
    /// that may appear only once. Then each edge also has to fit the inner end of the repeated part.
    /// </summary>
    public float Part
    {
        get;
        set => Set(ref field, value);
    } = 1;

    /// <summary>Distance from the middle of the picture that the copies have to cover, in units.</summary>
    public float Reach
    {
        get;
        set => Set(ref field, value);
    }

    protected internal override Rect? DrawnBounds
    {
        get
        {
            var width = Reach + Box.Size.X; // the last copy can be further away than Reach
            return Box.Rect.Without(new(-width, 0, -width, 0));
        }
    }

    protected override void Draw(in Pen pen)
    {
        if (Node.Get<Image>() is { } image)
            pen.DrawSideCopies(image.Picture, Box.Rect, Part, Reach, image.Color);
    }
}
