using KivoChess.Engine;

namespace KivoChess.Awards.Tests;

/// <summary>Awards that an older version has saved are migrated.</summary>
public sealed class AwardsMigratorTests
{
    private const string SavedByOlderVersion = """
        {"VersionStr":"?","MedalsEvents":[null,{"id":"gold","state":4},
        {"id":"1000521","award_type":2,"state":4,"received_timestamp":20260310120000,"is_watched":true}],"MedalsChallenges":[null,{"id":null,"state":4,"Month":13,"Year":-5},
        {"id":"1","award_type":1,"state":4,"received_timestamp":20260131070001,"is_watched":false,"RequiredValue":31,"CurrentValue":31,"Month":1,"Year":2026},
        {"id":"2","award_type":1,"state":4,"received_timestamp":20260228201530,"is_watched":true,"RequiredValue":28,"CurrentValue":28,"Month":2,"Year":2026}]}
        """;

    private static AwardsDataModel Data => AwardsManager.Instance!.DataManager.Data;
    private static (uint, AwardState, ulong, bool)[] Won =>
        [
            .. Data
                .Awards.Where(award => award.State == AwardState.Accepted)
                .Select(award => (award.AwardId, award.State, award.ReceivedTimestamp, award.IsWatched)),
        ];

    [Fact]
    public void A_migration_skips_invalid_entries_and_can_be_repeated()
    {
        string? left = SavedByOlderVersion;
        using var player = new DailyPlayer(online: false, before: () =>
        {
            if (left is not null)
                World.Current.TextStore.Set(Constants.DataKey, left);
            left = null;
        });
        Assert.Empty(Won);
        var before = World.Current.TextStore.Get(Constants.DataKey);

        (uint, AwardState, ulong, bool)[] awards =
        [
            (202601, AwardState.Accepted, 1769842801, false),
            (202602, AwardState.Accepted, 1772309730, true),
            (1_000_521, AwardState.Accepted, 1773144000, true),
        ];
        Restart();
        Assert.Equal(awards, Won);
        left = before; // as if the game had been killed before it saved that the migration is complete
        Restart();
        Assert.Equal(awards, Won);
        Restart();
        Assert.Equal(awards, Won);

        void Restart()
        {
            player.Run.Restart();
            player.Run.Until(() => player.Run.Scene == "Menu");
            player.Run.Seconds(1);
        }
    }

    [Fact]
    public void A_migrated_cup_replaces_the_locked_one_of_the_same_month()
    {
        using var player = new DailyPlayer();
        var awards = AwardsManager.Instance!;
        Assert.Equal(AwardState.Locked, Data.ChallengeModels.Single(cup => cup.AwardId == 202602).State);
        awards.DataManager.LegacyData.MedalsChallenges.Add(
            new()
            {
                id = "0226",
                award_type = AwardType.Challenge,
                state = AwardState.Accepted,
                received_timestamp = 20260228201530,
                RequiredValue = 28,
                CurrentValue = 28,
            }
        );
        Data.IsDataMigratedToAwardsApi = false;
        awards.Migrator.ActualizeFor200();
        player.Run.Seconds(1);
        Assert.Equal([(202602, AwardState.Accepted, 1772309730, false)], Won);
    }
}
