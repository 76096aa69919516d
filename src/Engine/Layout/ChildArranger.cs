using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Base class of rows, columns and grids. They arrange the active children of their box, and request the size that all
/// of them need together.
/// </summary>
public abstract class ChildArranger : Arranger, ISized
{
    /// <summary>Space to keep free inside the edges of the box.</summary>
    [Authored]
    public Insets Padding
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Position of the children if there is space left, as a fraction of that space from the lower left.
    /// </summary>
    [Authored]
    public Vector2 Align
    {
        get;
        set => Set(ref field, value);
    } = new(0, 1);

    public abstract SizeRequest GetSizeRequest(Axis axis);

    /// <summary>Whether this group sets the size of its children along an axis, and not only their position.</summary>
    internal abstract bool SetsChildSize(Axis axis);

    private protected sealed override bool ArrangesChildren => true;

    private protected float InnerSize(Axis axis) => Box.Size.Get(axis) - Padding.Get(axis);

    /// <summary>
    /// Returns the fraction of the remaining space that comes before the children: on their left, or above them.
    /// </summary>
    private protected float SpareShareBefore(Axis axis) => axis == Axis.Horizontal ? Align.X : 1 - Align.Y;

    /// <summary>Places a child at a distance from the left or upper edge inside the padding.</summary>
    private protected void PlaceChild(Box child, Axis axis, float distance, float size) =>
        child.Arrange(
            axis,
            axis == Axis.Horizontal ? Padding.Left + distance : Box.Size.Y - Padding.Top - distance - size,
            size
        );

    /// <summary>Returns the child at an index, or null if it is inactive or no box.</summary>
    private protected Box? ChildAt(int index) => Node.Children[index] is Box { Active: true } box ? box : null;
}
