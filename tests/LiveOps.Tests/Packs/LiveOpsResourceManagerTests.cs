using System.Security.Cryptography;
using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Formats;
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Downloads and saved data of events with a bad network, a full disk and many restarts.</summary>
public sealed class LiveOpsResourceManagerTests
{
    private const string Yesterday = "2026-03-18T07:00:00Z";

    [Fact]
    public void A_failed_request_is_repeated_four_times_and_again_in_the_next_session()
    {
        using var world = new EventWorld();
        world.Server.Pages["/event"] = _ => 500;
        world.Server.Asked.Clear();
        world.StartSession();
        List<int> asked = [];
        for (var second = 0; second < 1200; second++)
        {
            if (world.Server.Count("/event") > asked.Count)
                asked.Add(second);
            world.Wait(1);
        }
        Assert.Equal(5, asked.Count);
        Assert.Equal([30, 60, 120, 300], asked.Zip(asked.Skip(1), (one, next) => (next - one) / 10 * 10));
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_download_error", StringComparison.Ordinal)
        );
        world.StartSession();
        Assert.Equal(6, world.Server.Count("/event"));
    }

    [Theory]
    [InlineData("<html>Please pay for the hotel's network</html>")]
    [InlineData("{}")]
    [InlineData("""{"errors":["out of order"]}""")]
    public void An_invalid_configuration_changes_nothing(string answer)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Server.Pages["/event"] = _ => answer;
        world.StartSession();
        Assert.Equal(1, world.Event.Id);
        Assert.Single(world.Controller.Config.Content!);
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    [Theory]
    [InlineData("\"content\":[")]
    [InlineData("\"awards\":[")]
    [InlineData("\"content\":[", """{"id":null,"duration":86400000000}""")]
    public void An_invalid_entry_of_the_configuration_does_not_affect_the_others(string list, string gap = "null")
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/event"] = _ => world.Content.Replace(list, $"{list}{gap},", StringComparison.Ordinal);
        world.StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    /// <summary>
    /// Otherwise another event would replace the current one, and the player could not finish it in time.
    /// </summary>
    [Theory]
    [InlineData("level_pack", "[]")]
    [InlineData("banner_pack", "[]")]
    [InlineData("banner_pack", "{}", "updated_at")]
    [InlineData("analytics_id", "null")]
    [InlineData("awards", "\"none\"")]
    [InlineData("duration", "\"long\"")]
    [InlineData("conditions", "7")]
    public void The_current_event_continues_if_its_newer_description_is_invalid(
        string field,
        string value,
        string? told = null
    )
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").Offer(2, Yesterday);
        world.Server.Pages["/event"] = _ =>
            new Regex($"\"{field}\":").Replace(world.Content, $"\"{field}\":{value},\"x\":", count: 1);
        world.StartSession();
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_validation_error", StringComparison.Ordinal)
            && report.Contains(told ?? field, StringComparison.Ordinal)
        );
        for (var start = 0; start < 2; start++)
        {
            world.Run.Restart();
            world.Run.Seconds(0.5);
            Assert.Equal((1, 33, true), (world.Event.Id, world.Event.CompletePercent, world.Event.CanShowFullUi));
        }
        world.Game.Win("b");
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    [Fact]
    public void A_newer_description_replaces_the_old_one_completely()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z", withBanner: false);
        world.Server.Pages["/event"] = _ => new Regex("{\"external_id\":71,\"value\":1}").Replace(world.Content, "");
        world.StartSession();
        var known = world.Controller.Config.Find(1)!;
        Assert.Equal(
            (null, 0, "2026-03-19T00:00:00Z"),
            (known.BannerPack, known.CustomAwards!.Awards.Length, known.LevelPack!.UpdatedAt)
        );
    }

    [Fact]
    public void An_event_with_a_missing_banner_pack_opens_when_the_banner_is_removed()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/1/banner"] = world.Server.Pages["/2/banner"] = _ => 404;
        world.StartSession();
        world.Server.Asked.Clear();
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z", withBanner: false).StartSession();
        // The first mirror is not used, because it had no banner.
        Assert.Equal((1, true), (world.Server.Count("/2/levels"), world.Event.CanShowFullUi));
    }

    [Fact]
    public void The_saved_configuration_contains_each_pack_once()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        var stored = new GeneralJsonProvider().ToJson(world.Controller.Config);
        Assert.Equal(2, stored.Split("\"url\":\"levels\"").Length);
    }

    [Fact]
    public void An_exception_in_the_callback_does_not_count_as_a_failed_request()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        List<IFallbackData> blamed = [];
        world.Run.ExpectError("the game stumbled");
        world.Controller.BackendApi.RequestConfig(world.Server.Url + "/event", null, "1", blamed.Add, (_, _) =>
            throw new InvalidOperationException("the game stumbled")
        );
        world.Run.Seconds(0.5);
        Assert.Empty(blamed);
    }

    [Fact]
    public void The_current_event_continues_if_the_service_removes_it()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.RemoveOffer(1);
        world.Offer(2, "2026-03-17T07:00:00Z").StartSession();
        Assert.Equal((1, 33), (world.Event.Id, world.Event.CompletePercent));
    }

    [Theory]
    [InlineData(18, 25, 14, 19)]
    [InlineData(19, 20, 14, 19)]
    [InlineData(18, 25, 7, 31)] // the new end date is the same as the old one
    public void The_current_event_continues_if_its_start_date_is_postponed(int begun, int begins, int days, int today)
    {
        using var world = new EventWorld().Offer(1, $"2026-03-{begun}T07:00:00Z").StartSession();
        world.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1");
        world.Game.Win("a");
        world.Offer(1, $"2026-03-{begins}T07:00:00Z", days: days, version: "2026-03-19T00:00:00Z").StartSession();
        world.ComeBackOn($"2026-03-{today} 12:00");
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal((1, 33), (world.Event.Id, world.Event.CompletePercent));
        Assert.InRange(world.Event.FinishDate, new(2026, 4, 1, 7, 0, 0), new(2026, 4, 3, 7, 0, 0));
    }

    [Fact]
    public void A_corrected_duration_lets_the_next_event_start()
    {
        using var world = new EventWorld()
            .Offer(1, Yesterday, days: 14_000)
            .Offer(2, "2026-04-04T07:00:00Z")
            .StartSession();
        world.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1");
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.ComeBackOn("2026-04-05 12:00");
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(2, world.Event.Id);
    }

    [Fact]
    public void A_damaged_pack_is_downloaded_from_the_next_mirror()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/1/resources"] = _ => new(Body: new byte[100]);
        world.Server.Pages["/1/levels"] = _ => new(Body: EventWorld.Levels, Missing: 10);
        world.StartSession();
        Assert.True(world.Event is { CanShowBanner: true, CanShowFullUi: false });
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal(
            (1, 1, 0),
            (world.Server.Count("/1/resources"), world.Server.Count("/2/resources"), world.Server.Count("/1/levels"))
        );
    }

    [Fact]
    public void The_service_can_change_the_order_of_the_mirrors()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Server.Pages["/coord"] = _ =>
            $$"""{"success":true,"content":{"api":["{{world.Server.Url}}/2","{{world.Server.Url}}/1"]},"errors":[]}""";
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        Assert.Equal((1, 1), (world.Server.Count("/1/resources"), world.Server.Count("/2/resources")));
    }

    /// <summary>Such packs have the right length, so the fault is only found when their content is read.</summary>
    [Theory]
    [InlineData("a path that leads out")]
    [InlineData("a path of another system")]
    [InlineData("a name that comes twice")]
    [InlineData("too many files")]
    [InlineData("a template that breaks off")]
    [InlineData("one wrong byte")]
    [InlineData("one wrong byte in the levels")]
    [InlineData("one wrong byte in the index of the levels")]
    public void A_pack_with_invalid_content_counts_as_a_failed_download(string fault)
    {
        (string, string)[] files =
        [
            ("data/event.xml", """<Data type="LiveOpsBundleData" uiScreenSettings="data/windows"/>"""),
            .. TestPacks.MinimalScreen,
        ];
        var (name, pack) = fault switch
        {
            "a path that leads out" => ("resources", EventWorld.Zip([("../event.xml", "x"), .. files])),
            "a path of another system" => ("resources", EventWorld.Zip([("data\\event.xml", "x"), .. files])),
            "a name that comes twice" => ("resources", EventWorld.Zip([files[0], .. files])),
            "too many files" => (
                "resources",
                EventWorld.Zip([.. files, .. Enumerable.Range(0, 2000).Select(i => ($"{i}.txt", ""))])
            ),
            "a template that breaks off" => (
                "resources",
                EventWorld.Zip([.. files, ("templates/more.xml", "<Template><Box>")])
            ),
            "one wrong byte" => ("resources", EventWorld.Zip(files)),
            _ => ("levels", EventWorld.Levels.ToArray()),
        };
        if (fault == "one wrong byte")
            pack[pack.AsSpan().IndexOf("#E3EDF8"u8) + 1] = (byte)'F';
        if (name == "levels")
            pack[fault.Contains("index", StringComparison.Ordinal) ? KPKFileHeader.Size : pack.Length / 2] ^= 1;

        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/event"] = _ => Regex.Replace(world.Content, "\"size\":\\d+", "\"size\":0");
        var good = world.Server.Pages[$"/1/{name}"];
        Serve(_ => new(Body: pack));
        world.StartSession();
        List<int> asked = [];
        for (var second = 0; second < 600; second++)
        {
            for (var count = world.Server.Count($"/1/{name}") + world.Server.Count($"/2/{name}"); count > asked.Count; )
                asked.Add(second);
            world.Wait(1);
        }
        Assert.Equal([30, 60, 120, 300], asked.Zip(asked.Skip(1), (one, next) => (next - one) / 10 * 10));
        Assert.True(world.Event is { CanShowBanner: true, CanShowFullUi: false });
        Serve(good);
        Assert.True(world.StartSession().Event.CanShowFullUi);

        void Serve(Func<string, NastyServer.Answer> answer) =>
            world.Server.Pages[$"/1/{name}"] = world.Server.Pages[$"/2/{name}"] = answer;
    }

    /// <summary>Both packs are valid, so only the hash in the address shows which one is right.</summary>
    [Fact]
    public void A_pack_that_does_not_match_the_digest_in_its_address_counts_as_a_failed_download()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        var (good, other) = (
            world.Server.Pages["/1/texts"]("").Body!,
            world.Server.Pages["/1/texts"]("").Body!.ToArray()
        );
        other[10] ^= 1; // part of a file's date
        var path = $"{Convert.ToHexStringLower(SHA256.HashData(good))}/texts";
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"url\":\"texts\"", $"\"url\":\"{path}\"", StringComparison.Ordinal);
        world.Server.Pages[$"/1/{path}"] = _ => new(Body: other);
        world.Server.Pages[$"/2/{path}"] = _ => new(Body: good);
        world.StartSession();
        Assert.Equal(
            (1, 0, false),
            (world.Server.Count($"/1/{path}"), world.Server.Count($"/2/{path}"), world.Event.CanShowFullUi)
        );
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void If_a_mirror_stops_responding_the_next_one_is_used_at_once(int bytes)
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        var pack = world.Server.Pages["/1/banner"]("").Body!;
        world.Server.Pages["/1/banner"] = _ => new(Body: pack, Missing: pack.Length - bytes, Hangs: true);
        world.StartSession(seconds: 5);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal(
            (1, 1, 0),
            (world.Server.Count("/1/banner"), world.Server.Count("/2/banner"), world.Server.Count("/1/resources"))
        );
    }

    [Fact]
    public void If_no_mirror_responds_the_next_try_comes_after_half_a_minute()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        var good = world.Server.Pages["/1/banner"];
        world.Server.Pages["/1/banner"] = world.Server.Pages["/2/banner"] = _ =>
            new(Body: new byte[10], Missing: 10, Hangs: true);
        world.StartSession(seconds: 12);
        Assert.Equal((1, 1), (world.Server.Count("/1/banner"), world.Server.Count("/2/banner")));
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_download_error", StringComparison.Ordinal)
        );
        world.Server.Pages["/1/banner"] = good;
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    [Fact]
    public void An_update_is_downloaded_even_if_the_last_version_had_a_later_date()
    {
        using var world = new EventWorld().Offer(1, Yesterday, version: "2038-01-19T12:00:00Z").StartSession();
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        Assert.Equal(2, world.Server.Count("/1/resources"));
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            "2026-03-19T00:00:00Z",
            world.Controller.ResourceManager.GetResourceVersion(new(LiveOpsResourceType.ResourcePack, 1))
        );
        Assert.Equal((2, true), (world.Server.Count("/1/resources"), world.Event.CanShowFullUi));
    }

    [Theory]
    [InlineData(LiveOpsResourceType.ResourcePack, "resources")]
    [InlineData(LiveOpsResourceType.LevelsPack, "levels")]
    public void A_pack_that_was_damaged_on_the_disk_is_downloaded_again(LiveOpsResourceType type, string name)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        var file = world.Controller.GetPackByPackId(1, type);
        world.Run.Restart(() =>
        {
            var pack = File.ReadAllBytes(file);
            if (type == LiveOpsResourceType.LevelsPack)
                pack[KPKFileHeader.Size] ^= 1; // part of the sequence's name
            else
                pack[pack.AsSpan().IndexOf("#E3EDF8"u8) + 1] = (byte)'F';
            File.WriteAllBytes(file, pack);
        });
        world.Run.Seconds(1);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal(2, world.Server.Count($"/1/{name}"));
    }

    [Theory]
    [InlineData("\"2.9.12\"", 1)]
    [InlineData("null", 1)]
    [InlineData("\"3.0.1\"", 2)] // this version already used the current folder
    public void Packs_of_an_older_version_are_moved_and_the_event_continues(string version, int fetched)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        const string Common = "LiveOps.CommonProgress";
        var (old, present) = (
            Path.Combine(ApplicationUtils.PersistentDirectory, "LiveOps"),
            Path.Combine(ApplicationUtils.OpsResources, LiveOpsConstants.SaveDirectory)
        );
        var store = world.Run.World.TextStore;
        store.Set(
            Common,
            Regex.Replace(store.Get(Common)!, "\"ModuleVersion\":\"[^\"]*\"", $"\"ModuleVersion\":{version}")
        );
        world.Run.Restart(() => Directory.Move(present, old));
        world.Run.Seconds(0.5);
        Assert.Equal((true, 33), (world.Event.CanShowFullUi, world.Event.CompletePercent));
        Assert.Equal(fetched, world.Server.Count("/1/levels"));
        Assert.Contains(
            $"\"ModuleVersion\":\"{LiveOpsConstants.Version}\"",
            world.Run.World.TextStore.Get(Common)!,
            StringComparison.Ordinal
        );
    }

    [Theory]
    [InlineData("LiveOps.CommonProgress", """{"CurrentEventId":1,"FinishedEvents":[null],"FinishedTutorials":null}""")]
    [InlineData("Kivolane.ResourceManagers.CacheManager", """{"Versions":null,"PackToUpdates":null}""")]
    [InlineData(
        "Kivolane.ResourceManagers.CacheManager",
        """{"PackToUpdates":[null,{},{"OriginalPackPath":null,"UpdatedPackPath":null}]}"""
    )]
    [InlineData(
        "LiveOpsEventProgressLiveOpsProgress_1",
        """{"EventId":null,"State":77,"Current":null,"CustomValues":[null],"NotVisitedRewards":[null],"StartTimeLong":-5,"FinishTimeLong":99999999999999999}"""
    )]
    [InlineData("LiveOpsSubControllerConfig_Data", """{"Config":null}""")]
    [InlineData(
        "MapProgressLiveOpsProgress_1",
        """{"Levels":[null,{"LevelId":null},{"LevelId":"b","Stage":-4,"Progress":"NaN"}],"Rewards":[null]}"""
    )]
    public void Damaged_saved_data_does_not_block_the_event(string key, string record)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        var store = world.Run.World.TextStore;
        Assert.NotNull(store.Get(key)); // otherwise the test would damage an entry that does not exist
        store.Set(key, record);
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    /// <summary>For example, two events can share their texts.</summary>
    [Fact]
    public void A_pack_of_two_events_is_downloaded_once_and_used_by_both()
    {
        using var world = new EventWorld().Offer(1, "2026-03-17T07:00:00Z").Offer(2, Yesterday);
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"localization\":{\"id\":2", "\"localization\":{\"id\":1", StringComparison.Ordinal);
        world.StartSession();
        Assert.Equal((1, 1), (world.Event.Id, world.Server.Count("/1/texts")));
        world.Controller.SetEventFinished(1);
        world.Run.Seconds(0.5);
        Assert.Equal((2, true), (world.Event.Id, world.Event.CanShowFullUi));
    }

    [Fact]
    public void A_newer_version_for_only_one_of_two_events_is_downloaded_once()
    {
        using var world = new EventWorld().Offer(1, "2026-03-17T07:00:00Z").Offer(2, Yesterday);
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"localization\":{\"id\":2", "\"localization\":{\"id\":1", StringComparison.Ordinal);
        world.StartSession();
        world.RemoveOffer(1); // the current event continues with its saved packs
        world.Offer(2, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.Server.Asked.Clear();
        world.Offer(3, Yesterday).StartSession();
        Assert.Equal(1, world.Server.Count("/1/texts")); // this request is for the texts of the third event
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Wrong_levels_that_are_withdrawn_before_the_next_start_do_not_change_the_progress(bool areOnTheirWay)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.SetLevels("xy", levelsForMedal: 2).Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.Offer(1, Yesterday).StartSession();
        if (areOnTheirWay)
            world.Controller.ResourceManager.SaveResource(
                world.Server.Pages["/1/levels"]("").Body!,
                new(LiveOpsResourceType.LevelsPack, 1),
                "2026-03-19T00:00:00Z",
                toUpdate: true
            );
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(33, world.Event.CompletePercent);
    }

    [Fact]
    public void Downloads_wait_while_the_disk_is_full()
    {
        using var world = new EventWorld { FreeBytes = 10 }
            .Offer(1, Yesterday)
            .StartSession();
        Assert.True(world.Controller.ResourceManager.IsNoDiskSpace);
        world.Wait(400);
        Assert.Equal(0, world.Server.Count("/1/banner"));
        world.FreeBytes = long.MaxValue;
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        Assert.False(world.Controller.ResourceManager.IsNoDiskSpace);
    }

    [Fact]
    public void A_download_that_was_interrupted_by_the_end_of_the_game_is_repeated()
    {
        using var world = new EventWorld().Offer(1, Yesterday);
        world.Server.Pages["/1/texts"] = _ => new(Body: [1, 2, 3, 4], Missing: 2, Hangs: true);
        world.StartSession();
        Assert.Equal((1, 1), (world.Server.Count("/1/resources"), world.Server.Count("/1/texts")));
        world.Server.Pages["/1/texts"] = world.Server.Pages["/2/texts"];
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        Assert.Equal((1, 2), (world.Server.Count("/1/resources"), world.Server.Count("/1/texts")));
    }

    [Fact]
    public void Newer_levels_are_used_from_the_next_start_and_keep_the_progress()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        var newer = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"new"},{"S":0,"D":0,"Id":"a"},{"S":0,"D":1,"Id":"b"}],"Rewards":[{"type":"award","level":3,"value":1}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = _ => new(Body: newer);
        var config = world.Content.Replace("\"url\":\"levels\"", "\"url\":\"levels\"", StringComparison.Ordinal);
        var old =
            $$""""level_pack":{"id":1,"updated_at":"2026-01-01T00:00:00Z","url":"levels","size":{{EventWorld.Levels.Length}}}"""";
        Assert.Contains(old, config, StringComparison.Ordinal);
        world.Server.Pages["/event"] = _ =>
            config.Replace(
                old,
                $$""""level_pack":{"id":1,"updated_at":"2026-03-19T00:00:00Z","url":"levels","size":{{newer.Length}}}"""",
                StringComparison.Ordinal
            );
        world.StartSession().StartSession();
        Assert.Equal(["a", "b", "c"], world.Controller.GetAllLevels()!.Select(level => level.LevelId));
        Assert.Equal(2, world.Server.Count("/1/levels"));

        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            [("new", LiveOpsLevelState.Unlocked), ("a", LiveOpsLevelState.Complete), ("b", LiveOpsLevelState.Unlocked)],
            world.Controller.GetAllLevels()!.Select(level => (level.LevelId, level.State))
        );
    }

    /// <summary>The current level is removed, or another one is added before it.</summary>
    [Theory]
    [InlineData("a", "acd", "cd")]
    [InlineData("a", "cab", "cb")]
    [InlineData("", "bc", "bc")]
    public void A_map_event_can_still_be_won_after_levels_are_replaced(string won, string levels, string left)
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world.SetLevels(levels, levelsForMedal: 2).Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        foreach (var level in left)
        {
            Assert.NotEqual(LiveOpsLevelState.Locked, world.Controller.GetLevel($"{level}")!.State);
            world.Game.Win($"{level}");
        }
        Assert.Equal(Won, world.Event.State);
    }

    /// <summary>
    /// Only the postcard of the current stage is open. The medal is given after the specified number of levels.
    /// </summary>
    [Theory]
    [InlineData("a", "a c", 1, Started, 1)]
    [InlineData("a", "a", 1, Won, 1)]
    [InlineData("ab", "abx c", 3, Started, 0)]
    // If the type of an event changes from a map to postcards, its stages start again.
    [InlineData("ab", "ab c", 2, Started, 0, 0)]
    public void After_levels_are_added_or_removed_the_player_has_the_right_stage_and_medal(
        string won,
        string levels,
        int medal,
        LiveOpsEventState state,
        int stage,
        int type = 1
    )
    {
        using var world = new EventWorld().Offer(1, Yesterday, type: type).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world.SetLevels(levels, medal).Offer(1, Yesterday, type: 1, version: "2026-03-19T00:00:00Z").StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal((state, stage), (world.Event.State, world.Event.Progress.EventStage));
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    /// <summary>
    /// A level is added to a won stage, and is then won or removed. The player has already seen the medal of this
    /// stage.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(1, true)]
    public void No_medal_is_given_twice_when_levels_are_added_and_removed(int type, bool isTakenBack)
    {
        using var world = new EventWorld()
            .SetLevels("ab c d", levelsForMedal: 2)
            .Offer(1, Yesterday, type: type)
            .StartSession();
        foreach (var level in "abc")
            world.Game.Win($"{level}");
        world.Event.VisitReward();
        Follow("abx c d", medal: 4, "2026-03-19T00:00:00Z");
        if (isTakenBack)
            Follow("ab c d", medal: 3, "2026-03-19T01:00:00Z");
        else
            world.Game.Win("x");
        Assert.Equal((2, null), (world.Event.Progress.EventStage, world.Event.Progress.NotVisitedRewards));

        void Follow(string levels, int medal, string version)
        {
            world.SetLevels(levels, medal).Offer(1, Yesterday, type: type, version: version).StartSession();
            world.Run.Restart();
            world.Run.Seconds(0.5);
        }
    }

    [Fact]
    public void A_medal_of_several_stages_is_given_for_each_of_them()
    {
        using var world = new EventWorld();
        var levels = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"a"},{"S":1,"D":0,"Id":"b"}],"Rewards":[{"type":"award","level":1,"value":1},{"type":"award","level":2,"value":1}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = _ => new(Body: levels);
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace(
                $"\"size\":{EventWorld.Levels.Length}",
                $"\"size\":{levels.Length}",
                StringComparison.Ordinal
            );
        world.Offer(1, Yesterday).StartSession();
        foreach (var level in (string[])["a", "b"])
        {
            world.Game.Win(level);
            Assert.Equal([71u], world.Event.Progress.NotVisitedRewards?.Select(reward => reward.Id));
            world.Event.VisitReward();
        }
    }

    [Fact]
    public void A_new_stage_before_a_won_one_gives_no_second_medal()
    {
        using var world = new EventWorld().SetLevels("ab c", levelsForMedal: 2);
        world.Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards?.Select(reward => reward.Id));
        world.Event.VisitReward();
        var levels = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"x"},{"S":1,"D":0,"Id":"a"},{"S":1,"D":0,"Id":"b"},{"S":2,"D":0,"Id":"c"}],"Rewards":[{"type":"award","level":3,"value":2}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = world.Server.Pages["/2/levels"] = _ => new(Body: levels);
        world.Offer(1, Yesterday, version: "2026-03-19T00:00:00Z");
        var content = Regex.Replace(
            world.Content.Replace("\"value\":1}", "\"value\":2}", StringComparison.Ordinal),
            "(\"url\":\"levels\",\"size\":)[0-9]+",
            $"${{1}}{levels.Length}"
        );
        world.Server.Pages["/event"] = _ => content;
        world.StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(4, world.Event.GetAllLevels()?.Count);
        world.Game.Win("x");
        Assert.Null(world.Event.Progress.NotVisitedRewards);
    }

    [Fact]
    public void If_the_last_stage_is_removed_the_medal_before_it_is_not_given_again()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        world.Event.VisitReward();
        world.SetLevels("ab", levelsForMedal: 2).Offer(1, Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal((Won, null), (world.Event.State, world.Event.Progress.NotVisitedRewards));
    }

    /// <summary>The old screens are still valid, and the texts that are already loaded belong to them.</summary>
    [Fact]
    public void Newer_screens_that_arrive_while_the_old_ones_are_being_loaded_wait_for_the_next_start()
    {
        using var world = new EventWorld().Offer(1, Yesterday).StartSession();
        world.Run.Restart();
        world.Run.Until(() =>
            LiveOpsContext.GetInstance<LiveOpsController>()?.CurrentEvent
                is { PackagesValidation.IsValidatingResources: true }
        );
        var (packs, screens) = (world.Controller.ResourceManager, new PackId(LiveOpsResourceType.ResourcePack, 1));
        var old = packs.GetResourceVersion(screens);
        packs.SaveResource(
            File.ReadAllBytes(packs.GetResourceFile(screens.Id, screens.Type)),
            screens,
            "2026-03-19T00:00:00Z",
            toUpdate: true
        );
        world.Event.PackagesValidation.SetPackageDownloaded(screens.Type);
        Assert.Equal(old, packs.GetResourceVersion(screens));
    }

    [Fact]
    public void Rejected_levels_prevent_the_event_from_opening()
    {
        using var world = new EventWorld();
        world.Game.PackError = "level_7";
        world.Offer(1, Yesterday).StartSession();
        Assert.Equal((Started, false), (world.Event.State, world.Event.CanShowFullUi));
        Assert.Contains(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_validation_error", StringComparison.Ordinal)
            && report.Contains("level_7", StringComparison.Ordinal)
        );
        Assert.False(world.Controller.OpenLiveOpsFromBanner());
    }

    [Fact]
    public void Rejected_levels_are_checked_again_at_the_next_start()
    {
        using var world = new EventWorld();
        world.Game.PackError = "level_7";
        world.Offer(1, Yesterday).StartSession();
        Assert.False(world.Event.CanShowFullUi);
        world.Run.Restart(); // the damaged pack has been downloaded again
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }
}
