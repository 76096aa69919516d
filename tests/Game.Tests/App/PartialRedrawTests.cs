/*
 * Walks at random through menus and matches, and after each step compares the window, which is
 * redrawn in parts, with a full redraw. The seed fixes the choices, so a failure can be repeated.
 * A step is a move, a tap on a button or, if neither is possible, only a wait.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Without a graphics card, the game draws only the parts of a picture that have changed.</summary>
public sealed class PartialRedrawTests
{
    [Theory]
    [InlineData("en", false, 1)]
    [InlineData("ar", true, 2)]
    public void No_screen_leaves_parts_of_itself_in_the_window_after_a_change(string language, bool isDark, int seed)
    {
        using var run = MatchPlayer.Start(
            DeviceProfile.Tablet,
            new()
            {
                Language = language,
                Dark = isDark,
                Window = new("test", Gpu: false),
            }
        );
        run.Until(() => run.Scene == "Menu");
        run.DrawsEveryFrame = true;
        run.Rotate();
        var player = new MatchPlayer(run, seed);
        HashSet<string> scenes = [];
        for (var i = 0; i < 300; i++)
        {
            // Next(3) gives 0, 1 or 2, so about two of three steps in a running game are moves and
            // the rest are taps.
            if (
                player.MayMove
                && player.Board.Game.AllAvailableMoves() is { Length: > 0 } moves
                && player.Random.Next(3) > 0
            )
                Play(Any(moves));
            else if (
                run.World.All<Button>().Where(button => button.On && run.CanTap(button)).ToArray() is
                { Length: > 0 } buttons
            )
                run.Tap(Any(buttons));
            // Waiting 0 to 29 frames lets comparisons fall in the middle of animations too.
            run.Frames(player.Random.Next(30));
            run.CompareWindowWithRedraw();
            scenes.Add(run.Scene);
        }
        // Fails if the walk never reached a match.
        Assert.Contains("Game", scenes);

        T Any<T>(T[] choices) => choices[player.Random.Next(choices.Length)];
        void Play(ChessMove move)
        {
            player.Touch(move.Start);
            run.CompareWindowWithRedraw();
            player.Touch(move.End);
        }
    }
}
