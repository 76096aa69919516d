using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>What lies how high above the table.</summary>
public enum ElevationLevel
{
    /// <summary>Rows, white and round buttons.</summary>
    Card,
    /// <summary>The board and banners.</summary>
    Raised,
    /// <summary>Popups, sheets and toasts.</summary>
    Floating,
    /// <summary>The main button, which throws a coloured shadow.</summary>
    Accent,
}

/// <summary>Gives the image beside it the shadows of its level: a sharp one near to it, and a soft one.</summary>
public sealed class Elevation : ThemedComponent
{
    /// <summary>The strongest shadow of a theme; its opacity is that of a dark theme's shadows.</summary>
    private const string ShadowKey = "shadow";

    private static readonly Dictionary<ElevationLevel, (float Drop, float Blur, float Strength)[]> _shadows = new()
    {
        [ElevationLevel.Card] = [(1, 3, 0.21f), (2, 10, 0.15f)],
        [ElevationLevel.Raised] = [(1, 3, 0.18f), (6, 20, 0.27f)],
        [ElevationLevel.Floating] = [(2, 6, 0.24f), (14, 40, 0.48f)],
        [ElevationLevel.Accent] = [(6, 18, 1)],
    };

    [Authored] private ElevationLevel _level;
    private Shadow[] _made = [];

    protected override void OnInitialize()
    {
        _made = [.. _shadows[_level].Select(wanted =>
        {
            var shadow = Node.Add<Shadow>();
            (shadow.Drop, shadow.Blur) = (wanted.Drop, wanted.Blur);
            return shadow;
        })];
    }

    protected override void OnApply()
    {
        var isAccent = _level == ElevationLevel.Accent;
        var isKnown = ThemeManager.GetColorStatic(isAccent ? nameof(UiElementsThemeColorKey.ui_elements_button_shadow) : ShadowKey, out var color);
        for (var i = 0; i < _made.Length; i++)
            _made[i].Color = isKnown ? color.WithAlpha(color.A * _shadows[_level][i].Strength) : Color.Clear;
    }
}
