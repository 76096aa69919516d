using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Catalogue of window templates for phones and tablets. If a template is missing for one kind of device, the template
/// for the other kind is used. The `Replace` methods only change templates for the given kind.
/// </summary>
public abstract class UiSceneSettingsBase
{
    public abstract AbstractWindowViewController? GetViewController(Type type, bool isTablet);
    public abstract T? GetTemplate<T>(bool isTablet)
        where T : Component;
    public abstract AbstractWindowView? GetView(Type type, bool isTablet, KivoScreenOrientation orientation);

    public abstract bool ReplaceTemplate<T>(T template, bool isTablet)
        where T : Component;
    public abstract bool ReplaceViewController<T>(T viewController, bool isTablet)
        where T : AbstractWindowViewController;
    public abstract bool ReplaceView<T>(T view, bool isTablet)
        where T : AbstractWindowView;

    public abstract IEnumerable<AbstractWindowViewController> GetAllVc(bool isTablet);
    public abstract IEnumerable<AbstractWindowView> GetAllView(bool isTablet);
    public abstract IEnumerable<Component> GetAllTemplates(bool isTablet);
}
