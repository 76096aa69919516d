using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>What a window does to the device's multi-touch while it has input.</summary>
public enum KivoUiMultiTouch { Ignore = 0, Enabled = 1, Disabled = 2 }

/// <summary>
/// One window as the navigation sees it. It is made hidden; shown and hidden as often as needed; subscribed, which means that
/// it receives input, only while it is on top and has finished appearing; and unloaded once.
/// </summary>
public interface IWindowController
{
    KivoUiMultiTouch MultiTouch { get; }
    bool IsStatusBar { get; }
    StatusBarStyle StatusBar { get; }
    bool IsSubscribed { get; }
    bool IsShown { get; }

    /// <summary>Unloaded whenever it is closed, and made anew when it is needed again.</summary>
    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    // For the window's owner; the framework itself uses only transitions that are passed to it.
    IWindowTransition? DefaultOpenTransaction { get; set; }
    IWindowTransition? DefaultCloseTransaction { get; set; }

    Type ViewType { get; }

    /// <summary>Names the screen, in the analytics and for advertisements.</summary>
    string ScreenId { get; }

    void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization);
    Box? GetView();
    void Subscribe();
    void Unsubscribe();
    void Show(bool playAnimation, Action? onComplete = null);

    /// <param name="beforePopup">A popup opens above the window, which therefore stays visible.</param>
    /// <param name="playAnimation">Whether it may take its time.</param>
    /// <param name="onComplete">Called once, when nothing of the window shows any more.</param>
    void Hide(bool beforePopup, bool playAnimation, Action? onComplete = null);

    void Unload();
}

/// <summary>A window whose controller sits on the window itself.</summary>
public interface IWindowViewController : IWindowController;

/// <summary>A window that is opened with a value, which reaches it before it is shown.</summary>
public interface IOpen<in T>
{
    void Open(T value);
}

/// <summary>The visible side of a window.</summary>
public interface IWindowView
{
    KivoUiMultiTouch MultiTouch { get; }
    bool IsStatusBar { get; }
    StatusBarStyle StatusBar { get; }
    bool IsOneOff { get; }
    SafeAreaBase? SafeArea { get; }

    /// <summary>In which orientations this view may be used.</summary>
    KivoScreenOrientation Orientation { get; set; }

    void Init();
    void Show(bool playAnimation, Action? onComplete = null);
    void Hide(bool playAnimation, Action? onComplete = null);
    void Subscribe();
    void Unsubscribe();
    void SetFinalizeCallback(Action? callback);
    void Unload();
}
