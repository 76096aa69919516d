/*
 * Finds or makes the single controller for a requested window type, together with its view, and
 * takes both down again. GetController looks in the cache first, then asks the catalogues in
 * _settings for a template, copies it below the manager's node and initialises the copy. Each
 * successful catalogue lookup also notes the types in _viewTypesPerSettings, which is how
 * RemoveSceneSettings later knows what to unload. Views are kept separately with an orientation,
 * so one type can have several. The navigation stack has to let go of a window before its
 * controller is unloaded.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>This part creates windows from catalogues and unloads them.</summary>
public sealed partial class WindowsManager
{
    /// <summary>
    /// Orientation is that of the manager when the view was created, not the range that its
    /// template supports.
    /// </summary>
    private sealed record WindowViewInstance(Type Type, AbstractWindowView Instance, KivoScreenOrientation Orientation);

    /// <summary>
    /// The key is the type that was asked for first, which can be a base type of the controller
    /// stored under it.
    /// </summary>
    private readonly Dictionary<Type, IWindowController> _windowControllers = [];
    private readonly List<WindowViewInstance> _windowViews = [];

    /// <summary>
    /// Types of the windows that were created from each catalogue. These windows are unloaded with their catalogue.
    /// </summary>
    private readonly Dictionary<UiSceneSettingsBase, HashSet<Type>> _viewTypesPerSettings = [];

    public T? GetController<T>()
        where T : class, IWindowController => (T?)GetController(typeof(T));

    /// <summary>
    /// Returns null only if a plain controller class has no public parameterless constructor. A
    /// missing template is logged and thrown instead.
    /// </summary>
    public IWindowController? GetController(Type type)
    {
        // A window can first be requested by its base type and later by its own type.
        var key = _windowControllers.ContainsKey(type)
            ? type
            : _windowControllers.FirstOrDefault(pair => pair.Value.GetType() == type).Key;
        if (key is not null)
        {
            var known = _windowControllers[key];
            if (!known.IsLost())
                return known;
            // A lost controller must leave the dictionary before the method calls itself,
            // otherwise the same entry would be found again without end.
            _windowControllers.Remove(key);
            known.Unsubscribe();
            known.Hide(beforePopup: false, playAnimation: false);
            known.Unload();
            return GetController(type);
        }
        IWindowController controller;
        if (type.IsAssignableTo(typeof(IWindowViewController)))
        {
            // This kind of controller is itself a component, so the template is copied whole and
            // Init gets no separate view.
            var template = FindInCatalogues(type, settings => settings.GetViewController(type, IsTablet()))
                ?? throw LogAndCreateException($"[KivoUI] No prefab of type: {type.Name}");
            controller = template.Copy(Node);
            controller.Init(this, null, _localizationProvider);
        }
        else
        {
            if (type.GetConstructor(Type.EmptyTypes) is not { } constructor)
            {
                World.Log.Error($"[KivoUI] IWindowController: {type.Name} hasn't public parameterless constructor");
                return null;
            }
            controller = (IWindowController)constructor.Invoke(null);
            var viewType = controller.ViewType;
            // Destroyed views have to go first, or the search below could hand one to the new
            // controller.
            _windowViews.RemoveAll(one => !one.Instance.Alive);
            var view = _windowViews.Find(one => one.Type == viewType && (one.Orientation & Orientation) != 0)?.Instance
                ?? CreateView(viewType, FindView(viewType));
            controller.Init(this, view, _localizationProvider);
        }
        // Stored only after Init has succeeded, so a controller whose Init throws is not cached.
        _windowControllers.Add(type, controller);
        return controller;
    }

    public T GetView<T>()
        where T : class, IWindowView
    {
        // The template is looked up even if a view exists, because its orientations decide what
        // can be reused. A view created in portrait is returned in landscape too if the template
        // covers both. Without a template this throws.
        var template = FindView(typeof(T));
        _windowViews.RemoveAll(one => !one.Instance.Alive);
        var known = _windowViews.Find(one => one.Type == typeof(T) && (one.Orientation & template.Orientation) != 0);
        return (T)(IWindowView)(known?.Instance ?? CreateView(typeof(T), template));
    }

    public void UnloadController(IWindowController controller)
    {
        // Searches by instance, since the key can be a base type. A controller that is not in the
        // dictionary is still unloaded below.
        if (_windowControllers.FirstOrDefault(pair => pair.Value == controller).Key is { } type)
        {
            _windowViews.RemoveAll(one => one.Instance.Node == controller.GetView());
            _windowControllers.Remove(type);
            foreach (var types in _viewTypesPerSettings.Values)
                types.Remove(controller.ViewType);
        }
        controller.Unload();
    }

    /// <summary>
    /// Adding a catalogue twice has no effect. New ones go to the end, so for a type that several
    /// contain, the earlier catalogue wins.
    /// </summary>
    public void AddUiSceneSettings(UiSceneSettingsBase settings)
    {
        if (!_settings.Contains(settings))
            _settings.Add(settings);
    }

    public void RemoveSceneSettings(UiSceneSettingsBase settings)
    {
        // The catalogue is removed in either case; the rest is needed only if windows were created
        // from it.
        if (!_settings.Remove(settings) || !_viewTypesPerSettings.Remove(settings, out var types))
            return;
        // Remembered so that a last window is shown only when this removal has emptied the top,
        // not when nothing was open before.
        var hadTop = _stack.GetTop() is not null;
        // Works on a copy, because UnloadController removes entries from the dictionary during the
        // loop.
        foreach (
            var controller in _windowControllers
                .Values.Where(controller => types.Contains(controller.ViewType))
                .ToArray()
        )
        {
            _stack.Unload(controller);
            UnloadController(controller);
        }
        if (hadTop && _stack.GetTop() is null)
            _stack.ShowLastWindow();
        else
            _stack.ShowWindowsBelowPopups();
    }

    public bool ReplaceTemplate<T>(T template, bool isTablet)
        where T : Component => ReplaceInAll(settings => settings.ReplaceTemplate(template, isTablet));

    public bool ReplaceView<T>(T view, bool isTablet)
        where T : AbstractWindowView => ReplaceInAll(settings => settings.ReplaceView(view, isTablet));

    public bool ReplaceViewController<T>(T viewController, bool isTablet)
        where T : AbstractWindowViewController =>
        ReplaceInAll(settings => settings.ReplaceViewController(viewController, isTablet));

    /// <summary>
    /// The order matters: first the stack, then the controllers, then the views that are still
    /// alive. The catalogues stay listed, so windows can be created again afterwards.
    /// </summary>
    public void Unload()
    {
        if (!IsInitialized)
            return;
        _stack.Unload();
        foreach (var controller in _windowControllers.Values.ToArray())
            controller.Unload();
        foreach (var view in _windowViews)
            view.Instance.AliveOrNull()?.Unload(); // views for the other orientation, which have no controller
        _windowControllers.Clear();
        _windowViews.Clear();
        _viewTypesPerSettings.Clear();
    }

    /// <summary>Replaces a template in every catalogue that has it.</summary>
    private bool ReplaceInAll(Func<UiSceneSettingsBase, bool> replace)
    {
        var any = false;
        // The operator |= does not short-circuit, so later catalogues are also asked after one has
        // replaced its template. Windows in the cache are not touched here.
        foreach (var settings in _settings)
            any |= replace(settings);
        return any;
    }

    private AbstractWindowView FindView(Type type) =>
        FindInCatalogues(type, settings => settings.GetView(type, IsTablet(), Orientation))
        ?? throw LogAndCreateException($"[KivoUI] No prefab of type: {type.Name} for orientation: {Orientation}");

    private AbstractWindowView CreateView(Type type, AbstractWindowView template)
    {
        var view = template.Copy(Node);
        view.Init();
        _windowViews.Add(new(type, view, Orientation));
        return view;
    }

    private T? FindInCatalogues<T>(Type type, Func<UiSceneSettingsBase, T?> ask)
        where T : Component
    {
        foreach (var settings in _settings)
        {
            if (ask(settings) is not { } template)
                continue;
            if (!_viewTypesPerSettings.TryGetValue(settings, out var types))
                _viewTypesPerSettings[settings] = types = [];
            // Both types are noted, because the requested one can be a base type, while a
            // controller's ViewType may name the template's own.
            types.Add(type);
            types.Add(template.GetType());
            return template;
        }
        return null;
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write it after "?? throw".
    /// </summary>
    private InvalidOperationException LogAndCreateException(string problem)
    {
        World.Log.Error(problem);
        return new(problem);
    }
}
