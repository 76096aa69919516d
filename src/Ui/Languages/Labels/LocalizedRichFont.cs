using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives a label whose text comes from elsewhere the font of its text style.</summary>
public class LocalizedRichFont : LocalizedRichComponent
{
    private MirroredLayout? _layout;

    [Authored] public bool NeedArabicScaleInverse { get; set; }
    [Authored] public bool NeedInversePosition { get; set; }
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

    protected override void OnStarted()
    {
        Label = FindLabel();
        _layout = new(Node, Label);
        Init();
        Subscribe();
    }

    protected override void OnLanguageChange()
    {
        if (NeedArabicScaleInverse && Localization is not null) _layout?.Set(Localization.Provider.IsArabic(), inversePosition: NeedInversePosition);
    }
}
