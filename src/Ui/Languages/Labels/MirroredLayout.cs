using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Mirrors a node, or restores its original layout. In right-to-left languages whole windows are mirrored. Their texts
/// are mirrored a second time, so that they can be read.
/// </summary>
internal sealed class MirroredLayout(Node node, Label? label)
{
    private readonly Vector2 _scale = node.Scale;
    private readonly Vector2 _pivot = (node as Box)?.Pivot ?? default;
    private readonly Vector2 _offset = (node as Box)?.Offset ?? default;
    private readonly TextAlign _alignment = label?.Align ?? default;

    /// <param name="adjustPivot">
    /// Whether to adjust the pivot of a box, so that the box stays in its place. Otherwise it is mirrored around its
    /// current pivot.
    /// </param>
    /// <param name="inversePosition">Whether to also mirror the offset of the box from its anchors.</param>
    public void Apply(bool mirrored, bool adjustPivot = true, bool inversePosition = false)
    {
        node.Scale = mirrored ? _scale with { X = -_scale.X } : _scale;
        label?.Align = mirrored ? ArabicRichTextHelper.InvertHorizontalTextAlignment(_alignment) : _alignment;
        if (adjustPivot && node is Box box)
            AdjustPivot(box, mirrored, inversePosition);
    }

    /// <summary>Sets the pivot so that the mirrored box covers the same area of its parent as before.</summary>
    private void AdjustPivot(Box box, bool mirrored, bool inversePosition)
    {
        if (box.Anchors.Span.X > 0)
        {
            var insets = box.Insets;
            box.Pivot = mirrored ? _pivot with { X = 0.5f } : _pivot;
            box.Insets = insets;
            return;
        }
        box.Pivot = mirrored ? _pivot with { X = 1 - _pivot.X } : _pivot;
        if (inversePosition)
            box.Offset = box.Offset with { X = mirrored ? -_offset.X : _offset.X };
    }
}
