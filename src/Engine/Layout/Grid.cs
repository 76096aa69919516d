using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Cells of one size, line after line.</summary>
[PackSafe]
public sealed class Grid : ChildArranger
{
    [Authored] public Vector2 Cell { get; set => Set(ref field, value); } = new(100);
    [Authored] public Vector2 Gap { get; set => Set(ref field, value); }

    /// <summary>A fixed number of columns or rows. With neither, a line takes as many cells as fit.</summary>
    [Authored] public int Columns { get; set => Set(ref field, value); }
    [Authored] public int Rows { get; set => Set(ref field, value); }

    /// <summary>Right fills row by row, down fills column by column.</summary>
    [Authored] public Axis Axis { get; set => Set(ref field, value); } = Axis.Right;

    /// <summary>The corner where the first cell lies, as a fraction of the box from the lower left.</summary>
    [Authored] public Vector2 Corner { get; set => Set(ref field, value); } = new(0, 1);

    public override SizeWish Wish(Axis axis)
    {
        var count = CountCells();
        var (least, preferred) = (Lines(axis, count), Lines(axis, count));
        // While the width is still open, a free grid likes to be about square and can do with one column.
        if (axis == Axis.Horizontal && Columns <= 0 && Rows <= 0) (least, preferred) = (Math.Min(count, 1), (int)MathF.Ceiling(MathF.Sqrt(count)));
        return new(Length(least), Length(preferred), 0);

        float Length(int cells) => Padding.Get(axis) + Extent(axis, cells);
    }

    internal override bool Sizes(Axis axis) => true;

    private protected override void Arrange(Axis axis)
    {
        var count = CountCells();
        if (count == 0) return;
        var (columns, rows) = (Lines(Axis.Horizontal, count), Lines(Axis.Vertical, count));
        var alongRows = Axis == Axis.Horizontal;
        var perLine = alongRows ? columns : rows;
        var step = Cell.Get(axis) + Gap.Get(axis);
        var cells = axis == Axis.Horizontal ? columns : rows;
        var start = (FreeRoom(axis) - Extent(axis, cells)) * Before(axis);
        var reversed = axis == Axis.Horizontal ? Corner.X > 0.5f : Corner.Y < 0.5f;
        var at = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child) continue;
            var place = alongRows == (axis == Axis.Horizontal) ? at % perLine : at / perLine;
            if (reversed) place = cells - 1 - place;
            Put(child, axis, start + place * step, Cell.Get(axis));
            at++;
        }
    }

    /// <summary>How many columns (horizontal) or rows (vertical) the cells take.</summary>
    private int Lines(Axis axis, int count)
    {
        if (count == 0) return 0;
        var horizontal = axis == Axis.Horizontal;
        if (Columns > 0) return horizontal ? Math.Min(Columns, count) : Divide(count, Columns);
        if (Rows > 0) return horizontal ? Divide(count, Rows) : Math.Min(Rows, count);
        var fitting = Math.Clamp(Fitting(Axis), 1, count);
        return axis == Axis ? fitting : Divide(count, fitting);

        static int Divide(int cells, int perLine) => (cells + perLine - 1) / perLine;
    }

    /// <summary>A hair's breadth is added, because rounding must not cost a cell that fits exactly.</summary>
    private int Fitting(Axis axis) => (int)((FreeRoom(axis) + Gap.Get(axis) + 0.001f) / Math.Max(Cell.Get(axis) + Gap.Get(axis), 0.001f));

    private float Extent(Axis axis, int cells) => cells > 0 ? cells * Cell.Get(axis) + (cells - 1) * Gap.Get(axis) : 0;

    private int CountCells()
    {
        var count = 0;
        for (var i = 0; i < Node.Children.Count; i++)
            if (ChildAt(i) is not null) count++;
        return count;
    }
}
