using System.Numerics;

namespace KivoChess.Engine;

/// <summary>What rows, columns and grids have in common: they place their box's active children and answer for all of them.</summary>
public abstract class ChildArranger : Arranger, ISized
{
    /// <summary>Room kept free inside the edges of the box.</summary>
    [Authored] public Insets Padding { get; set => Set(ref field, value); }

    /// <summary>Where the children stay when there is room left over, as a fraction of it from the lower left.</summary>
    [Authored] public Vector2 Align { get; set => Set(ref field, value); } = new(0, 1);

    public abstract SizeRequest GetSizeRequest(Axis axis);

    /// <summary>Whether the children get their size from here, or only their place.</summary>
    internal abstract bool SetsSize(Axis axis);

    private protected sealed override bool ArrangesChildren => true;

    private protected float InnerSize(Axis axis) => Box.Size.Get(axis) - Padding.Get(axis);

    /// <summary>The part of the spare room that comes before the children: at the left, or above them.</summary>
    private protected float SpareShareBefore(Axis axis) => axis == Axis.Horizontal ? Align.X : 1 - Align.Y;

    /// <summary>Places a child at a distance from the padding's left or upper edge.</summary>
    private protected void PlaceChild(Box child, Axis axis, float distance, float size) =>
        child.Arrange(axis, axis == Axis.Horizontal ? Padding.Left + distance : Box.Size.Y - Padding.Top - distance - size, size);

    /// <summary>The child at this index, if it takes part: inactive ones do not exist.</summary>
    private protected Box? ChildAt(int index) => Node.Children[index] is Box { Active: true } box ? box : null;
}
