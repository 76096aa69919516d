/*
 * Builds one row per option, sizes the card to them, places it by the button and scrolls to the
 * current option, all within Show. A tap on a row goes to Choose and a tap beside the card to
 * OnClick; both destroy the node, so an instance serves for one opening.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>The list of a <see cref="DropDownList"/>, over everything else. It is as wide as its texts; a tap beside it closes it.</summary>
public sealed class OpenList : Component, IClick
{
    private const float Gap = 6, Margin = 24;

    [Authored] private Box _card = null!;
    [Authored] private ScrollArea _area = null!;
    [Authored] private Asset<TextRow> _row;

    public void Show(DropDownList list)
    {
        var (widest, height) = (list.Box.Size.X, 0f);
        for (var i = 0; i < list.Options.Count; i++)
        {
            var (row, value) = (_row.Value.Copy(_area.Content!), i);
            row.Show(list.Options[i], () => Choose(list, value));
            row.IsCurrent = i == list.Value;
            // The card is wider than the scroll area by its border, so that difference is added to
            // the width of the text.
            widest = MathF.Max(widest, row.FullWidth + _card.Size.X - _area.Box.Size.X);
            height += row.Box.Size.Y;
        }
        Place(list.Box, new(widest, height + _card.Size.Y - _area.Box.Size.Y));
        _card.LayOutNow();
        ShowRow(list.Value, list.Options.Count);
    }

    void IClick.OnClick(Pointer pointer) => Node.Destroy();

    private void Choose(DropDownList list, int value)
    {
        Node.Destroy();
        list.Value = value;
    }

    /// <summary>Below the button and along its right edge, as far as the screen allows.</summary>
    private void Place(Box button, Vector2 size)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        button.Corners(corners);
        var (low, high, room) = (Box.ToLocal(corners[0]), Box.ToLocal(corners[2]), Box.Rect);
        // Limiting the size first keeps both ranges below in order. With a card larger than the
        // room, the minimum would exceed the maximum and Clamp would throw.
        size = Vector2.Min(size, room.Size - new Vector2(2 * Margin));
        var right = Math.Clamp(high.X, room.Left + Margin + size.X, room.Right - Margin);
        var top = Math.Clamp(low.Y - Gap, room.Bottom + Margin + size.Y, room.Top - Margin);
        _card.ExtraSize = size;
        _card.Offset = new(right - room.Right, top - room.Top);
    }

    private void ShowRow(int index, int count)
    {
        // Position 1 is the top and 0 the bottom: with five options, index 1 gives 0.75. A single
        // option would divide by zero.
        if (count > 1) _area.Position = new(0, 1 - (float)index / (count - 1));
    }
}
