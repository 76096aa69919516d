/*
 * Finds UI templates by type in two sets, one for phones and one for tablets. A lookup tries the
 * set of the requested device first and then the other one, so a template authored for one device
 * can serve both. Replacing and listing work on the requested set alone, without that fallback.
 * CopyFrom merges another catalogue into both sets.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Templates of windows and other UI elements for one type of device, such as phones.</summary>
public sealed class DeviceTemplates
{
    [Authored]
    public List<AbstractWindowView> Windows { get; private set; } = [];

    [Authored]
    public List<AbstractWindowViewController> ViewControllers { get; private set; } = [];

    [Authored]
    public List<Component> UiTemplates { get; private set; } = [];

    /// <summary>
    /// Returns a window template of this type for the orientation, or the first of this type if there is none.
    /// </summary>
    public AbstractWindowView? GetView(Type type, KivoScreenOrientation orientation) =>
        Windows.Find(view => type.IsInstanceOfType(view) && (view.Orientation & orientation) != 0)
        ?? Windows.Find(type.IsInstanceOfType);

    /// <summary>
    /// Subclasses of the type match too, and the first match in list order wins.
    /// </summary>
    public AbstractWindowViewController? GetViewController(Type type) => ViewControllers.Find(type.IsInstanceOfType);

    /// <summary>
    /// Expects the result of FindIndex, which is -1 if nothing matched. The list then stays as it
    /// is and the result is false; a template is never added.
    /// </summary>
    internal static bool Replace<T>(List<T> list, int index, T template)
    {
        if (index >= 0)
            list[index] = template;
        return index >= 0;
    }
}

/// <summary>A catalogue of UI templates that contains them directly.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    [Authored]
    public DeviceTemplates Phone { get; private set; } = new();

    [Authored]
    public DeviceTemplates Tablet { get; private set; } = new();

    public override AbstractWindowViewController? GetViewController(Type type, bool isTablet) =>
        GetTemplates(isTablet).GetViewController(type) ?? GetTemplates(!isTablet).GetViewController(type);

    /// <summary>
    /// The device counts more than the orientation. If the tablet set has only a portrait view of
    /// the type, a request for a landscape tablet returns that view, even if the phone set has one
    /// for landscape.
    /// </summary>
    public override AbstractWindowView? GetView(Type type, bool isTablet, KivoScreenOrientation orientation) =>
        GetTemplates(isTablet).GetView(type, orientation) ?? GetTemplates(!isTablet).GetView(type, orientation);

    public override T? GetTemplate<T>(bool isTablet)
        where T : class =>
        GetTemplates(isTablet).UiTemplates.OfType<T>().FirstOrDefault()
        ?? GetTemplates(!isTablet).UiTemplates.OfType<T>().FirstOrDefault();

    /// <summary>
    /// Compares the exact type with T, unlike the two methods below, which accept subclasses as
    /// well. T is the type argument, not the runtime type of the template, so a template passed as
    /// its base class does not replace an entry of its own class.
    /// </summary>
    public override bool ReplaceTemplate<T>(T template, bool isTablet) =>
        DeviceTemplates.Replace(
            GetTemplates(isTablet).UiTemplates,
            GetTemplates(isTablet).UiTemplates.FindIndex(one => one.GetType() == typeof(T)),
            template
        );

    public override bool ReplaceView<T>(T view, bool isTablet) =>
        DeviceTemplates.Replace(
            GetTemplates(isTablet).Windows,
            GetTemplates(isTablet).Windows.FindIndex(one => one is T),
            view
        );

    public override bool ReplaceViewController<T>(T viewController, bool isTablet) =>
        DeviceTemplates.Replace(
            GetTemplates(isTablet).ViewControllers,
            GetTemplates(isTablet).ViewControllers.FindIndex(one => one is T),
            viewController
        );

    /// <summary>
    /// This is the live list, not a copy, so adding to the set during an enumeration makes the
    /// enumeration fail.
    /// </summary>
    public override IEnumerable<AbstractWindowViewController> GetAllVc(bool isTablet) =>
        GetTemplates(isTablet).ViewControllers;

    public override IEnumerable<AbstractWindowView> GetAllView(bool isTablet) => GetTemplates(isTablet).Windows;

    public override IEnumerable<Component> GetAllTemplates(bool isTablet) => GetTemplates(isTablet).UiTemplates;

    /// <summary>Adds all templates of another catalogue.</summary>
    public void CopyFrom(UiSceneSettingsBase? other)
    {
        if (other is null)
            return;
        foreach (var isTablet in (bool[])[false, true])
        {
            // New entries go to the end and duplicates are kept. Lookups take the first match, so
            // existing templates win over copied ones within a set.
            GetTemplates(isTablet).ViewControllers.AddRange(other.GetAllVc(isTablet));
            GetTemplates(isTablet).Windows.AddRange(other.GetAllView(isTablet));
            GetTemplates(isTablet).UiTemplates.AddRange(other.GetAllTemplates(isTablet));
        }
    }

    private DeviceTemplates GetTemplates(bool isTablet) => isTablet ? Tablet : Phone;
}
