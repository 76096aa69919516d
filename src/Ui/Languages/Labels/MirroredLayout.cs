using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// How an object lay when it started, so that it can be mirrored for languages read from right to left and put back for the
/// others. Windows are mirrored as a whole then; what is mirrored again reads normally inside them.
/// </summary>
internal sealed class MirroredLayout(Node node, Label? label)
{
    private readonly Vector2 _scale = node.Scale;
    private readonly Vector2 _pivot = (node as Box)?.Pivot ?? default;
    private readonly Vector2 _offset = (node as Box)?.Offset ?? default;
    private readonly TextAlign _align = label?.Align ?? default;

    /// <param name="place">False for those who mirror their letters only, about the pivot they have.</param>
    public void Mirror(bool place = true, bool inversePosition = false)
    {
        node.Scale = _scale with { X = -_scale.X };
        label?.Align = ArabicRichTextHelper.InvertHorizontalTextAlignment(_align);
        if (place && node is Box box) (box.Pivot, box.Offset) = (_pivot with { X = 1 - _pivot.X }, inversePosition ? _offset with { X = -_offset.X } : _offset);
    }

    public void Restore(bool place = true)
    {
        node.Scale = _scale;
        label?.Align = _align;
        if (place && node is Box box) (box.Pivot, box.Offset) = (_pivot, _offset);
    }

    public void Set(bool mirrored, bool place = true, bool inversePosition = false)
    {
        if (mirrored) Mirror(place, inversePosition); else Restore(place);
    }
}
