using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for labels that show a text in the player's language. Also prepares Arabic texts for display, and breaks
/// them into lines again for each new width.
/// </summary>
public abstract class LocalizedRichLabel : LocalizedRichComponent, ISizeHook
{
    private const float MinWidth = 0.1f;

    private string _arabicTextWithoutBreaks = "";
    private string _textWithBreaks = "";
    private float _widthUsedForBreaks;

    [Authored]
    public bool NeedUpdateFonts = true;

    [Authored]
    public bool NeedArabicScaleInverse = true;

    [Authored]
    public bool NeedArabicFix = true;

    /// <summary>
    /// Whether to insert line breaks into Arabic texts. Without them, a text with several lines would have to be read
    /// from bottom to top.
    /// </summary>
    [Authored]
    public bool NeedFixLinesOrder = true;

    [Authored]
    public bool NeedFixLinesOrderDynamically = true;

    [Authored]
    public bool UseHinduIfPossible = true;

    [Authored]
    public bool NeedInversePosition;

    /// <summary>Returns the text in the active language, not yet prepared for the label.</summary>
    protected abstract string GetTranslation();

    /// <summary>Reads the text again. Does nothing before the label has started.</summary>
    public void UpdateTextValue()
    {
        if (Label is null || Localization is null)
            return;
        var text = GetTranslation();
        var isArabic = Localization.Provider.IsArabic();
        if (NeedArabicScaleInverse)
            Layout!.Apply(isArabic, inversePosition: NeedInversePosition);
        var shaped = isArabic && NeedArabicFix;
        Label.Text = shaped
            ? ArabicSupport.FixCleanText(
                text,
                showTashkeel: false,
                UseHinduIfPossible && Localization.Provider.UseHindu
            )
            : text;
        _arabicTextWithoutBreaks = _textWithBreaks = shaped && NeedFixLinesOrder ? Label.Text : "";
        FixLinesOrder();
        InvokeChanged();
    }

    void ISizeHook.OnSizeChanged()
    {
        var isNew = Math.Abs(Box.Size.X - _widthUsedForBreaks) > MinWidth;
        if (isNew && (NeedFixLinesOrderDynamically || _widthUsedForBreaks == 0))
            FixLinesOrder();
    }

    protected override void OnLanguageChange() => UpdateTextValue();

    protected override void OnTextComponentsUpdate() => UpdateTextValue();

    protected override void UpdateFonts()
    {
        if (!NeedUpdateFonts)
            return;
        base.UpdateFonts();
        FixLinesOrder();
    }

    /// <summary>
    /// Inserts the line breaks of an Arabic text again for the current width. Does nothing without a width, or if other
    /// code has changed the text.
    /// </summary>
    private void FixLinesOrder()
    {
        _widthUsedForBreaks = 0;
        if (_arabicTextWithoutBreaks.Length == 0 || Label!.Text != _textWithBreaks || Box.Size.X <= MinWidth)
            return;
        _widthUsedForBreaks = Box.Size.X;
        Label.Text = _arabicTextWithoutBreaks;
        Label.FixArabicLines(isFixArabic: true);
        _textWithBreaks = Label.Text;
    }
}
