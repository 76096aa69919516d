namespace KivoChess.Engine;

public enum ButtonState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>
/// A button, which tints a visual depending on its state. Buttons with another look override <see cref="ShowState"/>. A
/// disabled button still takes touches.
/// </summary>
[PackSafe]
public class Button : Component, IPress, IClick, IClickTarget, IFrameHook
{
    private Action? _clicked;
    private ButtonState _shownState;
    private bool _isPressed;
    private bool _isHovered;
    private HoverLook? _hoverLook;

    [Authored]
    private Visual? _target;

    [Authored]
    private Color _normalTint = Color.White;

    [Authored]
    private Color _highlightedTint = Color.White;

    [Authored]
    private Color _selectedTint = Color.White;

    [Authored]
    private Color _pressedTint = Color.White.WithAlpha(0.92f);

    [Authored]
    private Color _disabledTint = Color.White.WithAlpha(0.5f);

    /// <summary>Duration of a change of the tint.</summary>
    [Authored]
    public float FadeSeconds { get; set; } = 0.08f;

    /// <summary>Whether the button itself is enabled. Groups above can disable it too.</summary>
    [Authored]
    public bool Interactable { get; set; } = true;

    /// <summary>
    /// Time after a click in which another one is ignored. A quarter of a second is enough for buttons that open
    /// another screen, because experienced players click three times a second. Buttons that spend something need
    /// longer, for players with slow hands. With 0 each click counts, as on a switch.
    /// </summary>
    [Authored]
    public float DoubleClickSeconds { get; set; }

    /// <summary>Whether Enter and Space click the button. Each screen has at most one such button.</summary>
    [Authored]
    public bool IsMain { get; set; }

    /// <summary>
    /// Whether a click does nothing at the moment, although the button looks as usual. The mouse pointer is not a hand
    /// then.
    /// </summary>
    public bool IgnoresClicks { get; set; }

    /// <summary>Whether a click has an effect now.</summary>
    public bool CanClick =>
        Interactable && !IgnoresClicks && !Selected && _clicked is not null && Group.AllowsInput(Node);

    /// <summary>Whether the button is the selected one among several.</summary>
    [Authored]
    public bool Selected { get; set; }

    /// <summary>Visual that is tinted. By default the first one on the same node that is no shadow.</summary>
    public Visual? Target =>
        _target ??= Node.Components.OfType<Visual>().FirstOrDefault(visual => visual is not Shadow);

    public ButtonState State =>
        !Interactable || !Group.AllowsInput(Node) ? ButtonState.Disabled
        : _isPressed && _isHovered ? ButtonState.Pressed
        : Selected ? ButtonState.Selected
        : _isHovered && CanClick ? ButtonState.Highlighted
        : ButtonState.Normal;

    /// <summary>
    /// Raised when the button is clicked. A listener that is removed during a click is not called any more.
    /// </summary>
    public event Action Clicked
    {
        add => _clicked += value;
        remove => _clicked -= value;
    }

    public void RemoveClickListeners() => _clicked = null;

    public Color TintOf(ButtonState state) => Tint(state);

    public void SetTint(ButtonState state, Color tint)
    {
        Tint(state) = tint;
        if (On && _shownState == state)
            ShowState(state, instant: true);
    }

    private ref Color Tint(ButtonState state)
    {
        switch (state)
        {
            case ButtonState.Highlighted:
                return ref _highlightedTint;
            case ButtonState.Pressed:
                return ref _pressedTint;
            case ButtonState.Selected:
                return ref _selectedTint;
            case ButtonState.Disabled:
                return ref _disabledTint;
            default:
                return ref _normalTint;
        }
    }

    /// <summary>Shows a state. Called when the state has changed, and when the button appears.</summary>
    protected virtual void ShowState(ButtonState state, bool instant) =>
        Target?.CrossFadeTint(Tint(state), instant ? 0 : FadeSeconds);

    /// <summary>Node with the visible part of the button, which is shaded under the mouse pointer.</summary>
    protected virtual Node Face => Node;

    protected override void OnActivated() => Show(instant: true);

    protected override void OnDeactivated() => _isPressed = _isHovered = false;

    /// <summary>Checks the state in each frame, because groups, code and the pointer can all change it.</summary>
    void IFrameHook.OnFrame()
    {
        if (State != _shownState)
            Show(instant: false);
    }

    private void Show(bool instant)
    {
        _shownState = State;
        ShowState(_shownState, instant);
        if (_shownState == ButtonState.Highlighted && _highlightedTint == _normalTint)
            (_hoverLook ??= new()).Show(Face, Target, _normalTint, FadeSeconds);
        else
            _hoverLook?.Hide(Target, instant ? 0 : FadeSeconds);
    }

    void IHover.OnEnter(Pointer pointer) => _isHovered = true;

    void IHover.OnLeave(Pointer pointer) => _isHovered = false;

    void IPress.OnPress(Pointer pointer) => _isPressed = _isHovered = true;

    void IPress.OnRelease(Pointer pointer) => _isPressed = false;

    void IClick.OnClick(Pointer pointer)
    {
        if (State == ButtonState.Disabled)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(_clicked))
        {
            if (!IsRegistered(listener))
                continue;
            try
            {
                listener();
            }
            catch (Exception problem)
            {
                World.Log.Error(problem, this);
            }
        }
    }

    private bool IsRegistered(Action listener)
    {
        foreach (var one in Delegate.EnumerateInvocationList(_clicked))
            if (one == listener)
                return true;
        return false;
    }
}
