using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets the font of a label whose text is set by other code.</summary>
[PackSafe]
public class LocalizedRichFont : LocalizedRichComponent
{
    [Authored]
    public bool NeedArabicScaleInverse;

    [Authored]
    public bool NeedInversePosition;

    protected override void OnLanguageChange()
    {
        if (NeedArabicScaleInverse && Localization is not null)
            Layout?.Apply(Localization.Provider.IsArabic(), inversePosition: NeedInversePosition);
    }
}
