using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Awards.Tests;

/// <summary>Awards are neither lost nor duplicated by restarts, a bad network or a damaged disk.</summary>
public sealed class AwardsManagerTests
{
    private const uint Cup = 202602;
    private const uint Prize = 1_000_521;
    private const uint SamePrize = 1_000_522;

    private static AwardsManager Awards => PlayerWithService.Awards;
    private static AwardsDataModel Data => Awards.DataManager.Data;

    [Fact]
    public void An_award_that_was_won_offline_is_sent_to_the_service_once()
    {
        using var player = new PlayerWithService(online: false);
        Awards.ClaimAward(new(Prize, AwardType.Event, isSyncRequired: true));
        Awards.ClaimAward(new(Prize, AwardType.Event, isSyncRequired: true));
        Awards.ClaimAward(new(0, AwardType.Event, isSyncRequired: true));
        var won = Data.EventModels.Single().ReceivedTimestamp;

        Files.Finish();
        File.Delete(AwardsDataManager.GetPath("ModuleData")); // the game restores it from its copy
        player.KillAndRestart();
        Assert.True(Data.EventModels.Single().IsSyncRequired);
        player.StartService();
        player.KillAndRestart();
        player.Run.Until(() => !Data.EventModels.Single().IsSyncRequired);

        Assert.Equal([(Prize, won)], player.GetAwardsOfService());
        player.Run.Seconds(60);
        player.KillAndRestart();
        Assert.Equal([(Prize, won)], player.GetAwardsOfService());
    }

    [Fact]
    public void A_prize_with_a_date_in_the_future_is_listed_in_the_current_year()
    {
        using var player = new PlayerWithService();
        player.Run.Until(Awards.IsCatalogDownloaded);
        DateTime ahead = new(2038, 1, 18);
        Awards.ClaimAwards(
            [
                new(Prize, AwardType.Event, true, ahead),
                new(1_000_504, AwardType.Event, true, new DateTime(2025, 12, 30)),
            ],
            saveAwardsData: true
        );
        Assert.Equal([2026, 2025], Awards.GetCollectedEventAwardsByYears().Select(static year => year.Year));
        Assert.Equal(
            Awards.GetCollectedDateTextLocalized(DateTimeExtensions.Now),
            Awards.GetCollectedDateTextLocalized(ahead.ToUnixTime())
        );
        // The saved date stays, because the current clock may be the wrong one.
        Assert.Equal(ahead.ToUnixTime(), Data.EventModels[0].ReceivedTimestamp);
    }

    [Fact]
    public void A_new_device_gets_the_awards_from_the_service_with_their_dates_and_as_seen()
    {
        using var player = new PlayerWithService();
        player.ClaimAwards();
        player.Run.Until(() => !Data.Awards.Any(award => award.IsSyncRequired));
        var won = Data
            .Awards.Where(award => award.State == AwardState.Accepted)
            .ToDictionary(award => award.AwardId, award => award.ReceivedTimestamp);

        Files.Finish();
        Files.Delete(AwardsDataManager.GetPath("ModuleData"));
        Files.Write(AwardsDataManager.GetPath("ModuleData"), [1, 2, 3]);
        player.KillAndRestart("it holds no awards");
        player.Run.Until(() => Data.Awards.Count() == won.Count);

        Assert.Equal(won, Data.Awards.ToDictionary(award => award.AwardId, award => award.ReceivedTimestamp));
        Assert.DoesNotContain(Data.Awards, award =>
            award.IsSyncRequired || !award.IsWatched || award.State != AwardState.Accepted
        );
        Assert.Equal([1, 2, 3], Files.Read(AwardsDataManager.GetPath("ModuleData.damaged1"))!);
        Assert.Equal(0, Awards.GetTotalUnwatched());
    }

    [Fact]
    public void Awards_are_synchronised_between_two_devices_without_duplicates()
    {
        byte[] kept;
        Dictionary<uint, ulong> won;
        using (var player = new PlayerWithService())
        {
            player.ClaimAwards();
            won = Won();
            kept = Awards.GetSyncData()!;
        }
        using var other = new PlayerWithService();
        Awards.ClaimAward(new(Cup, AwardType.Challenge, isSyncRequired: false));
        Awards.SetChallengeAwardValues(new(Cup, 27, 28));
        foreach (var nonsense in (byte[]?[])[null, [], [1, 2, 3]])
            Assert.False(Awards.SetSyncData(nonsense));
        for (var i = 0; i < 2; i++)
        {
            Assert.True(Awards.SetSyncData(kept));
            Assert.Equal(won, Won());
        }
        other.Run.Until(() => other.GetAwardsOfService().Length == won.Count);
        Assert.Equal(0, Awards.GetTotalUnwatched());

        // Older versions saved the names of events instead of the awards' ids.
        for (var i = 0; i < 2; i++)
        {
            Awards.MigrateSyncEventAwardsData(
                new Dictionary<string, long>
                {
                    ["0725"] = 20250731201530,
                    [""] = 1,
                    ["unknown"] = 20250731201530,
                }
            );
            other.Run.Seconds(1);
            Assert.Equal(
                [1753992930ul],
                Data.EventModels.Where(award => award.AwardId == 202507).Select(award => award.ReceivedTimestamp)
            );
        }

        static Dictionary<uint, ulong> Won() =>
            Data
                .Awards.Where(award => award.State == AwardState.Accepted)
                .ToDictionary(award => award.AwardId, award => award.ReceivedTimestamp);
    }

    [Fact]
    public void Awards_are_sent_again_if_the_service_has_lost_them()
    {
        using var player = new PlayerWithService();
        player.ClaimAwards();
        player.Run.Until(() => !Data.Awards.Any(award => award.IsSyncRequired));
        var before = player.GetAwardsOfService();

        player.StopService();
        player.ClearService();
        player.StartService();
        player.KillAndRestart();
        player.Run.Until(() => player.GetAwardsOfService().Length == before.Length);
        Assert.Equal(before.Order(), player.GetAwardsOfService().Order());
    }

    [Fact]
    public void A_damaged_file_keeps_its_valid_awards_and_the_service_returns_the_others()
    {
        using var player = new PlayerWithService();
        player.ClaimAwards();
        player.Run.Until(() => !Data.Awards.Any(award => award.IsSyncRequired));
        var prizes = Data.EventModels.Select(award => award.AwardId).ToArray();
        var bytes = Files.Read(AwardsDataManager.GetPath("ModuleData"))!;
        var damaged = Enumerable
            .Range(0, bytes.Length)
            .Select(i => (byte[])[.. bytes[..i], byte.MaxValue, .. bytes[(i + 1)..]])
            .First(static bytes =>
                AwardsDataModelsSerializer.TryDeserialize(bytes, out AwardsDataModel? read)
                && read.EventModels.Contains(null!)
            );
        Files.Finish();
        Files.Write(AwardsDataManager.GetPath("ModuleData"), damaged);

        player.KillAndRestart();
        Assert.Equal(8, Data.ChallengeModels.Count);
        player.Run.Until(() => Data.EventModels.Count == prizes.Length);
        Assert.Equal(prizes.Order(), Data.EventModels.Select(award => award.AwardId).Order());
    }

    [Fact]
    public void Awards_are_saved_after_the_disk_was_full()
    {
        using var player = new PlayerWithService(online: false);
        Awards.ClaimAward(new(Prize, AwardType.Event, isSyncRequired: true));
        Files.Finish();
        var path = AwardsDataManager.GetPath("ModuleData");
        File.Delete(path);
        Directory.CreateDirectory(Path.Combine(path, "in the way"));
        player.Run.ExpectError(path);
        Awards.ClaimAward(new(Cup, AwardType.Event, isSyncRequired: true));
        Files.Finish();
        Files.Finish();
        player.Run.Frames(1);
        Files.Finish();
        var records = File.ReadAllText(Path.Combine(Files.Data, "device", "analytics.jsonl"));
        Assert.Single(Regex.Matches(records, "ModuleData.*write_exception"));
        Directory.Delete(path, recursive: true);

        player.KillAndRestart();
        Assert.Equal([Prize, Cup], Data.EventModels.Select(award => award.AwardId));
    }

    [Fact]
    public void A_month_with_all_days_won_gives_a_cup_that_stays()
    {
        using var player = new PlayerWithService();
        Awards.ClaimAward(new(Cup, AwardType.Challenge, isSyncRequired: false));
        Awards.SetChallengeAwardValues(new(Cup, 0, 0)); // the number of days is not known yet
        Awards.SetChallengeAwardValues(new(Cup, 27, 28));
        Assert.Equal((AwardState.Locked, 0), (Data.ChallengeModels.Single().State, Awards.GetTotalUnwatched()));
        Assert.Empty(player.GetAwardsOfService());

        Awards.SetChallengeAwardValues(new(Cup, 28, 28));
        Assert.Equal((AwardState.Accepted, 1), (Data.ChallengeModels.Single().State, Awards.GetTotalUnwatched()));
        player.Run.Until(() => !Data.ChallengeModels.Single().IsSyncRequired);
        Assert.Equal(Cup, player.GetAwardsOfService().Single().Id);
        Awards.SetChallengeAwardValues(new(Cup, 3, 28));
        Assert.Equal(
            (AwardState.Accepted, 28),
            (Data.ChallengeModels.Single().State, Data.ChallengeModels.Single().CurrentValue)
        );
    }

    [Fact]
    public void Of_an_event_only_the_best_award_counts()
    {
        using var player = new PlayerWithService();
        foreach (var id in (uint[])[Prize, SamePrize, 999])
            Awards.ClaimAward(new(id, AwardType.Event, isSyncRequired: false));
        Assert.Equal([SamePrize], Awards.GetEventsAwards().Select(award => award.AwardId));
        Assert.Equal(1, Awards.GetTotalUnwatched());
    }

    [Fact]
    public void A_damaged_catalogue_is_downloaded_again_and_each_language_has_its_own()
    {
        using var player = new PlayerWithService();
        Files.Finish();
        Files.Write(AwardsDataManager.GetPath("Catalog"), [1, 2, 3]);
        player.KillAndRestart("it holds no awards");
        player.Run.Until(Awards.IsCatalogDownloaded);
        var prize = new AwardEventModel { AwardId = Prize };
        Assert.Equal("The lighthouse", Awards.GetAwardLocalized(prize));

        player.Run.ChangeSystemSettings(language: "de");
        player.Run.Until(() => Awards.GetAwardLocalized(prize) == "Leuchtturm");
        player.Run.ChangeSystemSettings(language: "en");
        player.Run.Until(() => Awards.GetAwardLocalized(prize) == "The lighthouse");
    }

    [Fact]
    public void Removing_the_data_removes_all_awards_from_the_game_and_the_service()
    {
        using var player = new PlayerWithService();
        player.ClaimAwards();
        player.Run.Until(() => !Data.Awards.Any(award => award.IsSyncRequired));
        var before = PlayerWithService.User;
        ProjectContext.GetInstance<IKivoAppController>()!.ShowPrivacyPreferences();
        player.Run.Seconds(1);
        player.Run.Tap("Records/Safe/Page/List/Pages/Delete");
        player.Run.Tap("Records/Safe/Page/List/Pages/Sure");
        player.Run.Seconds(1);
        Assert.Empty(Data.Awards);

        Files.Finish();
        player.KillAndRestart();
        player.Run.Seconds(5);
        Assert.NotEqual(before, PlayerWithService.User);
        Assert.Empty(Data.Awards);
        Assert.Empty(player.GetAwardsOfService());
    }

    [Fact]
    public void A_response_for_an_earlier_user_id_is_ignored()
    {
        using var player = new PlayerWithService();
        player.ClaimAwards();
        player.Run.Until(() => !Data.Awards.Any(award => award.IsSyncRequired));
        var answers = 0;
        foreach (var cup in (uint[])[202507, 202506])
            Awards.ClaimAward(new(cup, AwardType.Challenge, isSyncRequired: true));
        Awards.AwardsBackend.GetUserAwards(_ => answers++, _ => { }, () => answers++);
        ProjectContext.GetInstance<IKivoAppController>()!.Euid = "somebody else";
        player.Run.Seconds(2);
        Assert.Equal(0, answers);
        Assert.Empty(player.GetAwardsOfService());
    }

    /// <summary>Older versions identified a cup by its month and year.</summary>
    [Fact]
    public void Awards_of_an_older_version_get_their_numbers_from_the_service()
    {
        using var player = new PlayerWithService(online: false);
        Files.DeleteSoon(AwardsDataManager.GetPath("ModuleData"));
        var settings = new PrefsDataProvider(new GeneralJsonProvider());
        AwardChallenge[] cups = [Old(2026, 2, 28), Old(2025, 12, 31), Old(2025, 11, 4), Old(2025, 12, 31)];
        settings.SetValue("AwardsManager.Data", new AwardsManagerData { MedalsChallenges = [.. cups] });
        settings.ForceSave();

        player.KillAndRestart();
        Assert.Empty(Data.ChallengeModels);
        player.StartService();
        player.KillAndRestart();
        player.Run.Until(() => player.GetAwardsOfService().Length == 2);

        Assert.Equal([202602u, 202512u], Data.ChallengeModels.Select(cup => cup.AwardId));
        Assert.Equal(
            new DateTime(2026, 2, 28, 18, 30, 0, DateTimeKind.Unspecified),
            Data.ChallengeModels[0].ReceivedTimestamp.ToDateTimeFromUnix()
        );

        static AwardChallenge Old(int year, int month, int done) =>
            new()
            {
                Year = year,
                Month = month,
                RequiredValue = DateTime.DaysInMonth(year, month),
                CurrentValue = done,
                award_type = AwardType.Challenge,
                state = done == DateTime.DaysInMonth(year, month) ? AwardState.Accepted : AwardState.Locked,
                received_timestamp = 20260228183000,
            };
    }

    private static Files Files => World.Current.Files;
}
