using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The card of an alert popup.</summary>
public sealed class KivoPopupView : AbstractWindowView
{
    [Authored] private Button _button1 = null!, _button2 = null!;
    [Authored] private Canvas? _rootCanvas;
    [Authored] private Label _title = null!, _text = null!, _button1Text = null!, _button2Text = null!;
    [Authored] private Node _button2Container = null!;

    /// <summary>The card takes its preferred width if it fits into this box, else the smallest one.</summary>
    [Authored] private Box _parentRect = null!;
    [Authored] private Fit _contentSizeFitter = null!;
    [Authored] private SizeHint _contentLayoutElement = null!;
    [Authored] private Stack _contentLayoutGroup = null!;

    public void SetSorting(bool isOverridden, int order)
    {
        if (_rootCanvas is not null) _rootCanvas.Order = isOverridden ? new DrawOrder(order) : null;
    }

    public void OnSubscribe(KivoPopupButtonData button1, KivoPopupButtonData? button2)
    {
        if (button1.ButtonClick is { } click1) _button1.Clicked += click1;
        if (button2?.ButtonClick is { } click2) _button2.Clicked += click2;
    }

    protected override void OnUnsubscribe()
    {
        _button1.ClearClicked();
        _button2.ClearClicked();
    }

    /// <summary>Lines of Arabic can be put right only when it is known where they break.</summary>
    public void SetTexts(KivoPopupData data, ILocalizationController texts)
    {
        _button2Container.Active = data.Button2Data is not null;
        var isArabic = texts.IsArabic();
        (Label Label, string? Key)[] all =
            [(_title, data.TitleKey), (_text, data.TextKey), (_button1Text, data.Button1Data.ButtonTextKey), (_button2Text, data.Button2Data?.ButtonTextKey)];
        foreach (var (label, key) in all) label.Text = isArabic ? ArabicSupport.Fix(texts.GetValueByKey(key)) : texts.GetValueByKey(key);
        Box.LayOutNow();
        if (!isArabic) return;
        foreach (var (label, _) in all) RichTextExt.FixArabicLines(label, true, null);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        var available = _parentRect.Size.X - _contentLayoutGroup.Padding.Width;
        _contentSizeFitter.Narrow = _contentLayoutElement.PreferredWidth > available;
        base.ShowLogic(onComplete);
    }
}
