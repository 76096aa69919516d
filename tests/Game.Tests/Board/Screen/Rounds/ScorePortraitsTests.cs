/*
 * Wins a round at 14 to 14 and measures the room between the numbers of the score and the
 * portraits on the screen that follows.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class ScorePortraitsTests
{
    [Theory]
    [InlineData("Result", 15)]
    [InlineData("RoundEnd", 18)]
    public void A_score_with_two_digits_does_not_touch_the_portraits(string screen, int winsToEnd)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        // The win makes it 15 to 14. With 15 wins needed the match is over and Result appears;
        // with 18 only the round ends.
        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 14, lost: 14, toWin: winsToEnd);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        player.Confirm();
        run.Until(() => player.IsOver);
        run.Seconds(2);
        var texts = run.Find<Node>(screen).AllBelow<Label>().Where(static label => label.Text is "15" or "14").ToList();
        Assert.Equal(2, texts.Count);
        foreach (var portrait in (string[])["You/Face", "Computer/Face"])
        {
            var face = run.Find<Box>(portrait);
            // Distance of the centres in units of the portrait, less half of both widths: 100
            // apart with widths of 40 and 80 leaves 40. Min takes the nearer number.
            var gap = texts.Min(text =>
                MathF.Abs(text.Node.WorldPosition.X - face.WorldPosition.X) / MathF.Abs(face.WorldScale.X)
                - (text.PreferredWidth + face.Size.X) / 2
            );
            Assert.True(gap > 8, $"{gap} units beside {portrait}");
        }
    }
}
