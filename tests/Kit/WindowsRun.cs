/*
 * Starts a test run whose scene holds little more than a canvas and a WindowsManager. The manager
 * gets its windows from the catalogue asset, while language, dark mode and profile go on to
 * TestRun.Start.
 */
using System.Runtime.CompilerServices;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Kit;

/// <summary>Starts a run that can show all windows of one catalogue, set up like those of the game.</summary>
public static class WindowsRun
{
    /// <summary>
    /// The compiler fills in test with the name of the calling method, so callers normally leave it
    /// out.
    /// </summary>
    public static TestRun Start(
        string catalogue,
        DeviceProfile? profile = null,
        string language = "en",
        bool dark = false,
        Action<WindowsManager>? begin = null,
        [CallerMemberName] string test = ""
    ) =>
        TestRun.Start(
            world =>
            {
                var appearance = new Appearance(world);
                PlaybackController.AddSettings(world.Assets.Load<SoundEngineSettingsScriptable>("sounds/common"));
                var canvas = new Box("Windows") { Anchors = Anchors.Fill };
                canvas.Add<Canvas>();
                canvas.Add<CanvasScalerUtil>();
                canvas.Add<DefaultBackButtonListener>();
                var manager = canvas.Add<WindowsManager>();
                manager.Initialize(appearance.Listener, [world.Assets.Load<UiSceneSettingsBase>(catalogue)]);
                // Comes after Initialize, so the callback receives a manager that already knows
                // its catalogue.
                begin?.Invoke(manager);
            },
            profile,
            options: new() { Language = language, Dark = dark },
            test: test
        );
}
