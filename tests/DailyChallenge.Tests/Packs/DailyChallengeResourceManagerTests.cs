using System.Text;
using System.Text.RegularExpressions;
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Game;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Services that fail or return invalid data, and unusual actions of players.</summary>
public sealed class DailyChallengeResourceManagerTests
{
    private static readonly DateTime _today = new(2026, 3, 19);

    [Fact]
    public void Without_a_service_the_calendar_says_why_there_is_no_cup_and_no_level()
    {
        using var player = new DailyPlayer(online: false, played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Until(() => run.Shown<ToastController>());
        run.Seconds(1);
        run.ComparePicture("no-cup");
        Assert.False(run.Find<Node>("CupPlace/Around").Active);
        run.SetOnline(false);
        run.Tap("Controls/Play");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal("No connection", run.Find<Label>("Card/Title").Text);
        Assert.True(run.Find<Box>("Card/Icon").Active);
        run.Tap("Card/Button1");
        run.Seconds(1);
        Assert.True(run.World.First<DailyChallengeCalendarWindow>()!.IsSubscribed);
        run.Back();
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
        for (var again = 0; again < 2; again++)
        {
            run.Tap("Tabs/Daily");
            run.Until(() => run.CanTap("Toast/Close"));
            run.Seconds(0.5);
            run.Tap("Toast/Close");
            Assert.Equal(1, PlaybackController.GetPlayingSounds("dc_Click"));
            run.Seconds(1);
            run.Back();
            run.Seconds(1);
        }
    }

    [Fact]
    public void An_invalid_pack_is_not_saved_and_the_next_mirror_is_used()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ =>
            ListMirrors("no address", server.Url + "/login", server.Url + "/real");
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[null, {}, {"date": "13_2026", "dc_path": "x", "updated_at": "1"}, {"date": "3_2026", "dc_path": "march", "updated_at": "../../1"}]""";
        server.Pages["/login/march"] = _ => "<html>Who are you?</html>";
        server.Pages["/real/march"] = _ => new(Body: CreateMarchPack());
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Fact]
    public void A_newer_month_replaces_the_old_one_before_the_next_round_of_downloads()
    {
        using var server = new NastyServer();
        var (title, stamp) = ("Old", "10:00");
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            $$"""[{"date": "3_2026", "dc_path": "march", "updated_at": "{{stamp}}"}]""";
        server.Pages["/march"] = _ => new(Body: CreateMarchPack(title));
        using var player = new DailyPlayer(service: new(server.Url));
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        title = "New";
        stamp = "../11:00";
        NextDay(20);
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        Assert.Equal(2, server.Count("/march"));
        NextDay(21);
        Assert.Contains("New", Levels(), StringComparison.Ordinal);
        NextDay(22);
        Assert.Equal(2, server.Count("/march"));

        DailyChallengeController.ClearCacheManagerData(new SettingsStore());
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        Assert.Equal(3, server.Count("/march"));

        static string Levels() => DailyPlayer.Controller.GetResourceString(_today, "dc03_2026");

        void NextDay(int day)
        {
            player.Run.World.Clock.Local = new(2026, 3, day, 12, 0, 0);
            player.Run.Seconds(1);
        }
    }

    /// <summary>
    /// The game must not start from the usual position instead, because a win would count as the day.
    /// </summary>
    [Fact]
    public void A_month_that_was_damaged_on_the_disk_is_downloaded_again()
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var month = Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026");
        run.Restart(() =>
        {
            var pack = File.ReadAllBytes(month);
            pack[pack.Length / 2] ^= 1;
            File.WriteAllBytes(month, pack);
        });
        player.StopService();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        Assert.Equal("Menu", run.Scene);
        run.Seconds(1);
        run.Tap("Card/Button1");
        run.Seconds(1);
        player.StartService();
        run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Months_saved_by_an_older_version_can_be_played_without_a_network(bool lieSomeHereAlready)
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var (old, present) = (
            Path.Combine(ApplicationUtils.PersistentDirectory, "Kivolane", "com.kivolane.dailychallenge"),
            DailyChallengeCacheManager.SavePath
        );
        DailyPlayer.Days.Data.IsCompletedFileMigrationFor270 = false;
        DailyPlayer.Days.SaveData();
        run.Restart(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(old)!);
            Directory.Move(present, old);
            if (lieSomeHereAlready)
                File.WriteAllText(Path.Combine(Directory.CreateDirectory(present).FullName, "3_2026"), "half a month");
        });
        player.StopService();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        Assert.False(Directory.Exists(old));
        run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Fact]
    public void A_saved_list_of_months_without_cups_is_requested_again()
    {
        using var player = new DailyPlayer();
        var store = player.Run.World.TextStore;
        const string List = "DailyChallengeResourceManager.Data";
        store.Set(List, Regex.Replace(store.Get(List)!, "\"award_id\":\\d+", "\"award_id\":0"));
        store.Delete("DailyChallengeResourceManager.FromKpkToAssetBundlesCupsMigration");
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        Assert.Contains("\"award_id\":202603", player.Run.World.TextStore.Get(List)!, StringComparison.Ordinal);
    }

    [Fact]
    public void A_day_of_a_missing_month_starts_after_the_download()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        File.Delete(Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026"));
        run.Tap("Controls/Play");
        Assert.Equal("Menu", run.Scene);
        Assert.Empty(player.ComeToBoard().Moves);
    }

    [Fact]
    public void A_missing_cup_is_loaded_when_the_network_is_available()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.SetOnline(false);
        run.Tap("Controls/Previous");
        run.Seconds(2);
        var cup = run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.CupImage.Image;
        Assert.False(cup.On);
        run.SetOnline(true);
        run.Until(() => cup.On);
    }

    [Fact]
    public void A_day_that_is_missing_in_its_month_cannot_be_played()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: CreateMarchPack());
        using var player = new DailyPlayer(now: "2026-03-18 12:00", service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal("Menu", run.Scene);
        run.Tap("Card/Button1");
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(new(2026, 3, 18)));
    }

    [Fact]
    public void A_cup_that_was_not_shown_before_the_game_ended_is_shown_later()
    {
        using var player = new DailyPlayer(now: "2026-02-28 12:00");
        var run = player.Run;
        for (var day = 1; day < 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        run.Seconds(0.5);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        Assert.Equal(1, DailyPlayer.Days.GetCompletedCupsCount());
    }

    [Fact]
    public void A_full_month_gets_its_own_cup_if_the_day_changes_during_its_animation()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var (run, january) = (player.Run, new DateTime(2026, 1, 1));
        for (var day = 0; day < 31; day++)
            DailyPlayer.Days.UpdateProgressForDay(january.AddDays(day), 1);
        run.Tap("Tabs/Daily");
        run.Until(static () => PlaybackController.GetPlayingSounds("dc_CalendarMonthAnimation") > 0);
        run.World.Clock.Local = _today.AddDays(1);
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        Assert.Equal(
            (true, false),
            (
                DailyPlayer.Days.GetProgressForMonth(january).IsAwardReceived,
                DailyPlayer.Days.GetProgressForMonth(_today).IsAwardReceived
            )
        );
    }

    [Fact]
    public void A_slow_download_shows_a_loading_bar_until_the_player_turns_the_page()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ => new(Body: CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Seconds(8);
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(1.5);
        run.ComparePicture("month-comes");
        run.Tap("Controls/Previous");
        run.Seconds(8);
        Assert.False(run.Shown<KivoPopupView>() || run.Shown<LoadingBar>());
    }

    /// <summary>In both cases the calendar returns to the current month.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Midnight_or_another_theme_also_ends_the_loading_bar(bool isMidnight)
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}, {"date": "2_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: CreateMarchPack());
        server.Pages["/slow"] = _ => new(Body: CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(0.5);
        Assert.True(run.Shown<LoadingBar>());
        if (isMidnight)
            run.World.Clock.Local = _today.AddDays(1);
        else
            run.ChangeSystemSettings(dark: true);
        run.Seconds(1);
        Assert.False(run.Shown<LoadingBar>());
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(static cell => cell.On && cell.Data?.Date == _today));
        run.Tap("Controls/Play");
        player.ComeToBoard();
    }

    [Fact]
    public void A_new_day_closes_the_loading_screen_of_the_old_one()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ => new(Body: CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(now: "2026-03-31 23:59", service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<LoadingScreen>());
        run.World.Clock.Local = new(2026, 4, 1, 0, 0, 1);
        run.Until(() => !run.Shown<LoadingScreen>());
        run.Until(() => run.CanTap("Sheet/Daily"));
        Assert.Contains(run.World.All<Label>(), static label => label is { On: true, Text: "1 April" });
    }

    [Fact]
    public void The_time_limit_grows_with_each_download_that_received_no_data()
    {
        using var server = new NastyServer();
        List<double> asked = [];
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url, server.Url, server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ =>
        {
            asked.Add(World.Current.Clock.Now);
            // The response has no content, because a byte that is read late on a slow machine would restart the time
            // limit.
            var march = CreateMarchPack();
            return new(Body: march, Missing: march.Length, Hangs: true);
        };
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Until(() => asked.Count == 4);
        Assert.Equal([3, 6, 10], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void A_requested_month_is_downloaded_again_soon_after_it_has_failed()
    {
        using var server = new NastyServer();
        var isThere = false;
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            $"[{Month("3_2026", "march")}, {Month("2_2026", "slow")}, {Month("1_2026", "slow")}, {Month("12_2025", "february")}]";
        server.Pages["/march"] = _ => isThere ? new NastyServer.Answer(Body: CreateMarchPack()) : 404;
        server.Pages["/slow"] = _ => new(Body: CreateMarchPack(), Missing: 1, Hangs: true);
        server.Pages["/february"] = _ => new(Body: CreateMarchPack());
        using var player = new DailyPlayer(service: new(server.Url));
        isThere = true;
        player.Run.Tap("Sheet/Daily");
        Assert.Equal(1, server.Count("/march"));
        player.ComeToBoard();

        static string Month(string key, string path) =>
            $$"""{"date": "{{key}}", "dc_path": "{{path}}", "updated_at": "1"}""";
    }

    [Fact]
    public void A_failing_mirror_is_not_reported_if_another_one_has_the_month()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url + "/gone", server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Seconds(1);
        server.Pages["/march"] = _ => new(Body: CreateMarchPack());
        player.Run.Tap("Sheet/Daily");
        player.ComeToBoard();
    }

    [Fact]
    public void A_month_that_the_service_does_not_have_opens_a_message_about_the_date()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => "[]";
        server.Pages["/daily/api/v1/current-date"] = _ => """{"month": 3, "year": 2025}""";
        using var player = new DailyPlayer(service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(0.5);
        Assert.False(run.Shown<LoadingScreen>());
        run.ComparePicture("wrong-date");
    }

    [Fact]
    public void Two_full_months_show_their_cups_one_after_the_other()
    {
        using var player = new DailyPlayer(
            played: new()
            {
                IsTutorialShown = true,
                FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2025, 12, 1)),
                Months = new() { ["1_2026"] = Full("1_2026", 31), ["2_2026"] = Full("2_2026", 28) },
            }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        foreach (var cups in (int[])[1, 2])
        {
            run.Until(() => run.Shown<DailyChallengeCupWindow>());
            run.Seconds(2);
            Assert.Equal(cups, DailyPlayer.Days.GetCompletedCupsCount());
            run.Tap("Safe/Collect");
            run.Seconds(0.5);
            run.Back(); // during the second celebration, which continues
            if (cups == 2)
                break;
            Assert.True(run.Shown<DailyChallengeCalendarWindow>());
        }
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());

        static DailyChallengeMonthData Full(string key, int days)
        {
            var month = new DailyChallengeMonthData(key, days) { IsCompletedMonth = true };
            for (var day = 1; day <= days; day++)
                month[day] = 1;
            return month;
        }
    }

    [Fact]
    public void Rotating_a_tablet_while_the_calendar_scrolls_leaves_one_whole_month_visible()
    {
        using var player = new DailyPlayer(DeviceProfile.Named("tablet"), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        run.Frames(3);
        run.Rotate();
        run.Seconds(1);
        var pages = run.Find<PageStrip>("Calendar/Pages");
        Assert.Equal((2, -2 * pages.Box.Size.X), (pages.Current, pages.Content!.Offset.X));
    }

    [Fact]
    public void Removing_the_data_removes_all_won_days_and_cups()
    {
        var march = new DailyChallengeMonthData("3_2026", 31) { [_today.Day] = 1 };
        using var player = new DailyPlayer(
            DeviceProfile.Named("tablet"),
            played: new() { Months = new() { ["3_2026"] = march } }
        );
        var run = player.Run;
        Assert.Equal("Done", run.Find<Label>("Daily/Button/Text").Text);
        for (var day = 1; day <= 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        Assert.Equal(
            1,
            ProjectContext
                .Service<AwardsManager>()
                .DataManager.Data.ChallengeModels.Count(cup => cup.State == AwardState.Accepted)
        );
        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        run.Seconds(0.5);
        run.Tap("Records/Safe/Page/List/Pages/Delete");
        run.Tap("Records/Safe/Page/List/Pages/Sure");
        run.Seconds(1);
        AssertNothingWon();
        var pack = Path.Combine(DailyChallengeCacheManager.SavePath, "3_2026");
        File.SetLastWriteTimeUtc(pack, DateTime.UnixEpoch);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(5);
        AssertNothingWon();
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(pack)); // the month was not downloaded again
        Assert.Equal(7, run.Lines("notices").Single().Split("\"dcnot").Length - 1); // one reminder for each day, and none from before

        void AssertNothingWon()
        {
            Assert.Equal(0, DailyPlayer.Days.GetCompletedDaysForMonth(new(2026, 2, 1)));
            Assert.Equal("Play", run.Find<Label>("Daily/Button/Text").Text); // on a tablet the menu stays visible
            Assert.DoesNotContain(ProjectContext.Service<AwardsManager>().DataManager.Data.ChallengeModels, cup =>
                cup.State == AwardState.Accepted
            );
        }
    }

    private static string ListMirrors(params string?[] mirrors) =>
        $$$"""{"content": {"cdn": [null, "", {{{string.Join(',', mirrors.Select(mirror => $"\"{mirror}\""))}}}]}}""";

    /// <summary>Creates a pack for March that contains only the 19th.</summary>
    private static byte[] CreateMarchPack(string title = "A title") =>
        KpkPackageWriter.Pack(
            compress: true,
            [
                (
                    "dc03_2026",
                    Encoding.UTF8.GetBytes(
                        $$"""[null, {"key": "19.03.2026", "value": "{{title}}", "fen": "{{DailyPlayer.MateInOne}}"}]"""
                    )
                ),
            ]
        );
}
