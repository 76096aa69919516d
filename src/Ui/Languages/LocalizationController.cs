
namespace KivoChess.Ui;

/// <summary>The controller that the whole game shares.</summary>
public class LocalizationController(ILocalizationFileProvider provider) : LocalizationControllerBase(provider)
{
    public static new LocalizationController? Instance => LocalizationControllerBase.Instance as LocalizationController;

    public override void Initialize()
    {
        LocalizationControllerBase.Instance = this;
        base.Initialize();
    }
}
