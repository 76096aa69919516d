using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class BackKey
{
    [Fact]
    public void Going_back_in_the_menu_closes_what_lies_over_it_but_never_the_menu()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        ProjectContext.Service<WindowsManager>().Open<AlertController, AlertSettings>(new(), isPopup: true);
        run.Seconds(0.5);
        run.Back();
        run.Seconds(0.5);
        Assert.False(run.Shown<AlertView>());
        for (var i = 0; i < 3; i++)
        {
            run.Back();
            run.Seconds(0.5);
        }
        Assert.True(run.Shown<MainMenuWindowView>());
        Assert.Equal<Action?>(ApplicationUtils.GoToBackground, ProjectContext.Service<WindowsManager>().OnEscape);     // as on a phone, the game only goes out of the way
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }
}
