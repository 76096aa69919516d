/*
 * Asks its catalogues in list order and returns the first template found. The queries are lazy, so
 * later catalogues are not asked after a match. Replacing also ends at the first catalogue that
 * succeeds, while the listing methods join the contents of all catalogues.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Combines several catalogues of UI templates. A template is taken from the first catalogue that has it.
/// </summary>
public sealed class UiSceneSettingsAggregate : UiSceneSettingsBase
{
    [Authored]
    private List<UiSceneSettingsBase> _uiSettingsList = [];

    public UiSceneSettingsAggregate() { }

    /// <summary>
    /// A list passed as the argument is kept, not copied, so later changes to it take effect here.
    /// </summary>
    public UiSceneSettingsAggregate(params List<UiSceneSettingsBase> settings) => _uiSettingsList = settings;

    public override AbstractWindowViewController? GetViewController(Type type, bool isTablet) =>
        _uiSettingsList
            .Select(settings => settings.GetViewController(type, isTablet))
            .FirstOrDefault(found => found is not null);

    /// <summary>
    /// Each catalogue applies its own fallbacks before the next one is asked. With a
    /// UiSceneSettings in front, its view for the other device or orientation therefore wins over
    /// an exact match further back.
    /// </summary>
    public override AbstractWindowView? GetView(Type type, bool isTablet, KivoScreenOrientation orientation) =>
        _uiSettingsList
            .Select(settings => settings.GetView(type, isTablet, orientation))
            .FirstOrDefault(found => found is not null);

    public override T? GetTemplate<T>(bool isTablet)
        where T : class =>
        _uiSettingsList
            .Select(settings => settings.GetTemplate<T>(isTablet))
            .FirstOrDefault(found => found is not null);

    /// <summary>
    /// Exists stops at the first true, so at most one catalogue reports a replacement. An empty
    /// list gives false.
    /// </summary>
    public override bool ReplaceTemplate<T>(T template, bool isTablet) =>
        _uiSettingsList.Exists(settings => settings.ReplaceTemplate(template, isTablet));

    public override bool ReplaceView<T>(T view, bool isTablet) =>
        _uiSettingsList.Exists(settings => settings.ReplaceView(view, isTablet));

    public override bool ReplaceViewController<T>(T viewController, bool isTablet) =>
        _uiSettingsList.Exists(settings => settings.ReplaceViewController(viewController, isTablet));

    public override IEnumerable<AbstractWindowViewController> GetAllVc(bool isTablet) =>
        _uiSettingsList.SelectMany(settings => settings.GetAllVc(isTablet));

    public override IEnumerable<AbstractWindowView> GetAllView(bool isTablet) =>
        _uiSettingsList.SelectMany(settings => settings.GetAllView(isTablet));

    public override IEnumerable<Component> GetAllTemplates(bool isTablet) =>
        _uiSettingsList.SelectMany(settings => settings.GetAllTemplates(isTablet));
}
