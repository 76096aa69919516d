/*
 * Checks going back in two situations: in the menu, where it may close only what lies on top, and
 * in a match, while the winning move is still being carried out. Each test starts its own game.
 */
using KivoChess.Chess;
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
        ProjectContext.Service<WindowsManager>().Open<NoInternetWindowController>(isPopup: true);
        run.Seconds(0.5);
        run.Back();
        run.Seconds(0.5);
        Assert.False(run.Shown<NoInternetWindowView>());
        // Nothing is left to close now, so these extra presses must leave the menu standing.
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

    /// <summary>The board is still there for one more frame, in which the move would arrive.</summary>
    [Fact]
    public void Who_goes_back_while_his_last_move_is_on_its_way_can_make_it_again()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFrom(DailyPlayer.MateInOne, toWin: 1);
        player.Touch(ChessSquare.Parse("a1"));
        player.Touch(ChessSquare.Parse("a8"));
        run.Seconds(0.3);
        // Follows 0.3 seconds of the move with one large step of the clock, so that going back
        // falls together with the move's end.
        run.World.Clock.StepBy(0.3);
        run.Back();
        run.Until(() => run.CanTap("Sheet/Continue"));
        player.StartFromMenu("Sheet/Continue");
        // The match is over only if the saved position still lacks the first attempt and accepts
        // the move again.
        player.Move();
        run.Until(() => player.IsOver);
    }
}
