using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Covers its box with a colour, except for holes: every active box below <see cref="HolesUnder"/>. An image on such a box
/// gives the hole its radius, and closes it when switched off; keep its colour clear.
/// </summary>
[PackSafe]
public sealed class Dimmer : Visual
{
    [Authored] public Node? HolesUnder { get; set => Set(ref field, value); }

    protected override void Draw(in Pen pen)
    {
        if (Color.A <= 0) return;
        pen.Canvas.Save();
        if (HolesUnder.IsAlive() && HolesUnder.Active) CutBelow(HolesUnder, pen);
        pen.Fill(Box.Rect, Color);
        pen.Canvas.Restore();
    }

    private static void CutBelow(Node node, in Pen pen)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            var child = node.Children[i];
            if (!child.Active) continue;
            var shape = child.Get<Image>();
            if (child is Box hole && shape is null or { Enabled: true }) pen.On(hole).ClipTo(hole.Rect, shape?.Radius ?? 0, SKClipOperation.Difference);
            CutBelow(child, pen);
        }
        pen.Leave();
    }
}
