using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// Reports each opened window to the collector of screenshots, after the window's animation has ended. Stays active
/// when the scene changes.
/// </summary>
public sealed class IteratorListener : Component
{
    private const float ReportDelaySeconds = 1;
    private IIteratorProvider _provider = null!;

    public static IteratorListener Instantiate(IIteratorProvider provider)
    {
        var listener = new Node("[ScreenCaster]").Add<IteratorListener>();
        listener._provider = provider;
        listener.Node.KeepAcrossScenes();
        return listener;
    }

    protected override void OnCreated() => WindowsManager.OpenWindowStatic += OnOpenWindow;

    protected override void OnDestroyed() => WindowsManager.OpenWindowStatic -= OnOpenWindow;

    private void OnOpenWindow(IWindowController window, IWindowsManager manager) =>
        Deferred.DoInSeconds(
            ReportDelaySeconds,
            () =>
            {
                if (manager.GetTop() == window)
                    _provider.OnScreenChanged(window.ScreenId);
            },
            this
        );
}
