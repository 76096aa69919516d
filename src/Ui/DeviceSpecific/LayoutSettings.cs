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
    [Authored]
    public Vector2 AnchorMin = new(0.5f);

    [Authored]
    public Vector2 AnchorMax = new(0.5f);

    [Authored]
    public Vector2 Pivot = new(0.5f);

    [Authored]
    public Vector2 SizeDelta;

    [Authored]
    public Vector2 AnchoredPosition;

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
    [Authored]
    public float MinWidth = -1;

    [Authored]
    public float PreferredWidth = -1;

    [Authored]
    public float FlexibleWidth = -1;

    [Authored]
    public float MinHeight = -1;

    [Authored]
    public float PreferredHeight = -1;

    [Authored]
    public float FlexibleHeight = -1;

    [Authored]
    public int LayoutPriority;

    public void ApplyTo(SizeHint hint)
    {
        hint.MinWidth = MinWidth;
        hint.PreferredWidth = PreferredWidth;
        hint.FlexibleWidth = FlexibleWidth;
        hint.MinHeight = MinHeight;
        hint.PreferredHeight = PreferredHeight;
        hint.FlexibleHeight = FlexibleHeight;
        hint.Rank = LayoutPriority;
    }
}

/// <summary>Spacing and size rules of a row or column.</summary>
public record struct LayoutGroupSettings : ILayoutSettings<Stack>
{
    [Authored]
    public float Spacing;

    [Authored]
    public Insets Padding;

    [Authored]
    public bool ChildControlWidth;

    [Authored]
    public bool ChildControlHeight;

    [Authored]
    public bool ChildForceExpandWidth;

    [Authored]
    public bool ChildForceExpandHeight;

    public readonly void ApplyTo(Stack stack)
    {
        stack.Gap = Spacing;
        stack.Padding = Padding;
        stack.SizesWidth = ChildControlWidth;
        stack.SizesHeight = ChildControlHeight;
        stack.SpreadWidth = ChildForceExpandWidth;
        stack.SpreadHeight = ChildForceExpandHeight;
    }
}

/// <summary>Spacing, cell size and order of a grid.</summary>
public sealed class GridSettings : ILayoutSettings<Grid>
{
    [Authored]
    public Insets Padding;

    [Authored]
    public Vector2 CellSize = new(100);

    [Authored]
    public Vector2 Spacing;

    [Authored]
    public Vector2 StartCorner = new(0, 1);

    [Authored]
    public Vector2 ChildAlignment = new(0, 1);

    [Authored]
    public Axis StartAxis = Axis.Right;

    /// <summary>
    /// Fixed number of columns. If this and <see cref="Rows"/> are 0, each line has as many cells as fit.
    /// </summary>
    [Authored]
    public int Columns;

    /// <summary>Fixed number of rows.</summary>
    [Authored]
    public int Rows;

    public void ApplyTo(Grid grid)
    {
        grid.Padding = Padding;
        grid.Gap = Spacing;
        grid.Cell = CellSize;
        grid.StartCorner = StartCorner;
        grid.Align = ChildAlignment;
        grid.Axis = StartAxis;
        grid.Columns = Columns;
        grid.Rows = Rows;
    }
}
