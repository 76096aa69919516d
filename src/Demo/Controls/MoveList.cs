using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// A list of moves, with one of them marked as the current one. A tap on a move raises <see cref="Clicked"/>.
/// </summary>
public sealed class MoveList : Component, ISizeHook
{
    [Authored]
    private ScrollArea _area = null!;

    [Authored]
    private Asset<TextRow> _row;

    private readonly List<TextRow> _rows = [];

    public event Action<int>? Clicked;

    /// <summary>Index of the current move, or null if it is not in this list.</summary>
    public int? Current
    {
        get;
        set
        {
            if (field is { } old)
                _rows[old].IsCurrent = false;
            field = value >= 0 && value < _rows.Count ? value : null;
            if (field is { } now)
                _rows[now].IsCurrent = true;
        }
    }

    public void Clear() => TruncateTo(0);

    public void TruncateTo(int count)
    {
        if (Current >= count)
            Current = null;
        foreach (var row in _rows.Skip(count))
            row.Node.Destroy();
        if (count < _rows.Count)
            _rows.RemoveRange(count, _rows.Count - count);
    }

    /// <param name="isBranch">Whether this is the move of the game after which a variation begins.</param>
    public void Add(string move, bool isBranch = false)
    {
        var (row, place) = (_row.Value.Copy(_area.Content!), _rows.Count);
        row.Show(move, () => Clicked?.Invoke(place), isBranch);
        _rows.Add(row);
    }

    /// <summary>Scrolls a move to the top of the list, as far as possible.</summary>
    public void ScrollTo(int index)
    {
        Box.LayOutNow();
        var hidden = _area.Content!.Size.Y - _area.Box.Size.Y;
        if (hidden > 0 && index < _rows.Count)
            _area.Position = new(0, 1 - Math.Clamp(Math.Max(0, index) * _rows[0].Box.Size.Y / hidden, 0, 1));
    }

    /// <summary>Scrolls to the current move if it is no longer visible in a smaller window.</summary>
    void ISizeHook.OnSizeChanged()
    {
        if (Current is not { } place)
            return;
        var (height, top) = (_rows[place].Box.Size.Y, _area.ScrollOffset.Y);
        if (place * height < top || (place + 1) * height > top + _area.Box.Size.Y)
            ScrollTo(place);
    }
}
