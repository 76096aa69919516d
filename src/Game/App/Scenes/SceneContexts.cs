using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The first scene waits for the player's answer about consent. Whatever it is, the game goes on.</summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => Service<IKivoAppController>().ConsentAccepted += OnConsentAccepted;

    /// <summary>The project's own services have been made by now: it listened first.</summary>
    private void OnConsentAccepted(bool accepted)
    {
        Service<IKivoAppController>().ConsentAccepted -= OnConsentAccepted;
        if (!StartFailure.HasFailed) SceneHelper.LoadScene(ProjectScenes.Bootstrap);
    }
}

/// <summary>Shows the splash until everything has started.</summary>
public sealed class BootstrapSceneContext : SceneContext
{
    [Authored] private WindowsManager _windowsManager = null!;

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
