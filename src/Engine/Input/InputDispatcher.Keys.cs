using System.Numerics;

namespace KivoChess.Engine;

/// <summary>This part lets keys click buttons and scroll lists, and chooses the mouse cursor.</summary>
public sealed partial class InputDispatcher
{
    private double _lastKeyClickTime = double.NegativeInfinity;

    /// <summary>Whether the pointer is over a component that a click would affect now.</summary>
    public bool IsOverClickable { get; private set; }

    /// <summary>
    /// Clicks a button for a key, if a pointer could click it now. Returns whether the button was clicked. A second key
    /// press that follows at once is ignored, like the second half of a double click.
    /// </summary>
    public bool Click(Button button)
    {
        if (!IsReachableByClick(button.Box) || !button.CanClick)
            return false;
        if (TryStartKeyClick(button))
            Notify<IClick>(button, static (handler, pointer) => handler.OnClick(pointer));
        return true;
    }

    /// <summary>
    /// Saves the time of a click by key. Returns false if it follows another one so quickly that it was not intended.
    /// </summary>
    private bool TryStartKeyClick(Button button)
    {
        var seconds = _world.Clock.RealNow - _lastKeyClickTime;
        _lastKeyClickTime = _world.Clock.RealNow;
        return seconds >= Math.Max(BackRepeatSeconds, button.DoubleClickSeconds);
    }

    /// <summary>
    /// Clicks the main button with Enter or Space, and scrolls with the arrow keys, Page Up, Page Down, Home and End.
    /// Returns whether the key was used.
    /// </summary>
    private bool UseKey(Key key)
    {
        if (key is Key.Enter or Key.Space)
        {
            foreach (var button in _world.All<Button>())
                if (button.IsMain && (Click(button) || TryKeepEarlyClick(button)))
                    return true;
            return false;
        }
        if (
            key
            is not (Key.Left or Key.Right or Key.Up or Key.Down or Key.PageUp or Key.PageDown or Key.Home or Key.End)
        )
            return false;
        foreach (var area in _world.All<IKeyScroll>().Reverse())
            if (area is Component { Node: Box box } && IsReachableByClick(box) && area.OnScrollKey(key))
                return true;
        return false;
    }

    /// <summary>Returns whether a click in the middle of a box would reach the box or a node in it.</summary>
    private bool IsReachableByClick(Box box) => IsInside(Hit(GetPixel(box, box.Rect.Center)), box);

    private static bool IsInside(Node? node, Node outer)
    {
        for (; node is not null; node = node.Parent)
            if (node == outer)
                return true;
        return false;
    }

    /// <summary>Returns the pixel of the screen at a point in the box's own space.</summary>
    private Vector2 GetPixel(Box box, Vector2 point) =>
        _world.Camera.ToPixels(new(Vector2.Transform(point, box.ToWorld), 0));

    private void UpdateCursor()
    {
        var isHand = false;
        for (var i = 0; i < _hovered.Count; i++)
            if (_hovered[i] is IClickTarget { CanClick: true } and Component { On: true })
                isHand = true;
        if (isHand == IsOverClickable)
            return;
        IsOverClickable = isHand;
        if (_world.HasWindow)
            _world.Window.Cursor = isHand ? Cursor.Hand : Cursor.Arrow;
    }
}
