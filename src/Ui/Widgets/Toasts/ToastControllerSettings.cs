using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>What a toast says, in the player's language already, and how it looks.</summary>
public sealed class ToastControllerSettings
{
    private readonly bool _followsTheme;

    public ToastControllerSettings(string titleText, string descriptionText, Action? onClickEvent, Color backgroundColor, Color backgroundIconColor,
        Color iconOfflineColor, Color titleColor, Color descriptionColor, Color closeButtonBackgroundColor, Color closeButtonCrossIconColor)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, true);
        (BackgroundColor, BackgroundIconColor, IconOfflineColor) = (backgroundColor, backgroundIconColor, iconOfflineColor);
        (TitleColor, DescriptionColor) = (titleColor, descriptionColor);
        (CloseButtonBackgroundColor, CloseButtonCrossIconColor) = (closeButtonBackgroundColor, closeButtonCrossIconColor);
    }

    /// <param name="overrideColors">Takes the colours of the theme; otherwise those of the toast's template stay.</param>
    public ToastControllerSettings(string titleText, string descriptionText, Action? onClickEvent, bool overrideColors)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, overrideColors);
        _followsTheme = overrideColors;
        ReadTheme();
    }

    public string TitleText { get; set; }
    public string DescriptionText { get; set; }

    /// <summary>What the close button does. The toast stays until its owner hides it.</summary>
    public Action? OnClickEvent { get; set; }
    public bool OverrideColors { get; set; }

    public Color BackgroundColor { get; set; }
    public Color BackgroundIconColor { get; set; }
    public Color IconOfflineColor { get; set; }
    public Color TitleColor { get; set; }
    public Color DescriptionColor { get; set; }
    public Color CloseButtonBackgroundColor { get; set; }
    public Color CloseButtonCrossIconColor { get; set; }

    /// <summary>Only for colours that came from the theme; those that were given stay.</summary>
    internal void ReadTheme()
    {
        if (!_followsTheme) return;
        BackgroundColor = Of(UiElementsThemeColorKey.toast_background);
        BackgroundIconColor = Of(UiElementsThemeColorKey.toast_offline_icon_background);
        IconOfflineColor = Of(UiElementsThemeColorKey.toast_offline_icon);
        CloseButtonBackgroundColor = Of(UiElementsThemeColorKey.toast_cross_icon_background);
        CloseButtonCrossIconColor = Of(UiElementsThemeColorKey.toast_cross_icon);
        TitleColor = Of(UiElementsThemeColorKey.toast_title_text);
        DescriptionColor = Of(UiElementsThemeColorKey.toast_description_text);

        static Color Of(UiElementsThemeColorKey key) => ThemeManager.GetColorStatic(key, out var color) ? color : default;
    }
}
