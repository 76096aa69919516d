using KivoChess.Core;

namespace KivoChess.Ui;

public delegate void WindowEventHandler(IWindowController window);
public delegate void WindowEventStaticHandler(IWindowController window, IWindowsManager manager);

/// <summary>
/// Opens, closes and finds windows by the type of their controller. What opens or goes back answers with the window that is
/// then on top, or null if nothing changed.
/// </summary>
public interface IWindowsManager : IDeviceTypeProvider
{
    event WindowEventHandler? OpenWindow;
    event WindowEventHandler? WindowClosed;
    event Action<KivoScreenOrientation>? OrientationChanged;

    /// <summary>Portrait or Landscape.</summary>
    KivoScreenOrientation Orientation { get; }

    /// <summary>Takes the place of going back one window, until the next change of windows.</summary>
    Action? OnEscape { get; set; }

    bool IsOpened<T>() where T : class, IWindowController;
    IWindowController? GetTop();

    IWindowController? Open<T>(bool isPopup = false) where T : class, IWindowController => Open<T>(null, isPopup);
    IWindowController? Open<T>(IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;
    IWindowController? Open<T, TValue>(TValue value, bool isPopup = false) where T : class, IWindowController => Open<T, TValue>(value, null, isPopup);
    IWindowController? Open<T, TValue>(TValue value, IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;

    IWindowController? Back(IWindowTransition? transition = null);

    /// <summary>Closes several windows at once.</summary>
    IWindowController? Back(int count, IWindowTransition? transition = null);

    /// <summary>Closes everything above the uppermost window of this type.</summary>
    IWindowController? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Closes the uppermost window of this type, wherever it stands.</summary>
    bool Close<T>(bool withOpenPrevious = true) where T : class, IWindowController;

    bool CloseTopmost(bool withOpenPrevious = true);

    /// <summary>The view of this type that suits the present orientation.</summary>
    T GetView<T>() where T : class, IWindowView;

    void AddUiSceneSettings(UiSceneSettingsBase settings);

    /// <summary>Also unloads the windows that came from it.</summary>
    void RemoveSceneSettings(UiSceneSettingsBase settings);

    void Unload();
}

/// <summary>Keeps one controller for each window type.</summary>
public interface IControllersFactory
{
    T? GetController<T>() where T : class, IWindowController;
    IWindowController? GetController(Type type);
    void UnloadController(IWindowController controller);
}

/// <summary>Tells that the player wants to go back.</summary>
public interface IBackButtonListener
{
    Action? BackClick { get; set; }
}
