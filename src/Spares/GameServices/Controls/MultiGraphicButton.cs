using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>A button with several parts, each with its own look for each state of the button.</summary>
public sealed class MultiGraphicButton : Button
{
    private MultiGraphicTarget[] _targets = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        _targets = [.. Node.AllBelow<MultiGraphicTarget>()];
    }

    protected override void ShowState(ButtonState state, bool instant)
    {
        base.ShowState(state, instant);
        foreach (var target in _targets)
            if (target.IsAlive())
                target.SetState(state);
    }
}

/// <summary>One part of a <see cref="MultiGraphicButton"/>.</summary>
public abstract class MultiGraphicTarget : Component
{
    /// <summary>Visual that changes with the button's state. By default, the one on the same node.</summary>
    [Authored]
    private Visual? _target;

    protected Visual? Target => _target ??= Node.Get<Visual>();

    public abstract void SetState(ButtonState state);
}

/// <summary>
/// Changes the colour of a visual with the button's state. States without a colour use the normal one.
/// </summary>
public sealed class MultiGraphicColorTarget : MultiGraphicTarget
{
    [Authored]
    private Color _normal = Color.White;

    [Authored]
    private Color _highlighted;

    [Authored]
    private Color _pressed = Color.White.WithAlpha(0.8f);

    [Authored]
    private Color _selected;

    [Authored]
    private Color _disabled = Color.Parse("#EAEEF3");

    public override void SetState(ButtonState state)
    {
        var color = state switch
        {
            ButtonState.Highlighted => _highlighted,
            ButtonState.Pressed => _pressed,
            ButtonState.Selected => _selected,
            ButtonState.Disabled => _disabled,
            _ => _normal,
        };
        if (Target is { } target)
            target.Color = color == default ? _normal : color;
    }
}

/// <summary>Hides a visual in some states of the button, by default only while the button is disabled.</summary>
public sealed class MultiGraphicEnabledTarget : MultiGraphicTarget
{
    [Authored]
    private List<ButtonState> _shownIn =
    [
        ButtonState.Normal,
        ButtonState.Highlighted,
        ButtonState.Pressed,
        ButtonState.Selected,
    ];

    public override void SetState(ButtonState state) => SetState(_shownIn.Contains(state));

    public void SetState(bool isShown)
    {
        if (Target is { } target)
            target.Enabled = isShown;
    }
}

/// <summary>
/// Applies its colour to several visuals, so that a button can treat them as one. It draws nothing itself.
/// </summary>
public sealed class MultiGraphicCompositeTarget : Visual
{
    [Authored]
    private Visual[] _graphics = [];

    public override Color Color
    {
        get => base.Color;
        set
        {
            base.Color = value;
            foreach (var graphic in _graphics)
                graphic.Color = value;
        }
    }

    protected override void Draw(in Pen pen) { }
}
