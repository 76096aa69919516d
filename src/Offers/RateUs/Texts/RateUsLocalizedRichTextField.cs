using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>A text that need not come from the app's own tables. It must be told where from before it is first shown.</summary>
public sealed class RateUsLocalizedRichTextField : LocalizedRichTextField
{
    private LocalizationControllerBase? _injectedLocalizationController;
    private RichFontsControllerBase? _injectedFontsController;

    public void SetLocalization(LocalizationControllerBase localizationController, RichFontsControllerBase? fontsController) =>
        (_injectedLocalizationController, _injectedFontsController) = (localizationController, fontsController);

    protected override LocalizationControllerBase? CreateLocalizationController() => _injectedLocalizationController;
    protected override RichFontsControllerBase? CreateFontsController() => _injectedFontsController;
}
