using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>How a window changes the multi-touch setting of the device while the window receives input.</summary>
public enum KivoUiMultiTouch
{
    Ignore = 0,
    Enabled = 1,
    Disabled = 2,
}

/// <summary>
/// A window that can be opened and closed. It is created hidden, can be shown and hidden several times, and is unloaded
/// once. It is only subscribed while it is on top and has finished appearing. Only a subscribed window receives input.
/// </summary>
public interface IWindowController
{
    KivoUiMultiTouch MultiTouch { get; }
    bool IsStatusBar { get; }
    StatusBarStyle StatusBar { get; }
    bool IsSubscribed { get; }
    bool IsShown { get; }

    /// <summary>Whether the window is unloaded whenever it is closed, and created again when it is needed.</summary>
    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    // Transitions that the owner of the window sets and uses. The windows manager ignores them.
    IWindowTransition? DefaultOpenTransaction { get; set; }
    IWindowTransition? DefaultCloseTransaction { get; set; }

    Type ViewType { get; }

    /// <summary>Name of the screen in analytics and for ads.</summary>
    string ScreenId { get; }

    void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization);
    Box? GetView();
    void Subscribe();
    void Unsubscribe();
    void Show(bool playAnimation, Action? onComplete = null);

    /// <param name="beforePopup">
    /// Whether the reason is a popup that opens above the window. The window then stays visible.
    /// </param>
    /// <param name="playAnimation">Whether to play the window's animation.</param>
    /// <param name="onComplete">Called once when the window is hidden.</param>
    void Hide(bool beforePopup, bool playAnimation, Action? onComplete = null);

    void Unload();
}

/// <summary>A window whose controller and view are one component.</summary>
public interface IWindowViewController : IWindowController;

/// <summary>A window that needs a value. <see cref="Open"/> is called before the window is shown.</summary>
public interface IOpen<in T>
{
    void Open(T value);
}

/// <summary>The visible part of a window.</summary>
public interface IWindowView
{
    KivoUiMultiTouch MultiTouch { get; }
    bool IsStatusBar { get; }
    StatusBarStyle StatusBar { get; }
    bool IsOneOff { get; }
    SafeAreaBase? SafeArea { get; }

    /// <summary>Orientations that this view supports.</summary>
    KivoScreenOrientation Orientation { get; set; }

    void Init();
    void Show(bool playAnimation, Action? onComplete = null);
    void Hide(bool playAnimation, Action? onComplete = null);
    void Subscribe();
    void Unsubscribe();
    void SetFinalizeCallback(Action? callback);
    void Unload();
}
