/*
 * Brings each scene into a fixed state and compares it with a stored picture. The waits let
 * movements end, except where the picture is meant to show the computer thinking.
 */
using KivoChess.Engine;

namespace KivoChess.Demo.Tests;

/// <summary>Compares one picture of each scene, in windows of different shapes.</summary>
public class DemoAppTests
{
    [Fact]
    public void The_menu_looks_right()
    {
        using var run = TestRun.Start<DemoApp>(DeviceProfile.Desk);
        run.Resize(960, 640);
        run.ComparePicture("menu");
    }

    [Fact]
    public void A_move_waits_while_the_computer_thinks()
    {
        using var table = new Table("Board");
        table.Run.ChangeSystemSettings(dark: true);
        table.Tap("Menu/Start");
        // The first move is played and the second falls into the computer's turn, so the picture
        // shows it waiting.
        table.Move("e2e4 g1f3");
        table.Run.Seconds(0.1);
        table.Run.ComparePicture("board-dark");
    }

    [Fact]
    public void In_a_high_window_the_controls_are_below_the_board()
    {
        using var table = new Table("Board");
        table.Run.Resize(960, 1200);
        table.Tap("Menu/Start");
        table.Run.Seconds(0.5);
        table.Run.ComparePicture("board-high");
    }

    [Fact]
    public void A_solved_puzzle_looks_right()
    {
        using var table = new Table("Puzzles");
        table.Tap("Menu/Start");
        table.Tap("State/Next");
        table.Run.Seconds(1);
        table.Run.ComparePicture("puzzle-solved");
    }

    [Fact]
    public void A_game_with_a_variation_looks_right()
    {
        using var table = new Table("Player");
        table.Tap("Menu/Morphy");
        // Goes back into the middle of the game, so that the moves below, which begin with one of
        // black's, branch off as a variation.
        for (var i = 0; i < 28; i++)
            table.Run.Press(Key.Left);
        table.Move("b8c6 f1b5 a7a6");
        table.Run.Seconds(0.5);
        table.Run.ComparePicture("player", except: "Choice/Games/Face/Text");
    }
}
