/*
 * Checks that games stored in an older format are moved to the tournament exactly once and that
 * unusable entries do no harm. The test writes the old data into the store of a joined player,
 * deletes the marks of an earlier migration and restarts the app twice.
 */
namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsApiMigrationTests
{
    [Fact]
    public void Games_saved_by_an_older_version_count_once()
    {
        using var player = new CupPlayer();
        player.JoinLeaderboard();
        player.Run.Seconds(5); // two games must not have the same second, which identifies them
        var (store, points) = (player.Run.World.TextStore, CupPlayer.Tournament!.TotalScore);
        var (token, time) = (CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token, Optimize.Now);
        // Only the scores 70 and 300 are valid, which gives the 370 points expected below. The
        // other entries are empty, have a score that is negative or not a number, have a time that
        // is zero or missing, or carry the token of another player.
        string[] games =
        [
            "null",
            "{}",
            Game("many", $"{time}"),
            Game("-5", $"{time}"),
            Game("7", "0"),
            Game("70", $"{time - 1}"),
            Game("300", $"{time - 2}"),
            $$$"""{"ResultId":4,"Token":"{{{token}}}","Result":{"RequestInfo":{"score":"9"}} }""",
            $$$"""{"ResultId":5,"Token":"who played here before","Result":{"RequestInfo":{"score":"9","time":"{{{time}}}"},"hasServerTimeStamp":true} }""",
        ];
        store.Set(SavedGamesProvider.StoreKey, $$"""{"Results":[{{string.Join(',', games)}}]}""");
        store.Set(TournamentsApiMigration.TournamentKey, """{"id":"cup-of-old"}""");
        foreach (var key in (string[])[TournamentsApiMigration.MigratedKey, "TournamentsSingleRequest"])
            store.Delete(key);
        // The second start must not add the points again.
        for (var i = 0; i < 2; i++)
        {
            player.Restart();
            Assert.Equal(
                (points + 370, 0),
                (CupPlayer.Tournament!.TotalScore, CupPlayer.Controller.BackendController.UnconfirmedGameCount)
            );
            Assert.Equal("[]", player.Run.World.TextStore.Get(SavedGamesProvider.StoreKey));
            Assert.False(player.Run.World.TextStore.Has(TournamentsApiMigration.TournamentKey));
        }

        // The id is made from the length of the score and is not unique: "-5" and "70" both get
        // 22.
        string Game(string score, string time) =>
            $$$"""{"ResultId":{{{score.Length + 20}}},"Token":"{{{token}}}","Result":{"RequestInfo":{"score":"{{{score}}}","time":"{{{time}}}"},"hasServerTimeStamp":true}}""";
    }
}
