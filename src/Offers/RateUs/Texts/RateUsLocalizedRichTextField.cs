using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>
/// A text of the rating question, which can come from a pack. <see cref="SetLocalization"/> has to be called before the
/// text is first shown.
/// </summary>
public sealed class RateUsLocalizedRichTextField : LocalizedRichTextField
{
    private LocalizationControllerBase? _injectedLocalizationController;
    private RichFontsControllerBase? _injectedFontsController;

    public void SetLocalization(
        LocalizationControllerBase localizationController,
        RichFontsControllerBase? fontsController
    )
    {
        _injectedLocalizationController = localizationController;
        _injectedFontsController = fontsController;
    }

    protected override LocalizationControllerBase? CreateLocalizationController() => _injectedLocalizationController;

    protected override RichFontsControllerBase? CreateFontsController() => _injectedFontsController;
}
