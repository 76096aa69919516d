/*
 * Checks what the player sees while one screen replaces another. One test walks from the menu
 * through two won rounds and back, and looks for empty frames after each step; the other makes a
 * scene change fail and waits until SceneFade uncovers the screen.
 */
using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Game.Tests;

public sealed class SceneFadeTests
{
    [Fact]
    public void No_frame_between_two_screens_is_empty()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        run.Tap("Sheet/NewGame");
        run.Tap("Levels/Easy");
        run.Seconds(0.5);
        Go("Rounds/Ground/Sheet/Play");
        Go("NavBar/Back");
        Go("Sheet/Continue");
        WinRound(won: 0);
        Go("RoundEnd/Safe/Continue");
        WinRound(won: 2);
        run.Seconds(4);
        // This offer does not have to appear. If it does, it must be refused before the button
        // behind it can be tapped.
        if (run.CanTap("DifficultyUnlocked/Frame/Card/Refuse"))
            run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        Go("Content/Main");
        Assert.Equal("Menu", run.Scene);

        void Go(string button)
        {
            // The frames are watched directly after the tap, because a wait in between would let
            // the change pass unseen.
            run.Tap(button);
            run.SeeNoEmptyScreen(button);
            run.Seconds(0.5);
        }

        void WinRound(int won)
        {
            player.Leave();
            // The black king on g8 is shut in by its own pawns on f7, g7 and h7, so the rook's
            // move from a1 to a8 is mate and ends the round at once.
            player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1", won);
            player.Move(new(ChessSquare.A1, ChessSquare.A8));
            run.Until(() => player.IsOver);
            run.SeeNoEmptyScreen("the end of a round");
        }
    }

    /// <summary>The fade covers the screen between two scenes. If it stayed, nobody could play.</summary>
    [Fact]
    public void The_fade_ends_even_if_a_listener_of_the_scene_change_fails()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        run.ExpectError("the game scene cannot start");
        ProjectContext.Service<SceneFade>().Show();
        SceneHelper.LoadScene(ProjectScenes.Game, static () =>
            throw new InvalidOperationException("the game scene cannot start")
        );
        run.Until(() => run.Scene == "Game");
        run.Until(() => !ProjectContext.Service<SceneFade>().IsCovering);
    }
}
