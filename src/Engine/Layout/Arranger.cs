using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Base class of components that set size and position of boxes during layout: of their own box or its children. All
/// other boxes only follow their parent.
/// </summary>
public abstract class Arranger : LayoutPart
{
    private Vector2 _arrangedFor;

    /// <summary>Whether a child, text or setting has changed since the last arrangement.</summary>
    internal bool IsOutdated { get; set; } = true;

    /// <summary>
    /// Depth in the tree. Outer boxes are arranged first, because they decide the size of inner ones.
    /// </summary>
    internal int Depth { get; private set; }

    /// <summary>Size on which the arrangement depends.</summary>
    private protected virtual Vector2 AvailableSize => Box.Size;

    /// <summary>
    /// Whether this arranges the children of its box. Components that set the size of the box itself are arranged
    /// before that.
    /// </summary>
    private protected virtual bool ArrangesChildren => false;

    private protected abstract void Arrange(Axis axis);

    protected override void OnActivated()
    {
        IsOutdated = true;
        World.Layout.Add(this);
        base.OnActivated();
    }

    protected override void OnDeactivated() => World.Layout.Remove(this);

    /// <summary>
    /// Arranges one axis if something has changed. A change of the width always leads to new heights, because texts
    /// wrap.
    /// </summary>
    internal bool ArrangeIfNeeded(Axis axis)
    {
        if (!IsOutdated && AvailableSize.Get(axis) == _arrangedFor.Get(axis))
            return false;
        IsOutdated = axis == Axis.Horizontal;
        Arrange(axis);
        _arrangedFor = _arrangedFor.With(axis, AvailableSize.Get(axis));
        return true;
    }

    internal void MeasureDepth()
    {
        Depth = ArrangesChildren ? 1 : 0;
        for (var node = Node; node.Parent is { } parent; node = parent)
            Depth += 2;
    }
}
