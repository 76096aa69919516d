/*
 * Plays one round of a new match to its end and takes a picture a second later.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests.Match;

public sealed class Matches
{
    [Fact]
    public void A_match_goes_on_until_somebody_has_won_it()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.PlayRound();
        run.Seconds(1);
        run.Picture("round-end");
    }
}
