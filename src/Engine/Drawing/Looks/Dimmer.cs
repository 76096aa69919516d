using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Covers its box with a colour, except for holes. Each active box with an image inside <see cref="HolesUnder"/> makes
/// a hole. The image should be transparent, and defines the radius of the hole. A disabled image closes the hole.
/// </summary>
[PackSafe]
public sealed class Dimmer : Visual
{
    [Authored]
    public Node? HolesUnder
    {
        get;
        set => Set(ref field, value);
    }

    protected internal override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen)
    {
        if (Color.A <= 0)
            return;
        pen.Canvas.Save();
        if (HolesUnder.IsAlive() && HolesUnder.Active)
            CutHoles(HolesUnder, pen);
        pen.Fill(Box.Rect, Color);
        pen.Canvas.Restore();
    }

    private static void CutHoles(Node node, in Pen pen)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            var child = node.Children[i];
            if (!child.Active)
                continue;
            if (child is Box hole && child.Get<Image>() is { Enabled: true } shape)
                pen.ForNode(hole).ClipTo(hole.Rect, shape.Radius, SKClipOperation.Difference);
            CutHoles(child, pen);
        }
        pen.RestoreSpace();
    }
}
