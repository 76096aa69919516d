using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// An on/off switch. It changes as soon as it is touched, and ignores touches while its handle slides.
/// </summary>
public class KivoToggle : Component, IPress, IClickTarget
{
    private const float SwitchSeconds = 0.2f;

    [Authored]
    private Image _back = null!;

    [Authored]
    private Image _handle = null!;

    private Action<bool>? _onClick;
    private Tween? _slide;
    private float? _handleOffset; // distance of the handle from the middle, in either position
    private bool _state;

    /// <summary>Colours of the track behind the handle.</summary>
    [Authored]
    public Color EnableBackColor
    {
        get;
        set
        {
            field = value;
            ApplyState();
        }
    }

    [Authored]
    public Color DisableBackColor
    {
        get;
        set
        {
            field = value;
            ApplyState();
        }
    }

    public bool State
    {
        get => _state;
        set
        {
            _state = value;
            _slide?.Stop();
            _slide = new Sequence()
                .Then(_handle.Box.OffsetXTo(HandlePosition, SwitchSeconds))
                .With(_back.ColorTo(BackColor, SwitchSeconds))
                .RealTime();
        }
    }

    public void SetStartValue(bool state)
    {
        _state = state;
        ApplyState();
    }

    /// <summary>Sets the callback for changes by the player. It replaces the previous callback.</summary>
    public void Subscribe(Action<bool> onClick) => _onClick = onClick;

    public void Unsubscribe() => _onClick = null;

    /// <summary>Changes the switch as if the player had touched it.</summary>
    public void Press()
    {
        if (_slide is { Active: true })
            return;
        State = !State;
        _onClick?.Invoke(State);
    }

    void IPress.OnPress(Pointer pointer)
    {
        if (Group.AllowsInput(Node))
            Press();
    }

    void IPress.OnRelease(Pointer pointer) { }

    void IHover.OnEnter(Pointer pointer) { }

    void IHover.OnLeave(Pointer pointer) { }

    bool IClickTarget.CanClick => Group.AllowsInput(Node);

    protected override void OnCreated() => ApplyState();

    private Color BackColor => _state ? EnableBackColor : DisableBackColor;
    private float HandlePosition => (_state ? 1 : -1) * (_handleOffset ??= MathF.Abs(_handle.Box.Offset.X));

    private void ApplyState()
    {
        if (_handle is null)
            return; // a template sets the colours before the handle exists
        _slide?.Stop();
        _back.Color = BackColor;
        _handle.Box.Offset = _handle.Box.Offset with { X = HandlePosition };
    }
}
