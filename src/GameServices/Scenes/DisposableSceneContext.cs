using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// The context of a scene with windows of its own: it sets them up, and
/// gives back what the scene has taken before the next one comes.
/// </summary>
public abstract class DisposableSceneContext : SceneContext, IDisposable
{
    [Authored] private WindowsManager _windowsManager = null!;
    private bool _isDisposed;

    protected WindowsManager Windows => _windowsManager;
    protected CompositeDisposable Composite { get; private set; } = null!;

    protected override void InitContainer()
    {
        Composite = Service<CompositeDisposable>();
        _windowsManager.Initialize(Service<ILocalizationListener>());
        Service<InputLocker>().UnlockInput();       // nobody is left to give back what the old scene had locked
        Bind(_windowsManager);
        Bind<DisposableSceneContext>(this);
        Service<WindowsManagersResolver>().Register(_windowsManager);
        _windowsManager.OpenWindow += OnOpenWindow;
    }

    /// <summary>Once, when the scene is left; its nodes are still there.</summary>
    public void Dispose()
    {
        if (_isDisposed) return;
        _isDisposed = true;
        _windowsManager.OpenWindow -= OnOpenWindow;
        DisposeAction();
        GC.SuppressFinalize(this);
    }

    protected virtual void DisposeAction() => Composite.Dispose();

    protected override void OnDestroyed()
    {
        Dispose();
        base.OnDestroyed();
    }

    protected virtual void OnOpenWindow(IWindowController window) => Service<GameStartPlacementResolver>().TrySetPlacement(window.ScreenId);
}
