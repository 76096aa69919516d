using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The context of a scene with windows of its own: it sets them up, tells the rest of the app which screen the player sees, and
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
        if (_windowsManager.Node.Get<IBackButtonListener>() is null) _windowsManager.Node.Add<DefaultBackButtonListener>();
        _windowsManager.Initialize(Service<ILocalizationListener>());
        Service<InputLocker>().UnlockInput();       // nobody is left to give back what the old scene had locked
        Bind(_windowsManager);
        Bind<DisposableSceneContext>(this);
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

    protected virtual void OnOpenWindow(IWindowController window)
    {
        var resolver = Service<WindowsManagersResolver>();
        resolver.SetActiveScreenToModule(window.ScreenId);
        resolver.OnOpenWindow(_windowsManager);
        Service<GameStartPlacementResolver>().TrySetPlacement(window.ScreenId);
        var utils = Service<KivoUtils>();
        if (window.IsStatusBar && utils.StatusBar != window.StatusBar) utils.StatusBar = window.StatusBar;
    }

    /// <summary>A service that is there by the time a scene with windows comes.</summary>
    protected static T Service<T>() where T : class =>
        ProjectContext.GetInstance<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} yet");
}
