using System.Numerics;

namespace KivoChess.Engine;

/// <summary>This part turns a press and its release into a click or a drag.</summary>
public sealed partial class InputDispatcher
{
    private void PressAt(Vector2 at)
    {
        if (Pointer.Pressed)
            EndPressAndDrag(); // the release was not reported
        _world.Log.Notify(Pressing, static listener => listener());
        MoveTo(at);
        Hover();
        Pointer.PressPosition = at;
        Pointer.Pressed = true;
        var hit = HitOrEarlyButton(at);
        _dragNode = FindHandlerNode<IDrag>(hit);
        if (IsUnintendedRepeat(hit, at))
            return;
        if (!IsAtLastClick(at))
            _lastClick = default;
        _world.Keyboard.OnPointerPress(hit);
        if (IsPressIntercepted(hit))
            return;
        _pressedNode = FindHandlerNode<IPress>(hit);
        _clickNode = FindHandlerNode<IClick>(hit);
        Collect(_pressedNode, _pressed);
        Notify(_pressed, static (handler, pointer) => handler.OnPress(pointer), onlyActive: true);
    }

    /// <summary>
    /// Returns whether a press is the second part of a double click and must be ignored. It could otherwise hit a
    /// component that has appeared after the first click. Each button decides how soon it can be clicked again.
    /// </summary>
    internal bool IsUnintendedRepeat(Node? hit, Vector2 at)
    {
        if (_lastClick.Node is not { } clicked || !IsAtLastClick(at))
            return false;
        var seconds =
            FindHandlerNode<IClick>(hit) == clicked
                ? clicked.Get<Button>()?.DoubleClickSeconds ?? 0
                : DoubleClickSeconds;
        return _world.Clock.RealNow - _lastClick.Time < seconds;
    }

    private bool IsAtLastClick(Vector2 at) =>
        Vector2.Distance(at, _lastClick.At) <= DragThreshold * _world.Screen.Scale;

    private bool IsPressIntercepted(Node? hit)
    {
        var caught = false;
        for (
            var node = FindHandlerNode<IPressInterceptor>(hit);
            node is not null;
            node = FindHandlerNode<IPressInterceptor>(node.Parent)
        )
        {
            List<IPressInterceptor> handlers = [];
            Collect(node, handlers);
            Notify(handlers, (handler, pointer) => caught |= handler.TryInterceptPress(pointer), onlyActive: true);
        }
        return caught;
    }

    private void ReleaseAt(Vector2 at)
    {
        if (!Pointer.Pressed)
            return;
        MoveTo(at);
        var clicked =
            _clickNode is not null && FindHandlerNode<IClick>(HitOrEarlyButton(at)) == _clickNode ? _clickNode : null;
        EndPressAndDrag();
        if (clicked is null)
            return;
        if (clicked.Get<Button>() is { } button && IsEarly(button))
            _earlyClick = (button, Pointer.PositionIn(button.Box));
        else
            Click(clicked, at);
    }

    private void Click(Node clicked, Vector2 at)
    {
        _earlyClick = null;
        _lastClick = (clicked, at, _world.Clock.RealNow);
        List<IClick> handlers = [];
        Collect(clicked, handlers);
        Notify(handlers, static (handler, pointer) => handler.OnClick(pointer), onlyActive: true);
    }

    /// <summary>
    /// Ends press and drag. Calls all handlers that were called for the start, even if they have been disabled since.
    /// </summary>
    private void EndPressAndDrag()
    {
        Pointer.Pressed = false;
        _clickNode = _dragNode = null;
        EndPress();
        Notify(_dragging, static (handler, pointer) => handler.OnDragEnd(pointer), onlyActive: false);
        _dragging.Clear();
    }

    private void EndPress()
    {
        Notify(_pressed, static (handler, pointer) => handler.OnRelease(pointer), onlyActive: false);
        _pressed.Clear();
        _pressedNode = null;
    }

    /// <summary>
    /// Starts a drag. Handlers are called from the innermost one outwards, as long as each passes the drag on. Ends the
    /// press of other components.
    /// </summary>
    private void BeginDrag()
    {
        var node = FindHandlerNode<IDrag>(_dragNode); // the node that was found at the press may have been disabled
        _dragNode = null;
        if (node is null)
            return;
        _clickNode = null;
        if (node != _pressedNode)
            EndPress();
        while (node is not null)
        {
            var above = FindHandlerNode<IDrag>(node.Parent);
            var handedOn = false;
            List<IDrag> handlers = [];
            Collect(node, handlers);
            foreach (var handler in handlers)
            {
                if (handler is not Component { On: true })
                    continue; // the previous handler may have disabled this one
                Pointer.CanPassOn = above is not null;
                Pointer.IsPassedOn = false;
                Notify(handler, static (handler, pointer) => handler.OnDragBegin(pointer));
                if (Pointer.IsPassedOn)
                    handedOn = true;
                else
                    _dragging.Add(handler);
            }
            Pointer.CanPassOn = false;
            node = handedOn ? above : null;
        }
    }
}
