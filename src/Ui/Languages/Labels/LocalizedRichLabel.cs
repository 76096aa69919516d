using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A label whose text comes out of the string tables. In Arabic it is shaped, mirrored back to be readable in its mirrored
/// window, and broken into lines that read from the top, again at every new width.
/// </summary>
public abstract class LocalizedRichLabel : LocalizedRichComponent, ISizeHook
{
    private const float SmallestWidth = 0.1f;

    private MirroredLayout? _layout;
    private string _arabicTextWithoutBreaks = "";
    private float _brokenForWidth;

    [Authored] public bool NeedUpdateFonts = true;
    [Authored] public bool NeedArabicScaleInverse = true;
    [Authored] public bool NeedArabicFix = true;

    /// <summary>Without this, the lines of a longer Arabic text would have to be read from the bottom.</summary>
    [Authored] public bool NeedFixLinesOrder = true;
    [Authored] public bool NeedFixLinesOrderDynamically = true;

    [Authored] public bool UseHinduIfPossible = true;
    [Authored] public bool NeedInversePosition;
    [Authored] private ProjectFontStyle _fontStyle;

    public override ProjectFontStyle ProjectFontStyle
    {
        get => _fontStyle;
        set
        {
            if (_fontStyle == value) return;
            _fontStyle = value;
            UpdateFonts();
        }
    }

    /// <summary>The text to show, as it is written in the active language.</summary>
    protected abstract string GetTranslation();

    /// <summary>Reads the text again. Before the label has started it waits for that.</summary>
    public void UpdateTextValue()
    {
        if (Label is null || Localization is null || _layout is null) return;
        var text = GetTranslation();
        var isArabic = Localization.Provider.IsArabic();
        if (NeedArabicScaleInverse) _layout.Set(isArabic, inversePosition: NeedInversePosition);
        var shaped = isArabic && NeedArabicFix;
        Label.Text = shaped ? ArabicSupport.FixCleanText(text, showTashkeel: false, UseHinduIfPossible && Localization.Provider.UseHindu) : text;
        _arabicTextWithoutBreaks = shaped && NeedFixLinesOrder ? Label.Text : "";
        FixLinesOrder();
        InvokeChanged();
    }

    void ISizeHook.OnSizeChanged()
    {
        if (NeedFixLinesOrderDynamically || _brokenForWidth == 0) FixLinesOrderForNewWidth();
    }

    protected override void OnStarted()
    {
        Label = Node.Get<Label>();
        _layout = new(Node, Label);
        Init();
        Subscribe();
    }

    protected override void OnLanguageChange() => UpdateTextValue();
    protected override void OnTextComponentsUpdate() => UpdateTextValue();

    protected override void UpdateFonts()
    {
        if (!NeedUpdateFonts) return;
        base.UpdateFonts();
        FixLinesOrder();
    }

    private void FixLinesOrderForNewWidth()
    {
        if (Math.Abs(Box.Size.X - _brokenForWidth) > SmallestWidth) FixLinesOrder();
    }

    /// <summary>Begins with the unbroken text each time. A label that has no width yet waits until it gets one.</summary>
    private void FixLinesOrder()
    {
        _brokenForWidth = 0;
        if (Label is null || _arabicTextWithoutBreaks.Length == 0 || Box.Size.X <= SmallestWidth) return;
        _brokenForWidth = Box.Size.X;
        Label.Text = _arabicTextWithoutBreaks;
        Label.FixArabicLines(isFixArabic: true);
    }
}
