using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// A component that gives boxes their size and place in the layout step: its own box, or the children.
/// Everything else hangs on anchors and needs no such step.
/// </summary>
public abstract class Arranger : LayoutPart
{
    private Vector2 _arrangedFor;

    /// <summary>A child, a text or a setting changed since the last arrangement.</summary>
    internal bool IsOutdated { get; set; } = true;

    /// <summary>How deep in the tree; outer boxes come first, because inner ones get their room from them.</summary>
    internal int Depth { get; private set; }

    /// <summary>The size on which the arrangement rests.</summary>
    private protected virtual Vector2 AvailableSize => Box.Size;

    /// <summary>On one node, who sizes the box itself comes before who fills it.</summary>
    private protected virtual bool ArrangesChildren => false;

    private protected abstract void Arrange(Axis axis);

    protected override void OnActivated()
    {
        IsOutdated = true;
        World.Layout.Add(this);
        base.OnActivated();
    }

    protected override void OnDeactivated() => World.Layout.Remove(this);

    /// <summary>Arranges one axis if anything calls for it. A new width always calls for new heights, because texts wrap.</summary>
    internal bool ArrangeIfNeeded(Axis axis)
    {
        if (!IsOutdated && AvailableSize.Get(axis) == _arrangedFor.Get(axis)) return false;
        IsOutdated = axis == Axis.Horizontal;
        Arrange(axis);
        _arrangedFor = _arrangedFor.With(axis, AvailableSize.Get(axis));
        return true;
    }

    internal void MeasureDepth()
    {
        Depth = ArrangesChildren ? 1 : 0;
        for (var node = Node; node.Parent is { } parent; node = parent) Depth += 2;
    }
}
