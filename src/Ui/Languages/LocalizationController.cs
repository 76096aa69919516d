/*
 * Registers itself as the shared controller on initialisation and leaves lookups to its base
 * class.
 */
namespace KivoChess.Ui;

/// <summary>The localisation controller that the whole game uses.</summary>
public class LocalizationController(ILocalizationFileProvider provider) : LocalizationControllerBase(provider)
{
    public static new LocalizationController? Instance => LocalizationControllerBase.Instance as LocalizationController;

    public override void Initialize()
    {
        // Precedes the base call, whose OnLanguageChange listeners may read Instance.
        LocalizationControllerBase.Instance = this;
        base.Initialize();
    }
}
