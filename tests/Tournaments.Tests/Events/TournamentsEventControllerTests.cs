/*
 * Lets the saved tournament and the service disagree, and checks which state the game ends up
 * with. One test changes the id in the saved texts and restarts; the other replaces the service
 * while the game runs.
 */
namespace KivoChess.Tournaments.Tests;

/// <summary>The saved tournament does not exist on the current service.</summary>
public sealed class TournamentsEventControllerTests
{
    /// <summary>
    /// The first one was started by a wrong clock and has never ended. The second one is not a weekly tournament.
    /// </summary>
    [Theory]
    [InlineData("cup--365")]
    [InlineData("league 7")]
    public void An_unknown_saved_tournament_is_replaced_by_the_current_one(string id)
    {
        using var player = new CupPlayer();
        for (var i = 0; i < 4; i++)
            player.FinishRound(150);
        var store = player.Run.World.TextStore;
        foreach (var key in (string[])["TournamentsSingleRequest", "TournamentsSingleRequestInfo"])
        {
            // Makes sure that the id is there, since Replace would otherwise change nothing and
            // the test would prove nothing. Both entries hold it and both are changed.
            Assert.Contains("cup-116", store.Get(key), StringComparison.Ordinal);
            store.Set(key, store.Get(key)!.Replace("cup-116", id, StringComparison.Ordinal));
        }
        player.Restart();
        // Three trial games do not count, so the fourth round alone gives the 150 points.
        player.Run.Until(() => CupPlayer.Tournament is { Id: "cup-116", TotalScore: 150 });
        player.Run.Until(() => player.Run.CanTap("Sheet/Tournament"));
    }

    [Fact]
    public void With_a_new_service_the_player_starts_with_the_trial()
    {
        using var player = new CupPlayer();
        for (var i = 0; i < 4; i++)
            player.FinishRound(150);
        player.Run.Back();
        List<string> reasons = [];
        // Listens before the service is replaced, so that the reason is not missed.
        player.Run.World.Log.Written += line => reasons.Add(line.Text);
        player.ReplaceService();
        player.FinishRound(100);
        // The round of 100 is the first trial game on the new service: 3 - 1 = 2 are left, and the
        // earlier 150 points are gone.
        player.Run.Until(() => CupPlayer.Tournament is { Id: "cup-116", CalibrationGamesLeft: 2, TotalScore: 0 });
        player.FinishRound(100);
        player.FinishRound(100);
        Assert.True(player.Run.Shown<TournamentsCalibrationFinishedPopUpVc>());
        player.FinishRound(200);
        Assert.Equal(200, CupPlayer.Tournament!.TotalScore);
        Assert.Contains(reasons, static line => line.Contains("does not know cup-116", StringComparison.Ordinal));
    }
}
