/*
 * Checks how monthly packs are listed, downloaded, replaced and tried again. Except in the test of
 * the saved list, a NastyServer plays the service: coord names the mirrors, dc-content lists the
 * months with a path and a stamp, and the pack is fetched from a mirror's address followed by that
 * path. The pages are functions, so a test can change the answers while the game runs by changing
 * a captured variable. Results are read from the number of requests, from the level text, or from
 * whether the board opens.
 */
using System.Text.RegularExpressions;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Downloads of the monthly packs.</summary>
public sealed class DailyChallengeResourceManagerTests
{
    [Fact]
    public void An_invalid_pack_is_not_saved_and_the_next_mirror_is_used()
    {
        using var server = new NastyServer();
        // The mirrors are tried in turn: the first is no address, the second answers with a login
        // page, and only the third has the pack.
        server.Pages["/daily/api/v1/coord"] = _ =>
            TestMonths.ListMirrors("no address", server.Url + "/login", server.Url + "/real");
        // Only the last entry can be used. The null, the empty object and month 13 must not spoil
        // the list, and a stamp with path characters must not prevent saving the month.
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[null, {}, {"date": "13_2026", "dc_path": "x", "updated_at": "1"}, {"date": "3_2026", "dc_path": "march", "updated_at": "../../1"}]""";
        // An ordinary answer with the wrong content: the request itself succeeds, so the pack has
        // to be recognised as invalid by what it contains.
        server.Pages["/login/march"] = _ => "<html>Who are you?</html>";
        server.Pages["/real/march"] = _ => new(Body: TestMonths.CreateMarchPack());
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
    }

    [Fact]
    public void A_newer_pack_replaces_the_old_one_before_the_next_round_of_downloads()
    {
        using var server = new NastyServer();
        // Both are captured by the pages below, so a new value changes the next answer of the
        // server.
        var (title, stamp) = ("Old", "10:00");
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            $$"""[{"date": "3_2026", "dc_path": "march", "updated_at": "{{stamp}}"}]""";
        server.Pages["/march"] = _ => new(Body: TestMonths.CreateMarchPack(title));
        using var player = new DailyPlayer(service: new(server.Url));
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        title = "New";
        stamp = "../11:00";
        // The new stamp causes a second download on the 20th, but the levels in use stay the old
        // ones until the 21st, when the next round begins.
        NextDay(20);
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        Assert.Equal(2, server.Count("/march"));
        NextDay(21);
        Assert.Contains("New", Levels(), StringComparison.Ordinal);
        // The stamp has not changed since the last download, so another day brings no third
        // request.
        NextDay(22);
        Assert.Equal(2, server.Count("/march"));

        // After the cache data is cleared, the unchanged stamp no longer counts as known, and the
        // next start downloads the pack once more.
        DailyChallengeController.ClearCacheManagerData(new SettingsStore());
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        Assert.Equal(3, server.Count("/march"));

        // Asks for the same day whatever the clock says, so a different text can only come from a
        // different pack.
        static string Levels() => DailyPlayer.Controller.GetResourceString(DailyPlayer.Today, "dc03_2026");

        void NextDay(int day)
        {
            player.Run.World.Clock.Local = new(2026, 3, day, 12, 0, 0);
            player.Run.Seconds(1);
        }
    }

    [Fact]
    public void A_saved_list_of_months_without_cups_is_requested_again()
    {
        using var player = new DailyPlayer();
        var store = player.Run.World.TextStore;
        const string List = "DailyChallengeResourceManager.Data";
        // Turns the saved list into one without cups by setting each award_id to 0.
        store.Set(List, Regex.Replace(store.Get(List)!, "\"award_id\":\\d+", "\"award_id\":0"));
        // Without this mark the next start takes the migration as not done and requests the list
        // again.
        store.Delete("DailyChallengeResourceManager.FromKpkToAssetBundlesCupsMigration");
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        // The number is the year followed by the month in two digits, so 202603 is the cup of
        // March 2026.
        Assert.Contains("\"award_id\":202603", player.Run.World.TextStore.Get(List)!, StringComparison.Ordinal);
    }

    [Fact]
    public void The_time_limit_grows_with_each_download_that_received_no_data()
    {
        using var server = new NastyServer();
        List<double> asked = [];
        // The same mirror four times gives four attempts at one pack, and so three measurable gaps
        // between them.
        server.Pages["/daily/api/v1/coord"] = _ =>
            TestMonths.ListMirrors(server.Url, server.Url, server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ =>
        {
            // Takes the time of the game's clock, not of the machine, so the gaps do not depend on
            // how fast the test runs.
            asked.Add(World.Current.Clock.Now);
            // The response has no content, because a byte that is read late on a slow machine would restart the time
            // limit.
            var march = TestMonths.CreateMarchPack();
            return new(Body: march, Missing: march.Length, Hangs: true);
        };
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Until(() => asked.Count == 4);
        // Pairs each request with the one before it. Requests at 0, 3, 9 and 19 seconds give 3, 6
        // and 10; rounding removes the part of a second that frames add.
        Assert.Equal([3, 6, 10], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void A_requested_month_is_downloaded_again_soon_after_it_has_failed()
    {
        using var server = new NastyServer();
        var isThere = false;
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url);
        // March fails at once, two months hang, and one can be downloaded. The repeated attempt
        // for March must not wait behind the hanging ones.
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            $"[{Month("3_2026", "march")}, {Month("2_2026", "slow")}, {Month("1_2026", "slow")}, {Month("12_2025", "february")}]";
        server.Pages["/march"] = _ => isThere ? new NastyServer.Answer(Body: TestMonths.CreateMarchPack()) : 404;
        server.Pages["/slow"] = _ => new(Body: TestMonths.CreateMarchPack(), Missing: 1, Hangs: true);
        server.Pages["/february"] = _ => new(Body: TestMonths.CreateMarchPack());
        using var player = new DailyPlayer(service: new(server.Url));
        // From here on the server has March, but the game has already seen it fail.
        isThere = true;
        player.Run.Tap("Sheet/Daily");
        // The tap itself sends no second request yet. It follows soon after, and the board can
        // open only when it has succeeded.
        Assert.Equal(1, server.Count("/march"));
        player.ComeToBoard();

        static string Month(string key, string path) =>
            $$"""{"date": "{{key}}", "dc_path": "{{path}}", "updated_at": "1"}""";
    }

    [Fact]
    public void A_failing_mirror_is_not_reported_if_another_one_has_the_month()
    {
        using var server = new NastyServer();
        // No page is set below /gone, so the first mirror fails throughout the test.
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url + "/gone", server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Seconds(1);
        // The second mirror gets the month only after the start, so the tap has to go through the
        // failing mirror again to reach it.
        server.Pages["/march"] = _ => new(Body: TestMonths.CreateMarchPack());
        player.Run.Tap("Sheet/Daily");
        player.ComeToBoard();
    }
}
