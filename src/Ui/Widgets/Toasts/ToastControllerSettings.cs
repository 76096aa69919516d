using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Texts of a toast, already in the player's language, and its colours.</summary>
public sealed class ToastControllerSettings
{
    private readonly bool _followsTheme;

    public ToastControllerSettings(
        string titleText,
        string descriptionText,
        Action? onClickEvent,
        Color backgroundColor,
        Color backgroundIconColor,
        Color iconOfflineColor,
        Color titleColor,
        Color descriptionColor,
        Color closeButtonBackgroundColor,
        Color closeButtonCrossIconColor
    )
    {
        TitleText = titleText;
        DescriptionText = descriptionText;
        OnClickEvent = onClickEvent;
        OverrideColors = true;
        BackgroundColor = backgroundColor;
        BackgroundIconColor = backgroundIconColor;
        IconOfflineColor = iconOfflineColor;
        TitleColor = titleColor;
        DescriptionColor = descriptionColor;
        CloseButtonBackgroundColor = closeButtonBackgroundColor;
        CloseButtonCrossIconColor = closeButtonCrossIconColor;
    }

    /// <param name="overrideColors">
    /// Whether to use the colours of the theme. Otherwise the toast keeps the colours of its template.
    /// </param>
    public ToastControllerSettings(string titleText, string descriptionText, Action? onClickEvent, bool overrideColors)
    {
        TitleText = titleText;
        DescriptionText = descriptionText;
        OnClickEvent = onClickEvent;
        OverrideColors = overrideColors;
        _followsTheme = overrideColors;
        ReadTheme();
    }

    public string TitleText { get; set; }
    public string DescriptionText { get; set; }

    /// <summary>Action of the close button. It does not hide the toast; the owner has to do that.</summary>
    public Action? OnClickEvent { get; set; }
    public bool OverrideColors { get; set; }

    public Color BackgroundColor { get; set; }
    public Color BackgroundIconColor { get; set; }
    public Color IconOfflineColor { get; set; }
    public Color TitleColor { get; set; }
    public Color DescriptionColor { get; set; }
    public Color CloseButtonBackgroundColor { get; set; }
    public Color CloseButtonCrossIconColor { get; set; }

    /// <summary>Reads the colours from the theme again, unless other colours were set in the constructor.</summary>
    internal void ReadTheme()
    {
        if (!_followsTheme)
            return;
        BackgroundColor = Of(UiElementsThemeColorKey.toast_background);
        BackgroundIconColor = Of(UiElementsThemeColorKey.toast_offline_icon_background);
        IconOfflineColor = Of(UiElementsThemeColorKey.toast_offline_icon);
        CloseButtonBackgroundColor = Of(UiElementsThemeColorKey.toast_cross_icon_background);
        CloseButtonCrossIconColor = Of(UiElementsThemeColorKey.toast_cross_icon);
        TitleColor = Of(UiElementsThemeColorKey.toast_title_text);
        DescriptionColor = Of(UiElementsThemeColorKey.toast_description_text);

        static Color Of(UiElementsThemeColorKey key) =>
            ThemeManager.GetColorStatic(key, out var color) ? color : default;
    }
}
