using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Creates windows and navigates between them. There is one controller for each type of window, and its view is created
/// from a template in a catalogue. The game has a manager, and so does each feature with its own windows.
/// </summary>
public sealed partial class WindowsManager
    : Component,
        IWindowsManager,
        IControllersFactory,
        IAppearingScreen,
        ISizeHook
{
    /// <summary>Listeners that are called for the windows of all managers.</summary>
    private sealed class SharedState
    {
        public WindowEventStaticHandler? Opened;
        public WindowEventStaticHandler? Closed;
    }

    [Authored]
    private List<UiSceneSettingsBase> _settings = [];

    private NavigationStack _stack = null!;
    private IDeviceTypeProvider _deviceTypeProvider = new DeviceTypeProvider();
    private ILocalizationListener? _localizationProvider;

    public static event WindowEventStaticHandler? OpenWindowStatic
    {
        add => World.Current.Shared<SharedState>().Opened += value;
        remove => World.Current.Shared<SharedState>().Opened -= value;
    }

    public static event WindowEventStaticHandler? WindowClosedStatic
    {
        add => World.Current.Shared<SharedState>().Closed += value;
        remove => World.Current.Shared<SharedState>().Closed -= value;
    }

    public event WindowEventHandler? OpenWindow;
    public event WindowEventHandler? WindowClosed;
    public event Action<KivoScreenOrientation>? OrientationChanged;

    public KivoScreenOrientation Orientation { get; private set; } = KivoScreenOrientation.Portrait;
    public Action? OnEscape { get; set; }
    public bool IsInitialized { get; private set; }
    public Canvas? Canvas => Node.Get<Canvas>();

    /// <summary>
    /// Prepares the manager with the given catalogues of windows, or by default with those that the manager's own
    /// template names. If the manager is already initialised, first unloads all its windows.
    /// </summary>
    public void Initialize(
        ILocalizationListener? localization,
        IEnumerable<UiSceneSettingsBase>? settings = null,
        IDeviceTypeProvider? deviceType = null
    )
    {
        if (IsInitialized)
            Unload();
        if (settings is not null)
            _settings = [.. settings];
        _deviceTypeProvider = deviceType ?? _deviceTypeProvider;
        _localizationProvider = localization;
        Orientation = ScreenOrientation;
        _stack = new(this) { WindowClosed = OnWindowClosed, PostponedCloseDone = OnPostponedCloseDone };
        if (Node.Get<IBackButtonListener>() is { } listener)
            listener.BackClick = OnBackClick;
        IsInitialized = true;
    }

    /// <summary>Whether a window is still appearing. It does not receive touches yet.</summary>
    public bool IsInTransition => IsInitialized && _stack.IsInTransition;

    /// <summary>
    /// Not a popup, because a popup can appear by itself. A click at that moment was meant for the screen below it.
    /// </summary>
    Node? IAppearingScreen.AppearingScreen => IsInTransition && !_stack.IsTopPopup() ? GetTop()?.GetView() : null;

    public bool IsTablet() => _deviceTypeProvider.IsTablet();

    public bool IsOpened<T>()
        where T : class, IWindowController => IsInitialized && _stack.IsOpened<T>();

    public IWindowController? GetTop() => IsInitialized ? _stack.GetTop() : null;

    public IWindowController? Open<T>(bool isPopup = false)
        where T : class, IWindowController => Open<T>(null, isPopup);

    public IWindowController? Open<T>(IWindowTransition? transition, bool isPopup = false)
        where T : class, IWindowController
    {
        OnEscape = null;
        return NotifyOpened(_stack.Push<T>(isPopup, transition));
    }

    /// <summary>Opens a window whose type is only known at run time.</summary>
    public IWindowController? Open(Type type, bool isPopup = false)
    {
        if (!type.IsAssignableTo(typeof(IWindowController)))
            throw new ArgumentException($"[KivoUI] {type.Name} not implements IWindowController", nameof(type));
        OnEscape = null;
        return NotifyOpened(_stack.Push(type, isPopup, null));
    }

    public IWindowController? Open<T, TValue>(TValue value, bool isPopup = false)
        where T : class, IWindowController => Open<T, TValue>(value, null, isPopup);

    public IWindowController? Open<T, TValue>(TValue value, IWindowTransition? transition, bool isPopup = false)
        where T : class, IWindowController
    {
        OnEscape = null;
        return NotifyOpened(_stack.Push<T, TValue>(value, isPopup, transition));
    }

    public IWindowController? Back(IWindowTransition? transition = null)
    {
        OnEscape = null;
        return GetTop() is null ? null : NotifyOpened(_stack.Pop(transition, withOpenPrevious: true));
    }

    public IWindowController? Back(int count, IWindowTransition? transition = null)
    {
        OnEscape = null;
        return GetTop() is null ? null : NotifyOpened(_stack.Pop(count, transition));
    }

    public IWindowController? BackToSelectWindow<T>(IWindowTransition? transition = null)
        where T : class, IWindowController
    {
        OnEscape = null;
        return NotifyOpened(_stack.BackToSelectedWindow<T>(transition));
    }

    public bool Close<T>(bool withOpenPrevious = true)
        where T : class, IWindowController
    {
        if (GetTop() is T)
            OnEscape = null;
        return _stack.Close<T>(withOpenPrevious);
    }

    public bool CloseTopmost(bool withOpenPrevious = true)
    {
        OnEscape = null;
        return _stack.Pop(null, withOpenPrevious) is not null;
    }

    public void CloseAll()
    {
        OnEscape = null;
        _stack.CloseAll();
    }

    /// <summary>Follows the screen's orientation, which changes only together with its size.</summary>
    void ISizeHook.OnSizeChanged()
    {
        if (!IsInitialized || Orientation == ScreenOrientation)
            return;
        Orientation = ScreenOrientation;
        Node.Get<CanvasScalerUtil>()?.ApplyReferenceResolution();
        World.LayOutNow();
        OrientationChanged?.Invoke(Orientation);
        _stack.ShowWindowsBelowPopups(); // windows may have new views for this orientation
    }

    private static KivoScreenOrientation ScreenOrientation =>
        ScreenUtils.IsLandscape ? KivoScreenOrientation.Landscape : KivoScreenOrientation.Portrait;

    /// <summary>
    /// Goes back one window. Ignored while a window is still appearing, because the player meant the previous window,
    /// and if only one window is open, because the screen would be empty without it.
    /// </summary>
    private void OnBackClick()
    {
        if (OnEscape is { } instead)
            instead();
        else if (!_stack.IsInTransition && !IsOnlyWindow)
            Back();
    }

    /// <summary>Whether the top window is the only one, also among those of all other managers.</summary>
    private bool IsOnlyWindow =>
        _stack.Count == 1 && World.All<WindowsManager>().All(manager => manager == this || manager.GetTop() is null);

    private void OnPostponedCloseDone(IWindowController window)
    {
        OnEscape = null;
        NotifyOpened(window);
    }

    private T? NotifyOpened<T>(T? window)
        where T : class, IWindowController
    {
        if (window is null)
            return null;
        OpenWindow?.Invoke(window);
        World.Shared<SharedState>().Opened?.Invoke(window, this);
        return window;
    }

    private void OnWindowClosed(IWindowController window)
    {
        WindowClosed?.Invoke(window);
        World.Shared<SharedState>().Closed?.Invoke(window, this);
    }
}
