using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Arranges its children in cells of equal size, line by line.</summary>
[PackSafe]
public sealed class Grid : ChildArranger
{
    [Authored]
    public Vector2 Cell
    {
        get;
        set => Set(ref field, value);
    } = new(100);

    [Authored]
    public Vector2 Gap
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Fixed number of columns or rows. If both are 0, each line has as many cells as fit.</summary>
    [Authored]
    public int Columns
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public int Rows
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Direction of a line. Right fills row by row, and down fills column by column.</summary>
    [Authored]
    public Axis Axis
    {
        get;
        set => Set(ref field, value);
    } = Axis.Right;

    /// <summary>Corner of the grid in which the first cell is. (0, 1) is the upper left.</summary>
    [Authored]
    public Vector2 StartCorner
    {
        get;
        set => Set(ref field, value);
    } = new(0, 1);

    public override SizeRequest GetSizeRequest(Axis axis)
    {
        var count = CountCells();
        var (least, preferred) = (CountLines(axis, count), CountLines(axis, count));
        // While the width is not known yet, a grid without fixed lines requests about as many columns as rows, and at
        // least one column.
        if (axis == Axis.Horizontal && Columns <= 0 && Rows <= 0)
        {
            least = Math.Min(count, 1);
            preferred = (int)MathF.Ceiling(MathF.Sqrt(count));
        }
        return new(Length(least), Length(preferred), 0);

        float Length(int cells) => Padding.Get(axis) + GetLength(axis, cells);
    }

    internal override bool SetsChildSize(Axis axis) => true;

    private protected override void Arrange(Axis axis)
    {
        var count = CountCells();
        Arrange(axis, count);
        // With columns that are filled downwards, their number depends on the height, which is only known now.
        if (axis == Axis.Vertical && Axis == Axis.Down)
            Arrange(Axis.Horizontal, count);
    }

    private void Arrange(Axis axis, int count)
    {
        var lines = CountLines(axis, count);
        var perLine = CountLines(Axis, count);
        var start = (InnerSize(axis) - GetLength(axis, lines)) * SpareShareBefore(axis);
        var step = Cell.Get(axis) + Gap.Get(axis);
        var reversed = axis == Axis.Horizontal ? StartCorner.X > 0.5f : StartCorner.Y < 0.5f;
        for (int i = 0, at = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child)
                continue;
            var place = axis == Axis ? at % perLine : at / perLine;
            PlaceChild(child, axis, start + (reversed ? lines - 1 - place : place) * step, Cell.Get(axis));
            at++;
        }
    }

    /// <summary>Returns the number of columns (horizontal) or rows (vertical) that the cells need.</summary>
    private int CountLines(Axis axis, int count)
    {
        if (count == 0)
            return 0;
        var (along, most) =
            Columns > 0 ? (Axis.Horizontal, Columns)
            : Rows > 0 ? (Axis.Vertical, Rows)
            : (Axis, CountFittingCells(Axis));
        most = Math.Clamp(most, 1, count);
        return axis == along ? most : (count + most - 1) / most;
    }

    /// <summary>
    /// Returns how many cells fit. A tiny tolerance is added, because a rounding error must not remove a cell that fits
    /// exactly.
    /// </summary>
    private int CountFittingCells(Axis axis) =>
        (int)((InnerSize(axis) + Gap.Get(axis) + 0.001f) / Math.Max(Cell.Get(axis) + Gap.Get(axis), 0.001f));

    private float GetLength(Axis axis, int cells) =>
        cells > 0 ? cells * Cell.Get(axis) + (cells - 1) * Gap.Get(axis) : 0;

    private int CountCells()
    {
        var count = 0;
        for (var i = 0; i < Node.Children.Count; i++)
            if (ChildAt(i) is not null)
                count++;
        return count;
    }
}
