/*
 * Opens each sample window as a popup above the main menu, taps its button and expects the same
 * window still on top, then goes back and expects the menu there.
 */
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>The samples for new windows.</summary>
public sealed class Test1WindowTests
{
    [Theory]
    [InlineData(typeof(Test1WindowController))]
    [InlineData(typeof(Test1ViewViewController))]
    public void Sample_windows_open_and_their_button_does_nothing(Type sample)
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var windows = ProjectContext.Service<WindowsManager>();
        // The samples have their own scene settings, which are added before the first of them is
        // opened by its type.
        windows.AddUiSceneSettings(run.World.Assets.Load<UiSceneSettingsBase>("data/sample-windows"));
        windows.Open(sample, isPopup: true);
        run.Seconds(0.5);
        run.Tap("Frame/Card/Confirm");
        run.Seconds(0.5);
        Assert.IsType(sample, windows.GetTop());
        run.Back();
        run.Seconds(0.5);
        Assert.IsType<MainMenuWindowController>(windows.GetTop());
    }
}
