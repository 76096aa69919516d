using KivoChess.Core;

namespace KivoChess.Ui;

public delegate void WindowEventHandler(IWindowController window);
public delegate void WindowEventStaticHandler(IWindowController window, IWindowsManager manager);

/// <summary>
/// Opens, closes and finds windows by the type of their controller. Methods that open a window or go back return the
/// new top window, or null if nothing changed.
/// </summary>
public interface IWindowsManager : IDeviceTypeProvider
{
    event WindowEventHandler? OpenWindow;
    event WindowEventHandler? WindowClosed;
    event Action<KivoScreenOrientation>? OrientationChanged;

    /// <summary>Current orientation, either Portrait or Landscape.</summary>
    KivoScreenOrientation Orientation { get; }

    /// <summary>
    /// Called on Escape instead of going back one window. Set by the window on top, and reset to null when another
    /// window is opened or the top one is closed.
    /// </summary>
    Action? OnEscape { get; set; }

    bool IsOpened<T>()
        where T : class, IWindowController;
    IWindowController? GetTop();

    IWindowController? Open<T>(bool isPopup = false)
        where T : class, IWindowController => Open<T>(null, isPopup);
    IWindowController? Open<T>(IWindowTransition? transition, bool isPopup = false)
        where T : class, IWindowController;
    IWindowController? Open<T, TValue>(TValue value, bool isPopup = false)
        where T : class, IWindowController => Open<T, TValue>(value, null, isPopup);
    IWindowController? Open<T, TValue>(TValue value, IWindowTransition? transition, bool isPopup = false)
        where T : class, IWindowController;

    IWindowController? Back(IWindowTransition? transition = null);

    /// <summary>Closes several windows at once.</summary>
    IWindowController? Back(int count, IWindowTransition? transition = null);

    /// <summary>Closes all windows above the topmost window of this type.</summary>
    IWindowController? BackToSelectWindow<T>(IWindowTransition? transition = null)
        where T : class, IWindowController;

    /// <summary>Closes the topmost window of this type, even if other windows cover it.</summary>
    bool Close<T>(bool withOpenPrevious = true)
        where T : class, IWindowController;

    bool CloseTopmost(bool withOpenPrevious = true);

    /// <summary>Returns the view of this type for the current orientation.</summary>
    T GetView<T>()
        where T : class, IWindowView;

    void AddUiSceneSettings(UiSceneSettingsBase settings);

    /// <summary>Removes a catalogue and unloads the windows that were created from it.</summary>
    void RemoveSceneSettings(UiSceneSettingsBase settings);

    void Unload();
}

/// <summary>Creates window controllers, one for each type.</summary>
public interface IControllersFactory
{
    T? GetController<T>()
        where T : class, IWindowController;
    IWindowController? GetController(Type type);
    void UnloadController(IWindowController controller);
}

/// <summary>Calls <see cref="BackClick"/> when the player wants to go back.</summary>
public interface IBackButtonListener
{
    Action? BackClick { get; set; }
}
