using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Waits in the first scene for the player's answer about consent. Both answers lead to the next scene.
/// </summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => Service<IKivoAppController>().ConsentAccepted += OnConsentAccepted;

    /// <summary>
    /// Loads the next scene. The services already exist, because the project context handles this event first.
    /// </summary>
    private void OnConsentAccepted(bool accepted)
    {
        Service<IKivoAppController>().ConsentAccepted -= OnConsentAccepted;
        if (!StartFailure.HasFailed)
            SceneHelper.LoadScene(ProjectScenes.Bootstrap);
    }
}

/// <summary>Shows the splash until the game has started.</summary>
public sealed class BootstrapSceneContext : SceneContext
{
    [Authored]
    private WindowsManager _windowsManager = null!;

    protected override void InitContainer()
    {
        _windowsManager.Initialize(ProjectContext.GetInstance<ILocalizationListener>());
        Bind(_windowsManager);
        Service<WindowsManagersResolver>().SetActiveScreenToModule(Constants.ScreenId.Splash);
        _windowsManager.Open<SplashWindowController>();
    }
}

public sealed class MenuSceneContext : DisposableSceneContext
{
    protected override void InitContainer()
    {
        base.InitContainer();
        Service<GameModeController>().OpenMainScreen(Windows);
    }
}
