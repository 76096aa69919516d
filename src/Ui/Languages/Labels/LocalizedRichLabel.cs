using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A label whose text comes out of the string tables. In Arabic it is shaped, mirrored back to be readable in its mirrored
/// window, and broken into lines that read from the top, again at every new width.
/// </summary>
public abstract class LocalizedRichLabel : LocalizedRichComponent, ISizeHook
{
    private const float MinWidth = 0.1f;

    private string _arabicTextWithoutBreaks = "", _textWithBreaks = "";
    private float _widthOfBreaks;

    [Authored] public bool NeedUpdateFonts = true;
    [Authored] public bool NeedArabicScaleInverse = true;
    [Authored] public bool NeedArabicFix = true;

    /// <summary>Without this, the lines of a longer Arabic text would have to be read from the bottom.</summary>
    [Authored] public bool NeedFixLinesOrder = true;
    [Authored] public bool NeedFixLinesOrderDynamically = true;

    [Authored] public bool UseHinduIfPossible = true;
    [Authored] public bool NeedInversePosition;

    /// <summary>The text to show, as it is written in the active language.</summary>
    protected abstract string GetTranslation();

    /// <summary>Reads the text again. Before the label has started it waits for that.</summary>
    public void UpdateTextValue()
    {
        if (Label is null || Localization is null) return;
        var text = GetTranslation();
        var isArabic = Localization.Provider.IsArabic();
        if (NeedArabicScaleInverse) Layout!.Apply(isArabic, inversePosition: NeedInversePosition);
        var shaped = isArabic && NeedArabicFix;
        Label.Text = shaped ? ArabicSupport.FixCleanText(text, showTashkeel: false, UseHinduIfPossible && Localization.Provider.UseHindu) : text;
        _arabicTextWithoutBreaks = _textWithBreaks = shaped && NeedFixLinesOrder ? Label.Text : "";
        FixLinesOrder();
        InvokeChanged();
    }

    void ISizeHook.OnSizeChanged()
    {
        var isNew = Math.Abs(Box.Size.X - _widthOfBreaks) > MinWidth;
        if (isNew && (NeedFixLinesOrderDynamically || _widthOfBreaks == 0)) FixLinesOrder();
    }

    protected override void OnLanguageChange() => UpdateTextValue();
    protected override void OnTextComponentsUpdate() => UpdateTextValue();

    protected override void UpdateFonts()
    {
        if (!NeedUpdateFonts) return;
        base.UpdateFonts();
        FixLinesOrder();
    }

    /// <summary>
    /// Begins with the unbroken text each time. A label that has no width yet waits until it gets one, and one that was given
    /// another text meanwhile keeps that.
    /// </summary>
    private void FixLinesOrder()
    {
        _widthOfBreaks = 0;
        if (_arabicTextWithoutBreaks.Length == 0 || Label!.Text != _textWithBreaks || Box.Size.X <= MinWidth) return;
        _widthOfBreaks = Box.Size.X;
        Label.Text = _arabicTextWithoutBreaks;
        Label.FixArabicLines(isFixArabic: true);
        _textWithBreaks = Label.Text;
    }
}
