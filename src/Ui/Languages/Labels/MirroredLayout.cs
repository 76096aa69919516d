using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// How an object lay when it started. For languages read from right to left, windows are mirrored as a whole; what is mirrored
/// once more inside them reads normally. For all others, everything goes back to how it was.
/// </summary>
internal sealed class MirroredLayout(Node node, Label? label)
{
    private readonly Vector2 _scale = node.Scale;
    private readonly Vector2 _pivot = (node as Box)?.Pivot ?? default;
    private readonly Vector2 _offset = (node as Box)?.Offset ?? default;
    private readonly TextAlign _alignment = label?.Align ?? default;

    /// <param name="adjustPivot">False for those who turn about the pivot that they have.</param>
    /// <param name="inversePosition">The distance from the anchors changes its side too.</param>
    public void Apply(bool mirrored, bool adjustPivot = true, bool inversePosition = false)
    {
        node.Scale = mirrored ? _scale with { X = -_scale.X } : _scale;
        label?.Align = mirrored ? ArabicRichTextHelper.InvertHorizontalTextAlignment(_alignment) : _alignment;
        if (adjustPivot && node is Box box) AdjustPivot(box, mirrored, inversePosition);
    }

    /// <summary>The box covers the same part of its parent either way.</summary>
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
        if (inversePosition) box.Offset = box.Offset with { X = mirrored ? -_offset.X : _offset.X };
    }
}
