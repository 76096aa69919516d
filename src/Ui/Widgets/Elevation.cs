using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// How far an element seems to be raised above the background, which decides about its shadows. Row is also used for
/// white buttons, Board for banners, and Accent for the main button with its coloured shadow.
/// </summary>
public enum ElevationLevel
{
    Row,
    Board,
    Popup,
    Accent,
}

/// <summary>Adds the shadows for an elevation level to the image on the same node.</summary>
[PackSafe]
public sealed class Elevation : ThemedComponent
{
    private static readonly Dictionary<ElevationLevel, (float Drop, float Blur, string Key)[]> _shadows = new()
    {
        [ElevationLevel.Row] = [(1, 3, "shadow_row_near"), (2, 10, "shadow_row_far")],
        [ElevationLevel.Board] = [(1, 3, "shadow_board_near"), (6, 20, "shadow_board_far")],
        [ElevationLevel.Popup] = [(2, 6, "shadow_popup_near"), (14, 40, "shadow_popup_far")],
        [ElevationLevel.Accent] = [(6, 18, nameof(UiElementsThemeColorKey.ui_elements_button_shadow))],
    };

    [Authored]
    private ElevationLevel _level;
    private Shadow[] _shadowComponents = [];

    protected override void OnInitialize() => _shadowComponents = Array.ConvertAll(_shadows[_level], wanted =>
        {
            var shadow = Node.Add<Shadow>();
            shadow.Drop = wanted.Drop;
            shadow.Blur = wanted.Blur;
            return shadow;
        });

    protected override void OnApply()
    {
        for (var i = 0; i < _shadowComponents.Length; i++)
            if (ThemeManager.GetColorStatic(_shadows[_level][i].Key, out var color))
                _shadowComponents[i].Color = color;
    }
}
