/*
 * Checks how the packs of an event are downloaded when mirrors, content, versions or the disk
 * cause trouble. The service is a local server whose paths begin with /1 or /2 for the two
 * mirrors, and the tests replace its answers and count the requests. StartSession triggers the
 * downloads and Wait lets time pass until a repeated try. CanShowFullUi tells whether the packs
 * are complete and valid, while CanShowBanner can already be true before that.
 */
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using KivoChess.Formats;

namespace KivoChess.LiveOps.Tests;

/// <summary>Downloads of packs with a bad network, faulty mirrors and a full disk.</summary>
public sealed class LiveOpsResourceManagerTests
{
    [Fact]
    public void An_event_with_a_missing_banner_pack_opens_when_the_banner_is_removed()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        world.Server.Pages["/1/banner"] = world.Server.Pages["/2/banner"] = _ => 404;
        world.StartSession();
        // The counts start again here, so they only cover the session without a banner.
        world.Server.Asked.Clear();
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z", withBanner: false).StartSession();
        // The first mirror is not used, because it had no banner.
        Assert.Equal((1, true), (world.Server.Count("/2/levels"), world.Event.CanShowFullUi));
    }

    [Fact]
    public void A_damaged_pack_is_downloaded_from_the_next_mirror()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        world.Server.Pages["/1/resources"] = _ => new(Body: new byte[100]);
        world.Server.Pages["/1/levels"] = _ => new(Body: EventWorld.Levels, Missing: 10);
        world.StartSession();
        Assert.True(world.Event is { CanShowBanner: true, CanShowFullUi: false });
        // A failed download is repeated after about 30 seconds, so 31 are enough for the next try.
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        // After the damaged pack, mirror 2 also delivers the rest. The incomplete levels of mirror
        // 1 are therefore never requested.
        Assert.Equal(
            (1, 1, 0),
            (world.Server.Count("/1/resources"), world.Server.Count("/2/resources"), world.Server.Count("/1/levels"))
        );
    }

    [Fact]
    public void The_service_can_change_the_order_of_the_mirrors()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Server.Pages["/coord"] = _ =>
            $$"""{"success":true,"content":{"api":["{{world.Server.Url}}/2","{{world.Server.Url}}/1"]},"errors":[]}""";
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        // The first version came from mirror 1 and the newer one from mirror 2, which now stands
        // first in the list.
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
        // Gives the name of the pack to replace and its faulty content. The last case covers both
        // faults in the levels, and copies the shared array because a byte of it is changed below.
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
        // Changes #E3EDF8 to #F3EDF8, which still reads like a colour, so only a check of the
        // bytes can find the fault. The text has to be readable in the pack, or IndexOf would
        // return -1 and the first byte would change instead.
        if (fault == "one wrong byte")
            pack[pack.AsSpan().IndexOf("#E3EDF8"u8) + 1] = (byte)'F';
        // Flipping the lowest bit always changes the byte. The index begins right after the
        // header; for the other fault, a byte in the middle is hit.
        if (name == "levels")
            pack[fault.Contains("index", StringComparison.Ordinal) ? KPKFileHeader.Size : pack.Length / 2] ^= 1;

        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        // The faulty packs differ in length from the real ones. With an announced size of 0 the
        // length is not compared, as the good pack at the end is accepted with it too.
        world.Server.Pages["/event"] = _ => Regex.Replace(world.Content, "\"size\":\\d+", "\"size\":0");
        var good = world.Server.Pages[$"/1/{name}"];
        Serve(_ => new(Body: pack));
        world.StartSession();
        List<int> asked = [];
        for (var second = 0; second < 600; second++)
        {
            // Notes the second of each new request to either mirror. The loop has no step of its
            // own: it ends when the list is as long as the number of requests.
            for (var count = world.Server.Count($"/1/{name}") + world.Server.Count($"/2/{name}"); count > asked.Count; )
                asked.Add(second);
            world.Wait(1);
        }
        // The pause grows from 30 to 300 seconds. Rounding down to tens allows for the time of the
        // download itself: requests at 0, 31, 92, 213 and 514 have gaps of 31, 61, 121 and 301,
        // which become 30, 60, 120 and 300. The next request would come after the 600 seconds.
        Assert.Equal([30, 60, 120, 300], asked.Zip(asked.Skip(1), (one, next) => (next - one) / 10 * 10));
        Assert.True(world.Event is { CanShowBanner: true, CanShowFullUi: false });
        // Both mirrors are repaired, and the new session tries again without waiting for the rest
        // of the long pause.
        Serve(good);
        Assert.True(world.StartSession().Event.CanShowFullUi);

        void Serve(Func<string, NastyServer.Answer> answer) =>
            world.Server.Pages[$"/1/{name}"] = world.Server.Pages[$"/2/{name}"] = answer;
    }

    /// <summary>Both packs are valid, so only the hash in the address shows which one is right.</summary>
    [Fact]
    public void A_pack_that_does_not_match_the_digest_in_its_address_counts_as_a_failed_download()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        // The second array is a copy, so changing a byte in it leaves the good pack and its hash
        // as they are.
        var (good, other) = (
            world.Server.Pages["/1/texts"]("").Body!,
            world.Server.Pages["/1/texts"]("").Body!.ToArray()
        );
        other[10] ^= 1; // part of a file's date
        // The hash of the good pack becomes part of the address, in lower case. Both mirrors use
        // this address, but the first one delivers the changed pack.
        var path = $"{Convert.ToHexStringLower(SHA256.HashData(good))}/texts";
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"url\":\"texts\"", $"\"url\":\"{path}\"", StringComparison.Ordinal);
        world.Server.Pages[$"/1/{path}"] = _ => new(Body: other);
        world.Server.Pages[$"/2/{path}"] = _ => new(Body: good);
        world.StartSession();
        // The wrong pack was rejected, but mirror 2 has not been asked yet: unlike a mirror that
        // hangs, this failure has to wait for the next try.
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
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        var pack = world.Server.Pages["/1/banner"]("").Body!;
        // Only the given number of bytes arrives before the connection hangs: nothing at all for
        // 0, and the beginning of the pack for 50.
        world.Server.Pages["/1/banner"] = _ => new(Body: pack, Missing: pack.Length - bytes, Hangs: true);
        // Five seconds are far less than the pause of 30 seconds after a failure, so the event can
        // only open if the second mirror is used within the same try.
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
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        var good = world.Server.Pages["/1/banner"];
        world.Server.Pages["/1/banner"] = world.Server.Pages["/2/banner"] = _ =>
            new(Body: new byte[10], Missing: 10, Hangs: true);
        // Twelve seconds are enough to give up on both mirrors, one after the other.
        world.StartSession(seconds: 12);
        Assert.Equal((1, 1), (world.Server.Count("/1/banner"), world.Server.Count("/2/banner")));
        // One try that fails on both mirrors is reported once, not once per mirror.
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_download_error", StringComparison.Ordinal)
        );
        world.Server.Pages["/1/banner"] = good;
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    /// <summary>For example, two events can share their texts.</summary>
    [Fact]
    public void A_pack_of_two_events_is_downloaded_once_and_used_by_both()
    {
        using var world = new EventWorld().Offer(1, "2026-03-17T07:00:00Z").Offer(2, EventWorld.Yesterday);
        // Makes the second event refer to the texts with id 1, so that both events need the same
        // pack.
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"localization\":{\"id\":2", "\"localization\":{\"id\":1", StringComparison.Ordinal);
        world.StartSession();
        Assert.Equal((1, 1), (world.Event.Id, world.Server.Count("/1/texts")));
        // Finishing the first event makes the second one current. It opens without another
        // session, because its packs are already there.
        world.Controller.SetEventFinished(1);
        world.Run.Seconds(0.5);
        Assert.Equal((2, true), (world.Event.Id, world.Event.CanShowFullUi));
    }

    [Fact]
    public void A_newer_version_for_only_one_of_two_events_is_downloaded_once()
    {
        using var world = new EventWorld().Offer(1, "2026-03-17T07:00:00Z").Offer(2, EventWorld.Yesterday);
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace("\"localization\":{\"id\":2", "\"localization\":{\"id\":1", StringComparison.Ordinal);
        world.StartSession();
        world.RemoveOffer(1); // the current event continues with its saved packs
        world.Offer(2, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        // The texts of all events have the same address, so earlier requests must be forgotten
        // before the one for the third event can be counted.
        world.Server.Asked.Clear();
        world.Offer(3, EventWorld.Yesterday).StartSession();
        // A second request would mean that the shared texts were downloaded again, although the
        // second event already has their newer version.
        Assert.Equal(1, world.Server.Count("/1/texts")); // this request is for the texts of the third event
    }

    [Fact]
    public void Downloads_wait_while_the_disk_is_full()
    {
        using var world = new EventWorld { FreeBytes = 10 }
            .Offer(1, EventWorld.Yesterday)
            .StartSession();
        Assert.True(world.Controller.ResourceManager.IsNoDiskSpace);
        // This is longer than the longest pause between failed downloads, 300 seconds, so a
        // missing request is not just a late one.
        world.Wait(400);
        Assert.Equal(0, world.Server.Count("/1/banner"));
        world.FreeBytes = long.MaxValue;
        // After 400 seconds without space, 31 are still enough. The pause does not grow here as it
        // does after failed downloads.
        world.Wait(31);
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        Assert.False(world.Controller.ResourceManager.IsNoDiskSpace);
    }

    [Fact]
    public void A_download_that_was_interrupted_by_the_end_of_the_game_is_repeated()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        world.Server.Pages["/1/texts"] = _ => new(Body: [1, 2, 3, 4], Missing: 2, Hangs: true);
        world.StartSession();
        // The other packs are complete, and only the texts are still on their way when the game
        // ends.
        Assert.Equal((1, 1), (world.Server.Count("/1/resources"), world.Server.Count("/1/texts")));
        world.Server.Pages["/1/texts"] = world.Server.Pages["/2/texts"];
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
        // The finished pack was kept over the restart and is not requested again. Only the
        // interrupted texts are downloaded a second time.
        Assert.Equal((1, 2), (world.Server.Count("/1/resources"), world.Server.Count("/1/texts")));
    }
}
