/*
 * Lets an event download its packs, then changes the files or the saved records, restarts the game
 * and checks that the event still works. Some tests use EventWorld, whose server counts requests,
 * so that a count of 2 shows a second download and 1 shows that the saved pack was used. The
 * others use EventPlayer and go through the menu to a level. Files are changed in the callback of
 * Restart, so that the next session meets the change when it starts.
 */
using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.LiveOps.Tests;

/// <summary>Packs and other data of events that are saved on the disk.</summary>
public sealed class CacheManagerTests
{
    [Fact]
    public void An_update_is_downloaded_even_if_the_last_version_had_a_later_date()
    {
        using var world = new EventWorld()
            .Offer(1, EventWorld.Yesterday, version: "2038-01-19T12:00:00Z")
            .StartSession();
        // The second version has the earlier date. A check for "later than the saved one" would
        // keep the old pack, so the download must depend on the versions being different.
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        Assert.Equal(2, world.Server.Count("/1/resources"));
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(
            "2026-03-19T00:00:00Z",
            world.Controller.ResourceManager.GetResourceVersion(new(LiveOpsResourceType.ResourcePack, 1))
        );
        // The count is still 2 after the restart: the new version was saved together with the
        // pack, so it is not fetched a third time.
        Assert.Equal((2, true), (world.Server.Count("/1/resources"), world.Event.CanShowFullUi));
    }

    [Theory]
    [InlineData(LiveOpsResourceType.ResourcePack, "resources")]
    [InlineData(LiveOpsResourceType.LevelsPack, "levels")]
    public void A_pack_that_was_damaged_on_the_disk_is_downloaded_again(LiveOpsResourceType type, string name)
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        // The path is taken from the running session, because the callback below works on the bare
        // file.
        var file = world.Controller.GetPackByPackId(1, type);
        world.Run.Restart(() =>
        {
            var pack = File.ReadAllBytes(file);
            // Each kind of pack gets damage that leaves its length unchanged. In the resource pack
            // "#E3EDF8" becomes "#F3EDF8", which is still a valid colour, so reading the value
            // would not reveal the change. The search needs this text to be in the file
            // uncompressed.
            if (type == LiveOpsResourceType.LevelsPack)
                pack[KPKFileHeader.Size] ^= 1; // part of the sequence's name
            else
                pack[pack.AsSpan().IndexOf("#E3EDF8"u8) + 1] = (byte)'F';
            File.WriteAllBytes(file, pack);
        });
        world.Run.Seconds(1);
        Assert.True(world.Event.CanShowFullUi);
        // The first request is the normal download, the second replaces the damaged file.
        Assert.Equal(2, world.Server.Count($"/1/{name}"));
    }

    /// <summary>
    /// The versions contain their own JSON quotes, so that null can be written without them. The
    /// second value is the expected number of downloads of the levels: 1 if the moved pack is found
    /// and kept, 2 if the old folder is ignored and the pack has to be fetched again.
    /// </summary>
    [Theory]
    [InlineData("\"2.9.12\"", 1)]
    [InlineData("null", 1)]
    [InlineData("\"3.0.1\"", 2)] // this version already used the current folder
    public void Packs_of_an_older_version_are_moved_and_the_event_continues(string version, int fetched)
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        const string Common = "LiveOps.CommonProgress";
        var (old, present) = (
            Path.Combine(ApplicationUtils.PersistentDirectory, "LiveOps"),
            Path.Combine(ApplicationUtils.OpsResources, LiveOpsConstants.SaveDirectory)
        );
        var store = world.Run.World.TextStore;
        // Only the version in the saved progress is replaced. The rest of the record stays, so the
        // win above is still in it.
        store.Set(
            Common,
            Regex.Replace(store.Get(Common)!, "\"ModuleVersion\":\"[^\"]*\"", $"\"ModuleVersion\":{version}")
        );
        // Puts the packs where an older version kept them. The current folder no longer exists
        // after this, so packs can only be found if the game looks in the old one.
        world.Run.Restart(() => Directory.Move(present, old));
        world.Run.Seconds(0.5);
        // The 33 percent come from the win before the restart. They must survive even when the
        // packs are downloaded again.
        Assert.Equal((true, 33), (world.Event.CanShowFullUi, world.Event.CompletePercent));
        Assert.Equal(fetched, world.Server.Count("/1/levels"));
        // Whatever version the record had, null included, the start must replace it with the
        // current one.
        Assert.Contains(
            $"\"ModuleVersion\":\"{LiveOpsConstants.Version}\"",
            world.Run.World.TextStore.Get(Common)!,
            StringComparison.Ordinal
        );
    }

    /// <summary>
    /// Every record is well-formed JSON, so the damage lies in the values: nulls in place of lists
    /// or their entries, missing fields, negative numbers and a state of 77. Even the long
    /// FinishTimeLong fits in 64 bits. The code that uses the values has to cope with them.
    /// </summary>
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
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        // The win makes the game save progress, so that there are records to replace.
        world.Game.Win("a");
        var store = world.Run.World.TextStore;
        Assert.NotNull(store.Get(key)); // otherwise the test would damage an entry that does not exist
        store.Set(key, record);
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    [Fact]
    public void An_event_that_was_downloaded_can_be_played_without_a_network()
    {
        using var player = new EventPlayer();
        // The downloads have to be finished before the service stops. It stays stopped over the
        // restart, so the event and its level can only come from the disk.
        player.WaitForEvent().StopService();
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.WaitForEvent().Run.Seconds(1);
        player.OpenEvent();
        player.WinLevel();
    }

    [Theory]
    [InlineData("zeros")]
    [InlineData("a folder")]
    public void Packs_that_were_damaged_on_the_disk_are_downloaded_again(string damage)
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        run.Restart(() =>
        {
            var packs = Directory.GetFiles(
                Path.Combine(run.World.Files.Home, "KivolaneData", "resources", "ops", "com.kivolane.liveops"),
                "*",
                SearchOption.AllDirectories
            );
            // Without this check an empty folder would let the test pass with nothing damaged.
            Assert.True(packs.Length >= 4);
            foreach (var pack in packs)
            {
                var bytes = File.ReadAllBytes(pack);
                // Clears the middle third and keeps the length: of 900 bytes, those from 300 to
                // 599 become zero. A comparison of file sizes would not notice this.
                Array.Clear(bytes, bytes.Length / 3, bytes.Length / 3);
                // A folder cannot be created while a file has the same name, so the file is
                // deleted first. The download then finds a folder where it has to write its file.
                File.Delete(pack);
                if (damage == "a folder")
                    Directory.CreateDirectory(pack);
                else
                    File.WriteAllBytes(pack, bytes);
            }
        });
        run.Until(() => run.Scene == "Menu");
        player.WaitForEvent().Run.Seconds(1);
        player.OpenEvent();
        player.WinLevel();
    }

    /// <summary>The pack was checked when it was downloaded. The damage is only found when the level is read.</summary>
    [Fact]
    public void A_level_that_is_missing_in_the_pack_is_downloaded_again()
    {
        using var player = new EventPlayer();
        var run = player.WaitForEvent().Run;
        var file = EventPlayer.Controller.GetPackByPackId(
            EventPlayer.Event!.Config.LevelPack!.Id,
            LiveOpsResourceType.LevelsPack
        );
        run.Restart(() =>
        {
            var pack = File.ReadAllBytes(file);
            // Looks for the hash of the name "7" and flips one bit in its first byte. The level's
            // data stays in the pack, but a search for its name no longer finds it.
            pack[pack.AsSpan().IndexOf(BitConverter.GetBytes(HashValue.Hash("7")))] ^= 1;
            File.WriteAllBytes(file, pack);
        });
        run.Until(() => run.Scene == "Menu");
        player.WaitForEvent();
        // Has to ask for level 7, because its entry is the one that was changed.
        Assert.NotNull(EventPlayer.Controller.GetLevelBytes("7"));
    }
}
