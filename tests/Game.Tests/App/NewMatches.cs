/*
 * Starts matches through the menu with different numbers of wins, and continues a saved match
 * whose mode has no defined value. Both tests wait until the player may move, which shows that the
 * match has really begun.
 */
namespace KivoChess.Game.Tests;

/// <summary>The two questions before a new match, answered with a finger.</summary>
public sealed class NewMatches
{
    [Fact]
    public void A_match_goes_to_as_many_wins_as_the_player_has_chosen()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        foreach (var wins in (int[])[15, 3, 11, 5])
        {
            run.Until(() => run.Scene == "Menu");
            run.Tap("Sheet/NewGame");
            // Only the first pass, with 15, finds no saved match. The later ones must first
            // confirm that the match left behind may be replaced, so 15 has to stay first in the
            // list.
            if (wins != 15) run.Tap("ConfirmNewGame/Frame/Card/Confirm");
            run.Tap("Levels/Easy");
            run.Tap($"Choices/{wins}");
            run.Tap("Sheet/Play");
            run.Until(() => player.MayMove);
            Assert.Equal(wins, MatchPlayer.Service<GameManager>().Match!.ScoreToWin);
            player.Leave();
        }
    }

    /// <summary>Written by a newer version, or damaged.</summary>
    [Fact]
    public void A_match_of_an_unknown_mode_goes_on_as_a_standard_one()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Leave();
        var saves = MatchPlayer.Service<MatchSaveProvider>();
        var match = saves.LoadMatch()!;
        match.GameMode = (GameMode)77;
        saves.SaveMatch(match);
        run.Restart();
        player.StartFromMenu("Sheet/Continue");
        run.Until(() => player.MayMove);
    }
}
