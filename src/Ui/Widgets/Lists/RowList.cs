using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A list of any length that only creates the visible rows and reuses them. It needs a <see cref="ScrollArea"/> on the
/// same node. Rows are placed one after another in the content of this area, and keep the other dimension of their
/// template.
/// </summary>
[PackSafe]
public partial class RowList : Component, ISizeHook, ILateFrameHook
{
    private sealed class CreatedRow(Component row, Component template)
    {
        public readonly Component Row = row;
        public readonly Component Template = template;
        public int Index;
    }

    /// <summary>
    /// Unused rows are moved this far away from the list, because deactivating them at once would take too long for one
    /// frame.
    /// </summary>
    private const float UnusedRowOffset = 100_000;

    // Limits for values from downloaded templates. Otherwise these could make the list create all its rows at once.
    private const float MinRowLength = 1;
    private const float MaxAheadDistance = 1000;

    private readonly List<CreatedRow> _activeRows = new(32);
    private readonly List<CreatedRow> _unusedRows = new(32);
    private readonly RowPositions _positions = new();
    private IRowSource? _source;
    private ScrollArea? _area;
    private float _lastScrollOffset = float.NaN;
    private Vector2 _measuredSize;

    /// <summary>Direction of the list.</summary>
    [Authored]
    public Axis Axis { get; set; } = Axis.Vertical;

    /// <summary>Space before the first row, between two rows, and after the last row.</summary>
    [Authored]
    public float Before { get; set; }

    [Authored]
    public float Gap { get; set; }

    [Authored]
    public float After { get; set; }

    /// <summary>Distance beyond both ends of the view in which rows are already created.</summary>
    [Authored]
    public float Ahead { get; set; } = 40;

    /// <summary>Whether the list always stops at the start of a row.</summary>
    [Authored]
    public bool Snaps { get; set; }

    public ScrollArea Area =>
        _area ??= Node.Get<ScrollArea>()
            ?? throw new InvalidOperationException($"{this} needs a ScrollArea on the same node");

    public int Count => _positions.Count;

    /// <summary>All current rows with their index, in no particular order.</summary>
    public IEnumerable<(int Index, Component Row)> ActiveRows => _activeRows.Select(one => (one.Index, one.Row));

    /// <summary>Shows the rows of a source, from the start of the list or from the current scroll position.</summary>
    public void Show(IRowSource source, bool keepPlace = false)
    {
        _source = source;
        if (!keepPlace)
            Area.ScrollOffset = default;
        Refresh();
    }

    /// <summary>Reads the number, lengths and contents of all rows again. The scroll position stays the same.</summary>
    public void Refresh()
    {
        _move?.Stop();
        _measuredSize = Box.Size;
        _positions.Measure(_source, LengthOf, Before, Math.Max(Gap, 0), After);
        Area.Content!.SetSize(Axis, _positions.Total);
        for (var i = _activeRows.Count - 1; i >= 0; i--)
            if (_activeRows[i] is var one && (one.Index >= Count || one.Template != _source!.TemplateOf(one.Index)))
                DeactivateRow(i);
        foreach (var one in _activeRows)
            _source!.Fill(one.Row, one.Index);
        Update(); // if the list is shorter now, the scroll area corrects its position later
    }

    /// <summary>Returns the row with this index, or null if it is not visible.</summary>
    public Component? RowAt(int index)
    {
        foreach (var one in _activeRows)
            if (one.Index == index)
                return one.Row;
        return null;
    }

    /// <summary>Destroys all rows. They are created again when the list shows something.</summary>
    public void Clear()
    {
        _source = null;
        _move?.Stop();
        _positions.Measure(null, LengthOf, Before, 0, After);
        foreach (var one in _activeRows.Concat(_unusedRows))
            one.Row.Node.Destroy();
        _activeRows.Clear();
        _unusedRows.Clear();
        Area.Content!.SetSize(Axis, _positions.Total);
    }

    protected override void OnCreated() => Area.Changed += OnScrolled;

    /// <summary>
    /// Updates the rows after scrolling. Waits if the size of the list has just changed, because some rows may still
    /// have their old length.
    /// </summary>
    private void OnScrolled()
    {
        if (_measuredSize == Box.Size || _move is { Active: true })
            Update();
    }

    /// <summary>Measures the rows again, because some are as long as the view, for example pages.</summary>
    void ISizeHook.OnSizeChanged()
    {
        if (_source is null)
            return;
        if (_move is { Active: true })
            Update();
        else
            Refresh();
    }

    /// <summary>Deactivates unused rows as soon as the list has stopped.</summary>
    void ILateFrameHook.OnLateFrame()
    {
        if (Snaps)
            Snap();
        if (_lastScrollOffset != ScrollOffset || _move is { Active: true })
        {
            _lastScrollOffset = ScrollOffset;
            return;
        }
        foreach (var one in _unusedRows)
            one.Row.Node.Active = false;
    }

    private float ScrollOffset => Area.ScrollOffset.Get(Axis);
    private float ViewLength => ((Area.Content!.Parent as Box) ?? Box).Size.Get(Axis);

    private float LengthOf(int index) =>
        Math.Max(_source!.LengthOf(index) ?? _source.TemplateOf(index).Box.Size.Get(Axis), MinRowLength);

    private void Update()
    {
        if (_source is null)
            return;
        var room = ViewLength;
        if (Count == 0 || room <= 0)
        {
            for (var i = _activeRows.Count - 1; i >= 0; i--)
                DeactivateRow(i);
            return;
        }
        var (from, ahead) = (ScrollOffset, Math.Clamp(Ahead, 0, MaxAheadDistance) + _positions.MaxShift);
        var (first, last) = (_positions.IndexAt(from - ahead), _positions.IndexAt(from + room + ahead));
        for (var i = _activeRows.Count - 1; i >= 0; i--)
            if (!IsWanted(_activeRows[i].Index))
                DeactivateRow(i);
        for (var index = first; index <= last; index++)
            EnsureRow(index);
        if (_positions.MovingRow >= 0)
            EnsureRow(_positions.MovingRow);
        foreach (var one in _activeRows)
            PlaceRow(one);

        bool IsWanted(int index) => (index >= first && index <= last) || index == _positions.MovingRow;
    }

    private void EnsureRow(int index)
    {
        if (RowAt(index) is not null)
            return;
        var template = _source!.TemplateOf(index);
        var found = _unusedRows.Count - 1;
        while (found >= 0 && _unusedRows[found].Template != template)
            found--;
        CreatedRow one;
        if (found >= 0)
        {
            one = _unusedRows[found];
            _unusedRows.RemoveAt(found);
        }
        else
            one = new(template.Copy(Area.Content), template);
        one.Index = index;
        _activeRows.Add(one);
        one.Row.Node.Active = true;
        _source.Fill(one.Row, index);
    }

    private void PlaceRow(CreatedRow one)
    {
        var (start, length) = (_positions.Start(one.Index), _positions.Length(one.Index));
        one.Row.Box.Place(Axis == Axis.Vertical ? Edge.Top : Edge.Left, start, length);
    }

    private void DeactivateRow(int i)
    {
        var one = _activeRows[i];
        _activeRows.RemoveAt(i);
        _unusedRows.Add(one);
        _source?.Release(one.Row);
        one.Row.Box.Place(Axis == Axis.Vertical ? Edge.Top : Edge.Left, -UnusedRowOffset, one.Row.Box.Size.Get(Axis));
    }
}
