using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// Context of a scene with its own windows. Initializes the windows, and releases the scene's resources before the next
/// scene is loaded.
/// </summary>
public abstract class DisposableSceneContext : SceneContext, IDisposable
{
    [Authored]
    private WindowsManager _windowsManager = null!;
    private bool _isDisposed;

    protected WindowsManager Windows => _windowsManager;
    protected CompositeDisposable Disposables { get; private set; } = null!;

    protected override void InitContainer()
    {
        Disposables = Service<CompositeDisposable>();
        _windowsManager.Initialize(Service<ILocalizationListener>());
        Service<InputLocker>().UnlockInput(); // nobody else releases the locks of the old scene
        Bind(_windowsManager);
        Bind<DisposableSceneContext>(this);
        Service<WindowsManagersResolver>().Register(_windowsManager);
        _windowsManager.OpenWindow += OnOpenWindow;
    }

    /// <summary>Runs once, when the player leaves the scene. Its nodes still exist then.</summary>
    public void Dispose()
    {
        if (_isDisposed)
            return;
        _isDisposed = true;
        _windowsManager.OpenWindow -= OnOpenWindow;
        DisposeAction();
        GC.SuppressFinalize(this);
    }

    protected virtual void DisposeAction() => Disposables.Dispose();

    protected override void OnDestroyed()
    {
        Dispose();
        base.OnDestroyed();
    }

    protected virtual void OnOpenWindow(IWindowController window) =>
        Service<GameStartPlacementResolver>().TrySetPlacement(window.ScreenId);
}
