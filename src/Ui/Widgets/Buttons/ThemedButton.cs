using KivoChess.Engine;

namespace KivoChess.Ui;

/// <param name="UseAlpha">
/// Whether to use the transparency of the theme's colour. Otherwise the tint keeps its own.
/// </param>
public record struct ThemeButtonProperty(
    [property: Authored] ButtonState State,
    [property: Authored] string Key,
    [property: Authored] bool UseAlpha
)
{
    public ThemeButtonProperty()
        : this(ButtonState.Normal, "", UseAlpha: true) { }
}

/// <summary>Sets the tints of a button's states from the theme.</summary>
[PackSafe]
public sealed class ThemedButton : ThemedComponent
{
    /// <summary>Button that gets the tints. If null, the one on the same node.</summary>
    [Authored]
    private Button? _button;

    [Authored]
    private ThemeButtonProperty[] _properties = [];

    protected override void OnInitialize() => _button ??= Node.Get<Button>();

    protected override void OnApply()
    {
        if (_button is null)
            return;
        foreach (var (state, key, useAlpha) in _properties)
            if (ThemeManager.GetColorStatic(key, out var color))
                _button.SetTint(state, useAlpha ? color : color.WithAlpha(_button.TintOf(state).A));
    }
}
