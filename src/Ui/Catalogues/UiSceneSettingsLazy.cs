using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Reference to a template that is loaded when it is first used. The type of the template is known before that.
/// </summary>
public sealed class ViewData<T>(Asset<T> reference)
    where T : class
{
    /// <summary>Type of the original template. It stays the same when the template is replaced.</summary>
    private readonly Type? _type = reference.IsSet ? reference.AssetType : null;
    private Asset<T> _object = reference;

    public T? View
    {
        get => _object.IsSet ? _object.Value : null;
        set => _object = value is null ? default : new(value);
    }

    /// <summary>Returns whether the template has this type or a base type of it.</summary>
    public bool IsSuitable(Type type) => _object.IsSet && _type?.IsAssignableFrom(type) == true;

    /// <summary>Returns whether the template's type is this type or derived from it.</summary>
    public bool IsOfType(Type type) => _object.IsSet && type.IsAssignableFrom(_type);
}

/// <summary>References to all templates for phones, or to all for tablets.</summary>
public sealed class DeviceTemplatesLazy
{
    [Authored]
    private List<Asset<AbstractWindowView>> _views = [];

    [Authored]
    private List<Asset<AbstractWindowViewController>> _viewControllers = [];

    [Authored]
    private List<Asset<Component>> _objects = [];

    public List<ViewData<AbstractWindowView>> Views => field ??= CreateEntries(_views);
    public List<ViewData<AbstractWindowViewController>> ViewControllers => field ??= CreateEntries(_viewControllers);
    public List<ViewData<Component>> Objects => field ??= CreateEntries(_objects);

    /// <summary>
    /// Returns the view for this type. If there are several, prefers the first one for this orientation.
    /// </summary>
    public AbstractWindowView? GetView(Type type, KivoScreenOrientation orientation)
    {
        var suitable = Views.FindAll(entry => entry.IsSuitable(type));
        return
            suitable.Count > 1 && suitable.Find(entry => (entry.View!.Orientation & orientation) != 0) is { } matching
            ? matching.View
            : suitable.FirstOrDefault()?.View;
    }

    /// <summary>
    /// Returns the window for this type. For a base type, returns the first window that is derived from it.
    /// </summary>
    public AbstractWindowViewController? GetViewController(Type type) =>
        Find(ViewControllers, type) ?? ViewControllers.Find(entry => entry.IsOfType(type))?.View;

    public T? FindObject<T>()
        where T : Component => Find(Objects, typeof(T)) as T;

    public static int FindIndex<T>(List<ViewData<T>> list, Type type)
        where T : class => list.FindIndex(entry => entry.IsSuitable(type));

    internal static bool Replace<T>(List<ViewData<T>> list, Type type, T template)
        where T : class
    {
        var index = FindIndex(list, type);
        if (index >= 0)
            list[index].View = template;
        return index >= 0;
    }

    private static T? Find<T>(List<ViewData<T>> list, Type type)
        where T : class => list.Find(entry => entry.IsSuitable(type))?.View;

    private static List<ViewData<T>> CreateEntries<T>(List<Asset<T>> references)
        where T : class => references.ConvertAll(reference => new ViewData<T>(reference));
}

/// <summary>Catalogue whose templates are loaded on first use.</summary>
[PackSafe]
public sealed class UiSceneSettingsLazy : UiSceneSettingsBase
{
    [Authored]
    private DeviceTemplatesLazy _phone = new();

    [Authored]
    private DeviceTemplatesLazy _tablet = new();

    public override AbstractWindowViewController? GetViewController(Type type, bool isTablet) =>
        TemplatesFor(isTablet).GetViewController(type) ?? TemplatesFor(!isTablet).GetViewController(type);

    public override AbstractWindowView? GetView(Type type, bool isTablet, KivoScreenOrientation orientation) =>
        TemplatesFor(isTablet).GetView(type, orientation) ?? TemplatesFor(!isTablet).GetView(type, orientation);

    public override T? GetTemplate<T>(bool isTablet)
        where T : class => TemplatesFor(isTablet).FindObject<T>() ?? TemplatesFor(!isTablet).FindObject<T>();

    public override bool ReplaceTemplate<T>(T template, bool isTablet) =>
        DeviceTemplatesLazy.Replace(TemplatesFor(isTablet).Objects, template.GetType(), template);

    public override bool ReplaceView<T>(T view, bool isTablet) =>
        DeviceTemplatesLazy.Replace(TemplatesFor(isTablet).Views, typeof(T), view);

    public override bool ReplaceViewController<T>(T viewController, bool isTablet) =>
        DeviceTemplatesLazy.Replace(TemplatesFor(isTablet).ViewControllers, typeof(T), viewController);

    public override IEnumerable<AbstractWindowViewController> GetAllVc(bool isTablet) =>
        LoadAll(TemplatesFor(isTablet).ViewControllers);

    public override IEnumerable<AbstractWindowView> GetAllView(bool isTablet) => LoadAll(TemplatesFor(isTablet).Views);

    public override IEnumerable<Component> GetAllTemplates(bool isTablet) => LoadAll(TemplatesFor(isTablet).Objects);

    private DeviceTemplatesLazy TemplatesFor(bool isTablet) => isTablet ? _tablet : _phone;

    private static IEnumerable<T> LoadAll<T>(List<ViewData<T>> entries)
        where T : class => entries.Select(entry => entry.View).OfType<T>();
}
