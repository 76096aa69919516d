/*
 * Checks how games saved with a wrong clock are corrected, offered for sending, and removed. Games
 * are held back until the clock gets a timestamp from the server, which reaches the provider
 * through the OnTimestamp event, so the provider must be subscribed first.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

public sealed class SavedGamesProviderTests
{
    [Fact]
    public void Games_played_with_a_wrong_clock_get_the_right_time()
    {
        using var run = TestRun.Start(static _ => { });
        var (store, clock) = (new SettingsStore(), new TimeStampController());
        var games = new SavedGamesProvider(store, clock, new(store), static () => 0);
        clock.OnTimestamp += games.TryApplyServerTimestamp;
        games.SavePassedLevel(1, "me");
        games.SavePassedLevel(2, "me");
        // A negative score is not kept, as the list below shows.
        games.SavePassedLevel(-1, "me");
        Assert.Empty(games.GetGameResultsToSendPerUser());

        // Clock of the device one hour slow. It was corrected after these games.
        var now = Optimize.Now;
        clock.UpdateTimeStamp(now + 3600);
        games.SavePassedLevel(3, "me");
        // A new provider on the same store finds the games only if they were saved with their
        // corrected times.
        games = new(store, clock, new(store), static () => 0);
        var waiting = games.GetGameResultsToSendPerUser()["me"];
        // The games were saved at almost the same moment, yet their times are one second apart.
        Assert.Equal(
            [(1, now + 3600), (2, now + 3601), (3, now + 3602)],
            waiting.Select(game => (game.Result!.GameInfo!.Score, game.Result.GameInfo.Time))
        );

        games.AppToPending(waiting);
        Assert.Empty(games.GetGameResultsToSendPerUser());
        // The failure makes all three games available again, and the success then removes one,
        // which leaves two.
        games.RemoveFromPending(success: false, waiting);
        games.RemoveFromPending(success: true, [waiting[0]]);
        Assert.Equal(2, games.GetGameResultsToSendPerUser()["me"].Count);
    }
}
