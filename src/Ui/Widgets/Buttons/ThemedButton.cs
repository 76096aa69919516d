using KivoChess.Engine;

namespace KivoChess.Ui;

/// <param name="UseAlpha">Otherwise the tint stays as transparent as it is.</param>
public record struct ThemeButtonProperty([property: Authored] ButtonState State, [property: Authored] string Key, [property: Authored] bool UseAlpha)
{
    public ThemeButtonProperty() : this(ButtonState.Normal, "", UseAlpha: true) { }
}

/// <summary>Takes the tints of a button's states out of the theme.</summary>
[PackSafe]
public sealed class ThemedButton : ThemedComponent
{
    /// <summary>The button beside it unless said.</summary>
    [Authored] private Button? _button;
    [Authored] private ThemeButtonProperty[] _properties = [];

    protected override void OnInitialize() => _button ??= Node.Get<Button>();

    protected override void OnApply()
    {
        if (_button is null) return;
        foreach (var (state, key, useAlpha) in _properties)
            if (ThemeManager.GetColorStatic(key, out var color)) _button.SetTint(state, useAlpha ? color : color.WithAlpha(_button.TintOf(state).A));
    }
}
