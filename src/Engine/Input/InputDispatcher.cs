using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Finds the touched components and calls their handlers. Events wait here until their step of the frame. There is one
/// pointer, and only its left button touches components, as on a phone. See <see cref="RightPressed"/> for the right
/// one.
/// </summary>
public sealed partial class InputDispatcher : IInputSink
{
    /// <summary>In units. A tap may move the finger up to this distance.</summary>
    private const float DragThreshold = 8;

    /// <summary>Maximum time between the two parts of a double click, or of pressing Escape twice.</summary>
    private const double DoubleClickSeconds = 0.5;

    /// <summary>
    /// Maximum time between two presses of Escape of which the second is ignored. Shorter than for clicks, because
    /// experienced players close several windows quickly.
    /// </summary>
    private const double BackRepeatSeconds = 0.25;

    private enum Kind
    {
        Move,
        Press,
        Release,
        RightPress,
        Wheel,
        Back,
        Key,
        Text,
        Leave,
    }

    private readonly record struct Event(
        Kind Kind,
        Vector2 At = default,
        Vector2 Steps = default,
        Key Key = default,
        Modifiers Held = default,
        string Text = ""
    );

    private readonly World _world;
    private readonly List<Event> _events = [];
    private readonly List<Key> _keys = [];
    private readonly List<IHover> _hovered = [];
    private readonly List<IPress> _pressed = [];
    private readonly List<IDrag> _dragging = [];
    private Node? _hoveredNode;
    private Node? _pressedNode;
    private Node? _clickNode;
    private Node? _dragNode;
    private bool _isInside;

    /// <summary>
    /// Node, position and time of the last click. Reset after a short time, so that the old screen is not kept in
    /// memory, and when another position is pressed.
    /// </summary>
    private (Node? Node, Vector2 At, double Time) _lastClick;
    private double _lastBackTime = double.NegativeInfinity;

    internal InputDispatcher(World world)
    {
        _world = world;
        Pointer = new(world);
    }

    public Pointer Pointer { get; }

    /// <summary>Whether Escape or the mouse's back button was pressed in this frame.</summary>
    public bool BackPressed { get; private set; }

    /// <summary>Whether <see cref="BackPressed"/> follows a previous press so soon that it may be unintended.</summary>
    public bool BackPressedAgain { get; private set; }

    /// <summary>Whether the right mouse button was pressed in this frame.</summary>
    public bool RightPressed { get; private set; }

    /// <summary>Keys that were pressed in this frame, in order. Empty if a component has the keyboard.</summary>
    public IReadOnlyList<Key> Keys => _keys;

    /// <summary>
    /// Whether several fingers can touch the screen at the same time. Some of the game's windows switch this off while
    /// they are open. It has no effect on a mouse.
    /// </summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>
    /// Raised when the pointer is pressed anywhere. Raised before the touched component is searched, so that a listener
    /// can remove a popup that would otherwise take the touch.
    /// </summary>
    public event Action? Pressing;

    public void Move(Vector2 at)
    {
        if (_events is [.., { Kind: Kind.Move }])
            _events[^1] = new(Kind.Move, at);
        else
            _events.Add(new(Kind.Move, at));
    }

    public void Press(Vector2 at, PointerButton button)
    {
        if (button != PointerButton.Middle)
            _events.Add(new(button == PointerButton.Left ? Kind.Press : Kind.RightPress, at));
    }

    public void Release(Vector2 at, PointerButton button)
    {
        if (button == PointerButton.Left)
            _events.Add(new(Kind.Release, at));
    }

    public void Wheel(Vector2 at, Vector2 steps) => _events.Add(new(Kind.Wheel, at, steps));

    public void Back() => _events.Add(new(Kind.Back));

    public void Press(Key key, Modifiers held = Modifiers.None) => _events.Add(new(Kind.Key, Key: key, Held: held));

    public void Type(string text) => _events.Add(new(Kind.Text, Text: text));

    public void Leave() => _events.Add(new(Kind.Leave));

    internal void HandleEvents()
    {
        BackPressed = RightPressed = false;
        _keys.Clear();
        if (_world.Clock.RealNow - _lastClick.Time >= DoubleClickSeconds)
            _lastClick = default;
        var count = _events.Count;
        for (var i = 0; i < count; i++)
            HandleEvent(_events[i]);
        _events.RemoveRange(0, count);
        MakeEarlyClick();
        Hover();
        UpdateCursor();
    }

    private void HandleEvent(Event happened)
    {
        switch (happened.Kind)
        {
            case Kind.Move:
                MoveTo(happened.At);
                break;
            case Kind.Press:
                PressAt(happened.At);
                break;
            case Kind.Release:
                ReleaseAt(happened.At);
                break;
            case Kind.RightPress:
                MoveTo(happened.At);
                RightPressed = _world.SystemPageBackAction is null;
                break;
            case Kind.Wheel:
                TurnWheel(happened.At, happened.Steps);
                break;
            case Kind.Back:
                GoBack();
                break;
            case Kind.Key:
                if (_world.Keyboard.Press(happened.Key, happened.Held))
                    break;
                if (!UseKey(happened.Key))
                    _keys.Add(happened.Key);
                break;
            case Kind.Text:
                _world.Keyboard.Type(happened.Text);
                break;
            case Kind.Leave:
                LosePointer();
                break;
        }
    }

    private void LosePointer()
    {
        _isInside = false;
        Pointer.Lost = true;
        EndPressAndDrag();
        Pointer.Lost = false;
    }

    private void GoBack()
    {
        if (IsRepeatedBack)
            return;
        _earlyClick = null;
        BackPressedAgain = _world.Clock.RealNow - _lastBackTime < DoubleClickSeconds;
        _lastBackTime = _world.Clock.RealNow;
        if (_world.SystemPageBackAction is { } cover)
            _world.Log.Notify(cover, static back => back());
        else if (!_world.Keyboard.Release())
            BackPressed = true;
    }

    /// <summary>
    /// Whether another press of Escape would be ignored. A player who presses Escape twice means the window that was
    /// visible, not the one below it.
    /// </summary>
    internal bool IsRepeatedBack => _world.Clock.RealNow - _lastBackTime < BackRepeatSeconds;

    private void MoveTo(Vector2 at)
    {
        _isInside = true;
        if (at == Pointer.Position)
            return;
        Pointer.Delta = at - Pointer.Position;
        Pointer.Position = at;
        if (!Pointer.Pressed)
            return;
        if (_dragNode is not null && Vector2.Distance(at, Pointer.PressPosition) > DragThreshold * _world.Screen.Scale)
            BeginDrag();
        Notify(_dragging, static (handler, pointer) => handler.OnDrag(pointer), onlyActive: true);
    }

    private void TurnWheel(Vector2 at, Vector2 steps)
    {
        MoveTo(at);
        Pointer.Wheel = steps;
        for (var node = FindHandlerNode<IWheel>(Hit()); node is not null; )
        {
            var above = FindHandlerNode<IWheel>(node.Parent);
            Pointer.CanPassOn = above is not null;
            Pointer.IsPassedOn = false;
            List<IWheel> handlers = [];
            Collect(node, handlers);
            Notify(handlers, static (handler, pointer) => handler.OnWheel(pointer), onlyActive: true);
            node = Pointer.IsPassedOn ? above : null;
        }
        Pointer.CanPassOn = false;
        Pointer.IsPassedOn = false;
        Pointer.Wheel = default;
    }

    /// <summary>
    /// Updates the hovered components. Runs in each frame, because components can appear and disappear under a resting
    /// pointer.
    /// </summary>
    private void Hover()
    {
        var node = _isInside ? FindHandlerNode<IHover>(HitOrEarlyButton(Pointer.Position)) : null;
        if (node == _hoveredNode)
            return;
        Notify(_hovered, static (handler, pointer) => handler.OnLeave(pointer), onlyActive: false);
        _hovered.Clear();
        _hoveredNode = node;
        Collect(node, _hovered);
        Notify(_hovered, static (handler, pointer) => handler.OnEnter(pointer), onlyActive: true);
    }

    /// <summary>
    /// Returns the node of the first visual that a touch reaches. Windows with a closed <see cref="TouchGate"/> are
    /// skipped.
    /// </summary>
    private Node? Hit() => Hit(Pointer.Position);

    internal Node? Hit(Vector2 at)
    {
        var world = _world.Camera.FromPixels(at);
        foreach (var visual in _world.Renderer.FindTouched(new(world.X, world.Y)))
            if (TouchGate.AllowsTouches(visual.Node))
                return visual.Node;
        return null;
    }

    /// <summary>
    /// Returns the nearest node with an active handler of this type, starting at a node and going up.
    /// </summary>
    private static Node? FindHandlerNode<T>(Node? from)
        where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is T and Component { On: true })
                return node;
        return null;
    }

    private static void Collect<T>(Node? node, List<T> handlers)
        where T : class
    {
        for (var i = 0; i < node?.Components.Count; i++)
            if (node.Components[i] is T handler and Component { On: true })
                handlers.Add(handler);
    }

    private void Notify<T>(List<T> handlers, Action<T, Pointer> what, bool onlyActive)
        where T : class
    {
        foreach (var handler in handlers)
            if (onlyActive ? handler is Component { On: true } : handler.IsAlive())
                Notify(handler, what);
    }

    private void Notify<T>(T handler, Action<T, Pointer> what)
        where T : class
    {
        try
        {
            what(handler, Pointer);
        }
        catch (Exception problem)
        {
            _world.Log.Error(problem, handler);
        }
    }
}
