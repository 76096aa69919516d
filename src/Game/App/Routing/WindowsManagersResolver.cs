using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A manager that carries one gets the back key only while it was the last to open a window.</summary>
public sealed class TemplateBackButtonListener : Component, IBackButtonListener
{
    public Action? BackClick { get; set; }
}

/// <summary>Knows which screen the player sees, tells the device about it, and sends the back key to the windows that it belongs to.</summary>
public sealed class WindowsManagersResolver : Component, IFrameHook
{
    private KivoUtils _kivoUtils = null!;
    private TemplateBackButtonListener? _listener;
    private string _last = "";

    public string PreviousRegisteredScreenId { get; private set; } = "";

    /// <summary>Empty while the splash shows: nobody starts a game from there.</summary>
    public string LastRegisteredScreenId => _last == Constants.ScreenId.Splash ? "" : _last;

    public void Initialize(KivoUtils kivoUtils, IKivoAppController appController)
    {
        _kivoUtils = kivoUtils;
        appController.AppStateChanged += OnAppStateChanged;
    }

    public void SetActiveScreenToModule(string screenId)
    {
        _kivoUtils.SetActiveScreenToModule(screenId, true);
        (PreviousRegisteredScreenId, _last) = (_last, screenId);
    }

    public void OnOpenWindow(WindowsManager manager) => _listener = manager.Node.Get<TemplateBackButtonListener>();

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed) _listener.OrNull()?.BackClick?.Invoke();
    }

    private void OnAppStateChanged(KivoAppState state)
    {
        if (state == KivoAppState.foreground) _kivoUtils.SetActiveScreenToModule(_last, true);
    }
}
