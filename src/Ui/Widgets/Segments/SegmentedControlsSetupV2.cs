/*
 * Holds the content and the colours from which SegmentedControlsV2 builds and tints its segments.
 * The content is set at construction, and only Subscribed changes later, through the control's
 * Subscribe and Unsubscribe. The control calls Apply on the colours before it hands them to its
 * segments, both in Init and after a theme change.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

public sealed record SegmentedControlsSetupItemV2(string Title, string? Badge = null);

/// <summary>Content of segmented controls. Clicks are only reported while <see cref="Subscribed"/> is true.</summary>
public sealed class SegmentedControlsSetupV2(
    SegmentedControlsSetupItemV2[] segments,
    Action<int>? onClick,
    int selection = 0,
    bool subscribed = true
)
{
    public SegmentedControlsSetupV2(string[] titles, Action<int>? onClick, int selection = 0, bool subscribed = true)
        : this([.. titles.Select(title => new SegmentedControlsSetupItemV2(title))], onClick, selection, subscribed) { }

    public SegmentedControlsSetupItemV2[] Segments { get; } = segments;
    public Action<int>? OnClick { get; } = onClick;
    /// <summary>
    /// Index selected by Init only. Later selections are kept in the control and not written back
    /// here.
    /// </summary>
    public int Selection { get; } = selection;
    public bool Subscribed { get; set; } = subscribed;
}

/// <summary>Colours of segmented controls. They are either fixed, or come from the theme.</summary>
public sealed class SegmentedControlsColorSetup
{
    /// <summary>
    /// If false, Apply returns at once, so the authored colours stay and none of the keys matter.
    /// </summary>
    [Authored]
    public bool NeedUpdateColors { get; set; } = true;

    /// <summary>
    /// If true, the five keys below are ignored and the names of the built-in theme keys are used.
    /// </summary>
    [Authored]
    public bool UseDefaultKeys { get; set; } = true;

    [Authored]
    public Color SeparatorColor { get; set; }

    [Authored]
    public Color TextSelectedColor { get; set; }

    [Authored]
    public Color TextDeselectedColor { get; set; }

    [Authored]
    public Color BadgeColor { get; set; }

    [Authored]
    public Color BadgeTextColor { get; set; }

    [Authored]
    public string SeparatorKey { get; set; } = "";

    [Authored]
    public string TextSelectedKey { get; set; } = "";

    [Authored]
    public string TextDeselectedKey { get; set; } = "";

    [Authored]
    public string BadgeKey { get; set; } = "";

    [Authored]
    public string BadgeTextKey { get; set; } = "";

    public void Apply()
    {
        if (!NeedUpdateColors)
            return;
        // The results overwrite the colour properties, so Apply has to run again after each theme
        // change before anyone reads them.
        SeparatorColor = Of(UiElementsThemeColorKey.segmented_controls_separator, SeparatorKey);
        TextSelectedColor = Of(CommonThemeColor.CalloutText, TextSelectedKey);
        TextDeselectedColor = Of(UiElementsThemeColorKey.segmented_controls_deselect_text, TextDeselectedKey);
        BadgeColor = Of(UiElementsThemeColorKey.segmented_controls_counter_bg, BadgeKey);
        BadgeTextColor = Of(UiElementsThemeColorKey.segmented_controls_counter_text, BadgeTextKey);

        // A key that the theme does not know gives the default colour value; the previous colour
        // is not kept.
        Color Of(Enum usual, string own) =>
            ThemeManager.GetColorStatic(UseDefaultKeys ? usual.ToString() : own, out var color) ? color : default;
    }
}
