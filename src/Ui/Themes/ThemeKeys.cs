/*
 * Gives names to theme values so that calling code need not spell out text keys. ThemeManager
 * turns a member into its name with ToString, and the theme lists compare that text exactly, so
 * CommonThemeColor.Background finds the entry with the key "Background". Renaming a member
 * therefore breaks the lookup until the keys in the themes are renamed too.
 */
namespace KivoChess.Ui;

/// <summary>Colours that all screens share. Their names are the keys in the themes.</summary>
public enum CommonThemeColor
{
    None = 0,
    MainColor = 10,
    Separator = 11,
    Background = 30,
    Background2 = 31,
    Label = 50,
    Label2 = 51,
    Label3 = 52,
    Label4 = 53,
    CalloutText = 54,
    KivoBlue = 70,
    KivoGray = 71,
    KivoOrange = 72,
    KivoGreen = 73,
    KivoRed = 74,
    KivoPink = 75,
    KivoIndigo = 76,
    KivoYellow = 77,
    KivoGray1 = 90,
    KivoGray2 = 91,
    KivoGray3 = 92,
    KivoGray4 = 93,
    KivoGray5 = 94,
    BackgroundTransparent = 110,
}

/// <summary>
/// Shares names with CommonThemeColor without conflict, because pictures and colours are kept in
/// separate lists: "Background" can be a key in both.
/// </summary>
public enum CommonThemeSprite
{
    None = 0,
    Background = 30,
    Background2 = 31,
}

/// <summary>Colours of the widgets. Their names are the keys in the themes.</summary>
public enum UiElementsThemeColorKey
{
    /// <summary>
    /// The lower-case spelling is part of the key. The comparison is case-sensitive, so main_color
    /// and CommonThemeColor.MainColor are two different entries.
    /// </summary>
    main_color,
    tab_bar_enable,
    tab_bar_disable,
    tab_bar_separator,
    tab_bar_background,
    tab_bar_button_background,
    segmented_controls_bg,
    segmented_controls_deselect_text,
    segmented_controls_counter_bg,
    segmented_controls_counter_text,
    segmented_controls_separator,
    modal_blackout_full,
    modal_blackout_content,
    popup_background,
    popup_title,
    popup_text,
    button_color,
    ui_elements_button_shadow,
    button_empty_color,
    screen_loader_bg,
    screen_loader_text,
    screen_loader_icon,
    toast_background,
    toast_offline_icon_background,
    toast_offline_icon,
    toast_cross_icon_background,
    toast_cross_icon,
    toast_title_text,
    toast_description_text,
    toast_shadow,
    me_window_background,
    me_window_title_background,
    me_window_title_text,
    me_window_button_background,
    me_window_button_title,
    me_window_button_subtitle,
    me_window_description,
    me_window_button_chevron,
    me_window_horizontal_separator,
    me_window_vertical_separator,
    me_window_tablet_selected_color,
    me_window_big_button_icon_background,
    me_window_title_text_selected,
    me_window_button_badge_color,
    me_window_back_button_background,
    me_window_fade,
}

public enum UiElementsThemeSpriteKey
{
    ui_elements_kivo_popup_back,
}
