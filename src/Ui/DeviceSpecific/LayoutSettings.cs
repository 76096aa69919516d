using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Layout values that can be applied to a target later.</summary>
public interface ILayoutSettings<in TTarget>
{
    void ApplyTo(TTarget target);
}

/// <summary>Position and size of a box in its parent.</summary>
public sealed class RectTransformSettings : ILayoutSettings<Box>
{
    [Authored] public Vector2 AnchorMin = new(0.5f), AnchorMax = new(0.5f), Pivot = new(0.5f);
    [Authored] public Vector2 SizeDelta, AnchoredPosition;

    public void ApplyTo(Box box)
    {
        box.Anchors = new(AnchorMin, AnchorMax);
        box.Pivot = Pivot;
        box.ExtraSize = SizeDelta;
        box.Offset = AnchoredPosition;
    }
}

/// <summary>Sizes that a node requests from the layout group around it. -1 means no request.</summary>
public sealed class LayoutElementSettings : ILayoutSettings<SizeHint>
{
    [Authored] public float MinWidth = -1, PreferredWidth = -1, FlexibleWidth = -1, MinHeight = -1, PreferredHeight = -1, FlexibleHeight = -1;
    [Authored] public int LayoutPriority;

    public void ApplyTo(SizeHint hint)
    {
        (hint.MinWidth, hint.PreferredWidth, hint.FlexibleWidth) = (MinWidth, PreferredWidth, FlexibleWidth);
        (hint.MinHeight, hint.PreferredHeight, hint.FlexibleHeight) = (MinHeight, PreferredHeight, FlexibleHeight);
        hint.Rank = LayoutPriority;
    }
}

/// <summary>Spacing and size rules of a row or column.</summary>
public record struct LayoutGroupSettings : ILayoutSettings<Stack>
{
    [Authored] public float Spacing;
    [Authored] public Insets Padding;
    [Authored] public bool ChildControlWidth, ChildControlHeight, ChildForceExpandWidth, ChildForceExpandHeight;

    public readonly void ApplyTo(Stack stack)
    {
        (stack.Gap, stack.Padding) = (Spacing, Padding);
        (stack.SizesWidth, stack.SizesHeight) = (ChildControlWidth, ChildControlHeight);
        (stack.SpreadWidth, stack.SpreadHeight) = (ChildForceExpandWidth, ChildForceExpandHeight);
    }
}

/// <summary>Spacing, cell size and order of a grid.</summary>
public sealed class GridSettings : ILayoutSettings<Grid>
{
    [Authored] public Insets Padding;
    [Authored] public Vector2 CellSize = new(100), Spacing;
    [Authored] public Vector2 StartCorner = new(0, 1), ChildAlignment = new(0, 1);
    [Authored] public Axis StartAxis = Axis.Right;

    /// <summary>Fixed number of columns or rows. If both are 0, each line has as many cells as fit.</summary>
    [Authored] public int Columns, Rows;

    public void ApplyTo(Grid grid)
    {
        (grid.Padding, grid.Gap, grid.Cell) = (Padding, Spacing, CellSize);
        (grid.Corner, grid.Align, grid.Axis) = (StartCorner, ChildAlignment, StartAxis);
        (grid.Columns, grid.Rows) = (Columns, Rows);
    }
}
