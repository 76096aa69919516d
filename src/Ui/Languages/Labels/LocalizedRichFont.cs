using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives a label whose text comes from elsewhere the font of its text style.</summary>
[PackSafe]
public class LocalizedRichFont : LocalizedRichComponent
{
    [Authored] public bool NeedArabicScaleInverse;
    [Authored] public bool NeedInversePosition;

    protected override void OnLanguageChange()
    {
        if (NeedArabicScaleInverse && Localization is not null) Layout?.Apply(Localization.Provider.IsArabic(), inversePosition: NeedInversePosition);
    }
}
