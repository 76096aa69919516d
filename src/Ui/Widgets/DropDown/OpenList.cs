using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The open list of a <see cref="DropDownList"/>, above everything else and as wide as its texts. A tap beside it,
/// Escape or a new size of the window closes it. It can also be used with the arrow keys and Enter.
/// </summary>
public sealed class OpenList : Component, IClick, ITyping
{
    private const float Gap = 6;
    private const float Margin = 24;

    [Authored]
    private Box _card = null!;

    [Authored]
    private ScrollArea _area = null!;

    [Authored]
    private Asset<TextRow> _row;

    private readonly List<TextRow> _rows = [];
    private DropDownList _list = null!;
    private int _current;

    public void Show(DropDownList list)
    {
        _list = list;
        _current = list.Value;
        var (widest, height) = (list.Box.Size.X, 0f);
        for (var i = 0; i < list.Options.Count; i++)
        {
            var (row, value) = (_row.Value.Copy(_area.Content!), i);
            row.Show(list.Options[i], () => Choose(value));
            row.IsCurrent = i == _current;
            _rows.Add(row);
            widest = MathF.Max(widest, row.PreferredWidth + _card.Size.X - _area.Box.Size.X);
            height += row.Box.Size.Y;
        }
        PlaceCard(list.Box, new(widest, height + _card.Size.Y - _area.Box.Size.Y));
        _card.LayOutNow();
        ScrollToCurrent();
        World.Keyboard.GiveTo(this);
    }

    protected override void OnActivated() => World.Screen.Resized += Node.Destroy;

    protected override void OnDeactivated()
    {
        World.Screen.Resized -= Node.Destroy;
        World.Keyboard.TakeFrom(this);
    }

    void IClick.OnClick(Pointer pointer) => Node.Destroy();

    void ITyping.OnTypingEnd() => Node.Destroy();

    void ITyping.OnKey(Key key, Modifiers held)
    {
        if (key == Key.Enter)
            Choose(_current);
        else if (key is Key.Up or Key.Down && _rows.Count > 0)
        {
            _rows[_current].IsCurrent = false;
            _current = Math.Clamp(_current + (key == Key.Down ? 1 : -1), 0, _rows.Count - 1);
            _rows[_current].IsCurrent = true;
            ScrollToCurrent();
        }
    }

    private void Choose(int value)
    {
        Node.Destroy();
        _list.Value = value;
    }

    /// <summary>Places the list below the button, aligned with its right edge, but always inside the screen.</summary>
    private void PlaceCard(Box button, Vector2 size)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        button.Corners(corners);
        var (low, high, room) = (Box.ToLocal(corners[0]), Box.ToLocal(corners[2]), Box.Rect);
        size = Vector2.Min(size, room.Size - new Vector2(2 * Margin));
        var right = Math.Clamp(high.X, room.Left + Margin + size.X, room.Right - Margin);
        var top = Math.Clamp(low.Y - Gap, room.Bottom + Margin + size.Y, room.Top - Margin);
        _card.ExtraSize = size;
        _card.Offset = new(right - room.Right, top - room.Top);
    }

    private void ScrollToCurrent()
    {
        if (_rows.Count > 1)
            _area.Position = new(0, 1 - (float)_current / (_rows.Count - 1));
    }
}
