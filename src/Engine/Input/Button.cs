namespace KivoChess.Engine;

public enum ButtonState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>
/// Something to tap. It tints a visual by its state; a button that looks different otherwise overrides <see cref="ShowState"/>.
/// A disabled one still stops touches.
/// </summary>
[PackSafe]
public class Button : Component, IPress, IClick, IClickTarget, IFrameHook
{
    private Action? _clicked;
    private ButtonState _shownState;
    private bool _isPressed, _isHovered;
    private HoverLook? _hoverLook;

    [Authored] private Visual? _target;
    [Authored] private Color _normalTint = Color.White, _highlightedTint = Color.White, _selectedTint = Color.White;
    [Authored] private Color _pressedTint = Color.White.WithAlpha(0.92f), _disabledTint = Color.White.WithAlpha(0.5f);

    /// <summary>How long a change of tint takes.</summary>
    [Authored] public float FadeSeconds { get; set; } = 0.08f;

    /// <summary>The button's own switch; groups above can disable it too.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>
    /// So soon after a click, the next one means the same. A quarter is enough for what leads on: who knows the game clicks three times a second.
    /// What costs something waits longer, for slow hands. With 0 each click counts, as on a switch or the way to the next month.
    /// </summary>
    [Authored] public float DoubleClickSeconds { get; set; }

    /// <summary>Whether Enter and Space click the button. There is one main button to a screen.</summary>
    [Authored] public bool IsMain { get; set; }

    /// <summary>Whether a click does nothing at the moment, although the button looks as usual. There is no hand over it then.</summary>
    public bool IsIdle { get; set; }

    /// <summary>Whether a click does something now.</summary>
    public bool CanClick => Interactable && !IsIdle && !Selected && _clicked is not null && Group.AllowsInput(Node);

    /// <summary>Marks the button as the chosen one among several.</summary>
    [Authored] public bool Selected { get; set; }

    /// <summary>What is tinted: unless said, the first visual beside the button that is no shadow.</summary>
    public Visual? Target => _target ??= Node.Components.OfType<Visual>().FirstOrDefault(visual => visual is not Shadow);

    public ButtonState State =>
        !Interactable || !Group.AllowsInput(Node) ? ButtonState.Disabled
        : _isPressed && _isHovered ? ButtonState.Pressed
        : Selected ? ButtonState.Selected
        : _isHovered && CanClick ? ButtonState.Highlighted
        : ButtonState.Normal;

    /// <summary>Listeners that are taken off while a click is being told hear no more of it.</summary>
    public event Action Clicked { add => _clicked += value; remove => _clicked -= value; }

    public void ClearClicked() => _clicked = null;

    public Color TintOf(ButtonState state) => Tint(state);

    public void SetTint(ButtonState state, Color tint)
    {
        Tint(state) = tint;
        if (On && _shownState == state) ShowState(state, instant: true);
    }

    private ref Color Tint(ButtonState state)
    {
        switch (state)
        {
            case ButtonState.Highlighted: return ref _highlightedTint;
            case ButtonState.Pressed: return ref _pressedTint;
            case ButtonState.Selected: return ref _selectedTint;
            case ButtonState.Disabled: return ref _disabledTint;
            default: return ref _normalTint;
        }
    }

    /// <summary>Called when the state changed, and at once when the button appears.</summary>
    protected virtual void ShowState(ButtonState state, bool instant) => Target?.CrossFadeTint(Tint(state), instant ? 0 : FadeSeconds);

    /// <summary>Node with the visible part of the button, which is shaded under the mouse pointer.</summary>
    protected virtual Node Face => Node;

    protected override void OnActivated() => Show(instant: true);

    protected override void OnDeactivated() => _isPressed = _isHovered = false;

    /// <summary>Groups, code and pointer can all change the state, so it is asked for instead of told.</summary>
    void IFrameHook.OnFrame()
    {
        if (State != _shownState) Show(instant: false);
    }

    private void Show(bool instant)
    {
        _shownState = State;
        ShowState(_shownState, instant);
        if (_shownState == ButtonState.Highlighted && _highlightedTint == _normalTint) (_hoverLook ??= new()).Show(Face, Target, _normalTint, FadeSeconds);
        else _hoverLook?.Hide(Target, instant ? 0 : FadeSeconds);
    }

    void IHover.OnEnter(Pointer pointer) => _isHovered = true;
    void IHover.OnLeave(Pointer pointer) => _isHovered = false;
    void IPress.OnPress(Pointer pointer) => _isPressed = _isHovered = true;
    void IPress.OnRelease(Pointer pointer) => _isPressed = false;

    void IClick.OnClick(Pointer pointer)
    {
        if (State == ButtonState.Disabled) return;
        foreach (var listener in Delegate.EnumerateInvocationList(_clicked))
        {
            if (!IsRegistered(listener)) continue;
            try { listener(); }
            catch (Exception problem) { World.Log.Error(problem, this); }
        }
    }

    private bool IsRegistered(Action listener)
    {
        foreach (var one in Delegate.EnumerateInvocationList(_clicked))
            if (one == listener) return true;
        return false;
    }
}
