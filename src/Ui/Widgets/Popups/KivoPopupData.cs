namespace KivoChess.Ui;

public sealed class KivoPopupButtonData(string buttonTextKey, Action? buttonClick)
{
    public string ButtonTextKey { get; set; } = buttonTextKey;
    public Action? ButtonClick { get; set; } = buttonClick;
}

/// <summary>
/// A message to the player. A click on a button does not close the popup, so the button's action has to do that with
/// the windows manager. The actions can be changed until the popup has opened.
/// </summary>
/// <param name="button2Data">Null for a popup with one button.</param>
/// <param name="backButtonClick">Action for the back key. Null closes the popup.</param>
public sealed class KivoPopupData(
    string titleKey,
    string textKey,
    string screenId,
    KivoPopupButtonData button1Data,
    KivoPopupButtonData? button2Data,
    bool overrideSorting,
    int sortingOrder,
    Action? backButtonClick
)
{
    /// <summary>
    /// Creates a message whose back key does the same as the first button. A later change of the button's action has no
    /// effect on the back key.
    /// </summary>
    public KivoPopupData(
        string titleKey,
        string textKey,
        string screenId,
        KivoPopupButtonData button1Data,
        KivoPopupButtonData? button2Data = null
    )
        : this(titleKey, textKey, screenId, button1Data, button2Data, button1Data?.ButtonClick) { }

    /// <inheritdoc cref="KivoPopupData(string, string, string, KivoPopupButtonData, KivoPopupButtonData?)"/>
    public KivoPopupData(
        string titleKey,
        string textKey,
        string screenId,
        KivoPopupButtonData button1Data,
        KivoPopupButtonData? button2Data,
        bool overrideSorting,
        int sortingOrder
    )
        : this(
            titleKey,
            textKey,
            screenId,
            button1Data,
            button2Data,
            overrideSorting,
            sortingOrder,
            button1Data?.ButtonClick
        ) { }

    public KivoPopupData(
        string titleKey,
        string textKey,
        string screenId,
        KivoPopupButtonData button1Data,
        KivoPopupButtonData? button2Data,
        Action? backButtonClick
    )
        : this(titleKey, textKey, screenId, button1Data, button2Data, false, 0, backButtonClick) { }

    public string TitleKey { get; set; } = titleKey;
    public string TextKey { get; set; } = textKey;
    public string ScreenId { get; set; } = screenId;
    public KivoPopupButtonData Button1Data { get; set; } = button1Data;
    public KivoPopupButtonData? Button2Data { get; set; } = button2Data;

    /// <summary>Whether the popup uses its own <see cref="SortingOrder"/>.</summary>
    public bool OverrideSorting { get; set; } = overrideSorting;
    public int SortingOrder { get; set; } = sortingOrder;
    public Action? BackButtonClick { get; set; } = backButtonClick;
}
