using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The templates of one device class, at hand as soon as the catalogue is loaded.</summary>
public sealed class DeviceTemplates
{
    [Authored] public List<AbstractWindowView> Windows { get; private set; } = [];
    [Authored] public List<AbstractWindowViewController> ViewControllers { get; private set; } = [];
    [Authored] public List<Component> UiTemplates { get; private set; } = [];

    /// <summary>One that suits the orientation if there is one, else the first of the type.</summary>
    public AbstractWindowView? GetView(Type type, KivoScreenOrientation orientation) =>
        Windows.Find(view => type.IsInstanceOfType(view) && (view.Orientation & orientation) != 0) ?? Windows.Find(type.IsInstanceOfType);

    public AbstractWindowViewController? GetViewController(Type type) => ViewControllers.Find(type.IsInstanceOfType);

    internal static bool Replace<T>(List<T> list, int index, T template)
    {
        if (index >= 0) list[index] = template;
        return index >= 0;
    }
}

/// <summary>A catalogue that holds its templates directly.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    [Authored] public DeviceTemplates Phone { get; private set; } = new();
    [Authored] public DeviceTemplates Tablet { get; private set; } = new();

    public override AbstractWindowViewController? GetViewController(Type type, bool isTablet) =>
        Of(isTablet).GetViewController(type) ?? Of(!isTablet).GetViewController(type);

    public override AbstractWindowView? GetView(Type type, bool isTablet, KivoScreenOrientation orientation) =>
        Of(isTablet).GetView(type, orientation) ?? Of(!isTablet).GetView(type, orientation);

    public override T? GetTemplate<T>(bool isTablet) where T : class =>
        Of(isTablet).UiTemplates.OfType<T>().FirstOrDefault() ?? Of(!isTablet).UiTemplates.OfType<T>().FirstOrDefault();

    public override bool ReplaceTemplate<T>(T template, bool isTablet) =>
        DeviceTemplates.Replace(Of(isTablet).UiTemplates, Of(isTablet).UiTemplates.FindIndex(one => one.GetType() == typeof(T)), template);

    public override bool ReplaceView<T>(T view, bool isTablet) =>
        DeviceTemplates.Replace(Of(isTablet).Windows, Of(isTablet).Windows.FindIndex(one => one is T), view);

    public override bool ReplaceViewController<T>(T viewController, bool isTablet) =>
        DeviceTemplates.Replace(Of(isTablet).ViewControllers, Of(isTablet).ViewControllers.FindIndex(one => one is T), viewController);

    public override IEnumerable<AbstractWindowViewController> GetAllVc(bool isTablet) => Of(isTablet).ViewControllers;
    public override IEnumerable<AbstractWindowView> GetAllView(bool isTablet) => Of(isTablet).Windows;
    public override IEnumerable<Component> GetAllTemplates(bool isTablet) => Of(isTablet).UiTemplates;

    /// <summary>Adds everything that another catalogue has.</summary>
    public void CopyFrom(UiSceneSettingsBase? other)
    {
        if (other is null) return;
        foreach (var isTablet in (bool[])[false, true])
        {
            Of(isTablet).ViewControllers.AddRange(other.GetAllVc(isTablet));
            Of(isTablet).Windows.AddRange(other.GetAllView(isTablet));
            Of(isTablet).UiTemplates.AddRange(other.GetAllTemplates(isTablet));
        }
    }

    private DeviceTemplates Of(bool isTablet) => isTablet ? Tablet : Phone;
}
