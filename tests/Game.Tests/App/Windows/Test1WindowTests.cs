using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Tests the samples for new windows, and the button that all windows use.</summary>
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

    [Fact]
    public void One_action_can_be_added_to_several_buttons_and_removed_from_each()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        List<int> heard = [];
        var button = run.Find<KivoButton>("Safe/Settings");
        foreach (var value in (int[])[1, 2])
            button.Subscribe(heard.Add, value);
        foreach (var value in (int[])[1, 3])
            button.Unsubscribe(heard.Add, value);
        run.Tap(button);
        Assert.Equal([2], heard);
    }
}
