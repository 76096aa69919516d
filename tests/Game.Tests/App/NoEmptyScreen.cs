/*
 * Goes from the menu through two won rounds and back, and checks that no frame on the way is a
 * plain area of one shade. Go taps a button and WinRound mates in one move; both hand over to
 * Watch at once, because any wait in between would skip the first frames of the change.
 */
using KivoChess.Chess;
using SkiaSharp;

namespace KivoChess.Game.Tests;

/// <summary>On the ways that are taken most, each screen turns into the next.</summary>
public sealed class NoEmptyScreen
{
    private const int Frames = 24;

    [Fact]
    public void Something_is_to_be_seen_in_every_frame_between_two_screens()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        run.Tap("Sheet/NewGame");
        run.Tap("Levels/Easy");
        run.Seconds(0.5);
        Go("Rounds/Safe/Sheet/Play");
        Go("NavBar/Back");
        Go("Sheet/Continue");
        WinRound(won: 0);
        Go("RoundEnd/Safe/Continue");
        // With two wins already counted, this one ends the match, so Content/Main follows instead
        // of the button that continues after a round.
        WinRound(won: 2);
        run.Seconds(4);
        // This message is not certain to appear, so it is refused only if its button can be
        // tapped.
        if (run.CanTap("DifficultyUnlocked/Frame/Card/Refuse")) run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        Go("Content/Main");
        Assert.Equal("Menu", run.Scene);

        void Go(string button)
        {
            run.Tap(button);
            Watch(button);
            run.Seconds(0.5);
        }

        void WinRound(int won)
        {
            player.Leave();
            player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1", won);
            player.Move(new(ChessSquare.A1, ChessSquare.A8));
            run.Until(() => player.IsOver);
            Watch("the end of a round");
        }

        void Watch(string way)
        {
            for (var frame = 0; frame < Frames; frame++)
            {
                using var seen = run.World.Renderer.Shoot(75, 133);
                using var pixels = SKBitmap.Decode(seen.ToPng());
                var shades = pixels.Pixels.Select(static pixel => pixel.Green).ToList();
                // The green channel runs from 0 to 255 and serves as brightness. Shades from 20 to
                // 250 differ by 230 and pass; a plain area gives 0 and fails.
                Assert.True(shades.Max() - shades.Min() > 60, $"{way}: empty {frame} frames later");
                run.Frames(1);
            }
        }
    }
}
