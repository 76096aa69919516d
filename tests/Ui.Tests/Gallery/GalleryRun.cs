using System.Runtime.CompilerServices;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>The gallery on a screen, set up as the game sets up its own windows.</summary>
internal static class GalleryRun
{
    public static TestRun Start(DeviceProfile? profile = null, string language = "en", bool dark = false, [CallerMemberName] string test = "") => TestRun.Start(world =>
    {
        var appearance = new Appearance(world);
        PlaybackController.AddSettings(world.Assets.Load<SoundEngineSettingsScriptable>("sounds/common"));
        var canvas = new Box("Windows") { Anchors = Anchors.Fill };
        canvas.Add<Canvas>();
        canvas.Add<CanvasScalerUtil>();
        canvas.Add<DefaultBackButtonListener>();
        var manager = canvas.Add<WindowsManager>();
        manager.Initialize(appearance.Listener, [world.Assets.Load<UiSceneSettingsBase>("templates/gallery/catalogue")]);
        manager.Open<GalleryWindow>();
    }, profile, options: new() { Language = language, Dark = dark }, test: test);
}
