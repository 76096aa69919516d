/*
 * Fills the card of a message popup and connects its buttons. KivoPopupController calls SetData
 * before the base class shows the popup, so the texts are already in place when ShowLogic compares
 * the card's preferred width with the room around it. OnSubscribe reads the click actions once, so
 * replacing them in the data afterwards does not change what the buttons do.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Icon for all messages with this title.</summary>
public record struct PopupIcon([property: Authored] string TitleKey, [property: Authored] Picture Picture);

/// <summary>The card of a message popup.</summary>
public sealed class KivoPopupView : AbstractWindowView
{
    [Authored]
    private Button _button1 = null!;

    [Authored]
    private Button _button2 = null!;

    [Authored]
    private Canvas? _rootCanvas;

    [Authored]
    private LocalizedRichTextField _title = null!;

    [Authored]
    private LocalizedRichTextField _text = null!;

    [Authored]
    private LocalizedRichTextField _button1Text = null!;

    [Authored]
    private LocalizedRichTextField _button2Text = null!;

    [Authored]
    private Node _button2Container = null!;

    [Authored]
    private Node _iconContainer = null!;

    [Authored]
    private Image _icon = null!;

    [Authored]
    private PopupIcon[] _icons = [];

    /// <summary>
    /// Box around the card. The card has its preferred width if that fits into this box, otherwise its minimum width.
    /// </summary>
    [Authored]
    private Box _parentRect = null!;

    [Authored]
    private Fit _contentSizeFitter = null!;

    [Authored]
    private SizeHint _contentLayoutElement = null!;

    [Authored]
    private Stack _contentLayoutGroup = null!;

    internal void SetData(KivoPopupData data)
    {
        // Without an override the order is set to null, which also clears the order of an earlier
        // message.
        if (_rootCanvas is not null)
            _rootCanvas.Order = data.OverrideSorting ? new(data.SortingOrder) : null;
        _title.KeyProperty = data.TitleKey;
        _text.KeyProperty = data.TextKey;
        _button1Text.KeyProperty = data.Button1Data.ButtonTextKey;
        _button2Text.KeyProperty = data.Button2Data?.ButtonTextKey ?? "";
        _button2Container.Active = data.Button2Data is not null;
        // PopupIcon is a struct, so a title without an entry yields a default value whose Picture
        // is null, and the next line then hides the container.
        _icon.Picture = Array.Find(_icons, icon => icon.TitleKey == data.TitleKey).Picture;
        _iconContainer.Active = _icon.Picture is not null;
    }

    internal void OnSubscribe(KivoPopupButtonData button1, KivoPopupButtonData? button2)
    {
        if (button1.ButtonClick is { } click1)
            _button1.Clicked += click1;
        if (button2?.ButtonClick is { } click2)
            _button2.Clicked += click2;
    }

    protected override void OnUnsubscribe()
    {
        // The view does not keep the actions it added, so it clears the buttons instead of
        // detaching each action.
        _button1.RemoveClickListeners();
        _button2.RemoveClickListeners();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        // With a box of 400 and a padding width of 40, 360 is available: a preferred width of 380
        // switches to the minimum width, while exactly 360 still fits.
        var available = _parentRect.Size.X - _contentLayoutGroup.Padding.Width;
        _contentSizeFitter.UsesMinWidth = _contentLayoutElement.PreferredWidth > available;
        base.ShowLogic(onComplete);
    }
}
