namespace KivoChess.Ui;

public sealed class KivoPopupButtonData(string buttonTextKey, Action? buttonClick)
{
    public string ButtonTextKey { get; set; } = buttonTextKey;
    public Action? ButtonClick { get; set; } = buttonClick;
}

/// <summary>
/// A message to the player. The popup never closes by itself: the actions of its buttons go back through the windows manager.
/// They may still be set until the popup has opened.
/// </summary>
/// <param name="button2Data">Null for a popup with one button.</param>
/// <param name="backButtonClick">What the back key does; null closes the popup.</param>
public sealed class KivoPopupData(string titleKey, string textKey, string screenId, KivoPopupButtonData button1Data, KivoPopupButtonData? button2Data,
    bool overrideSorting, int sortingOrder, Action? backButtonClick)
{
    /// <summary>The back key does what the first button does now, also if that button gets another action later.</summary>
    public KivoPopupData(string titleKey, string textKey, string screenId, KivoPopupButtonData button1Data, KivoPopupButtonData? button2Data = null)
        : this(titleKey, textKey, screenId, button1Data, button2Data, button1Data?.ButtonClick) { }

    /// <inheritdoc cref="KivoPopupData(string, string, string, KivoPopupButtonData, KivoPopupButtonData?)"/>
    public KivoPopupData(string titleKey, string textKey, string screenId, KivoPopupButtonData button1Data, KivoPopupButtonData? button2Data,
        bool overrideSorting, int sortingOrder)
        : this(titleKey, textKey, screenId, button1Data, button2Data, overrideSorting, sortingOrder, button1Data?.ButtonClick) { }

    public KivoPopupData(string titleKey, string textKey, string screenId, KivoPopupButtonData button1Data, KivoPopupButtonData? button2Data,
        Action? backButtonClick) : this(titleKey, textKey, screenId, button1Data, button2Data, false, 0, backButtonClick) { }

    public string TitleKey { get; set; } = titleKey;
    public string TextKey { get; set; } = textKey;
    public string ScreenId { get; set; } = screenId;
    public KivoPopupButtonData Button1Data { get; set; } = button1Data;
    public KivoPopupButtonData? Button2Data { get; set; } = button2Data;

    /// <summary>Puts the popup at a place of its own in the drawing order.</summary>
    public bool OverrideSorting { get; set; } = overrideSorting;
    public int SortingOrder { get; set; } = sortingOrder;
    public Action? BackButtonClick { get; set; } = backButtonClick;
}
