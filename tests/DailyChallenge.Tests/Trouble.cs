/*
 * Plays the daily challenge from the player's side, by taps, waits and clock changes, while the
 * service, the disk, the network or the player misbehaves. Many tests fill the Pages of a
 * NastyServer and hand its address to a DailyPlayer. The game then reads the mirrors from coord,
 * the months with their paths and stamps from dc-content, and at last the month itself from a
 * mirror. Mirrors and March build the first and the last of these answers. March holds one day
 * only, 19 March 2026, so a test that has to reach a board from it must play that day.
 */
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

/// <summary>Services that are away or talk nonsense, and players who do what nobody expects.</summary>
public sealed class Trouble
{
    /// <summary>
    /// This is the day a DailyPlayer starts on when no other time is given, and the one day that
    /// March() contains. The three have to agree, because wins are looked up under this date.
    /// </summary>
    private static readonly DateTime _today = new(2026, 3, 19);

    [Fact]
    public void A_calendar_without_a_service_says_why_it_has_no_cup_and_no_game_and_leads_back_to_the_menu()
    {
        // With the tutorial marked as shown, the tab leads to the calendar itself, whose controls
        // are tapped further down.
        using var player = new DailyPlayer(online: false, played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Until(() => run.Shown<ToastController>());
        run.Seconds(1);
        run.Picture("no-cup");
        Assert.False(run.Find<Node>("CupPlace/Around").Active);
        run.Connect(false);
        run.Tap("Controls/Play");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal("No connection", run.Find<Label>("Card/Title").Text);
        Assert.True(run.Find<Box>("Card/Icon").Active);
        run.Tap("Card/Button1");
        run.Seconds(1);
        // Closing the popup must leave the calendar subscribed, since it is still the open window.
        Assert.True(run.World.First<DailyChallengeCalendarWindow>()!.IsSubscribed);
        run.Back();
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
        // Two rounds, because a toast that was closed on one visit has to come again on the next.
        for (var again = 0; again < 2; again++)
        {
            run.Tap("Tabs/Daily");
            run.Until(() => run.CanTap("Toast/Close"));
            run.Seconds(0.5);
            run.Tap("Toast/Close");
            // One tap has to give one click. A handler kept from an earlier visit would show here
            // as a second sound.
            Assert.Equal(1, PlaybackController.GetPlayingSounds("dc_Click"));
            run.Seconds(1);
            run.Back();
            run.Seconds(1);
        }
    }

    [Fact]
    public void What_is_no_pack_is_never_kept_and_the_next_mirror_is_asked()
    {
        using var server = new NastyServer();
        // The first mirror is no address and the second answers every month with a login page, so
        // the win below is possible only if both are passed over and the third is asked.
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors("no address", server.Url + "/login", server.Url + "/real");
        // Three useless entries, one of them for a thirteenth month, stand before the good one,
        // whose stamp looks like a path out of its directory. Neither may keep March from being
        // stored and played.
        server.Pages["/daily/api/v1/dc-content"] = _ => """[null, {}, {"date": "13_2026", "dc_path": "x", "updated_at": "1"}, {"date": "3_2026", "dc_path": "march", "updated_at": "../../1"}]""";
        server.Pages["/login/march"] = _ => "<html>Who are you?</html>";
        server.Pages["/real/march"] = _ => new(Body: March());
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Fact]
    public void A_newer_month_takes_the_place_of_the_old_one_only_between_two_rounds_of_downloads()
    {
        using var server = new NastyServer();
        // The page functions capture these two variables and read them at each request, so
        // assigning them later changes what the server offers from then on.
        var (title, stamp) = ("Old", "10:00");
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => $$"""[{"date": "3_2026", "dc_path": "march", "updated_at": "{{stamp}}"}]""";
        server.Pages["/march"] = _ => new(Body: March(title));
        using var player = new DailyPlayer(service: new(server.Url));
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        (title, stamp) = ("New", "../11:00");
        // The new day makes the game read the list again. The changed stamp brings a second
        // download, yet the levels still come from the old pack, so that a month is not exchanged
        // while it may be in use.
        NextDay(20);
        Assert.Contains("Old", Levels(), StringComparison.Ordinal);
        Assert.Equal(2, server.Count("/march"));
        // The next round puts the pack fetched the day before in use.
        NextDay(21);
        Assert.Contains("New", Levels(), StringComparison.Ordinal);
        // The stamp is the same as that of the stored pack now, so this day adds no download and
        // the count stays at 2.
        NextDay(22);
        Assert.Equal(2, server.Count("/march"));

        // With the cache data cleared, the game knows of no stored month after the restart and has
        // to fetch it a third time.
        DailyChallengeController.ClearCacheManagerData(new SettingsStore());
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        Assert.Equal(3, server.Count("/march"));

        // Reads the entry under the name that March() gives it, so the title in the text tells
        // which of the packs is in use.
        static string Levels() => DailyPlayer.Controller.GetResourceString(_today, "dc03_2026");

        void NextDay(int day)
        {
            // Only the clock moves, as if the game had been left open; the second that follows
            // lets it notice the day and finish the download.
            player.Run.World.Clock.Local = new(2026, 3, day, 12, 0, 0);
            player.Run.Seconds(1);
        }
    }

    /// <summary>A game from the starting position, won, would count as the day.</summary>
    [Fact]
    public void A_month_that_rots_on_the_disk_becomes_no_other_game_and_comes_again()
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var month = Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026");
        // The damage is done within the restart, so that the new run meets it on the disk and has
        // no sound copy in memory.
        run.Restart(() =>
        {
            var pack = File.ReadAllBytes(month);
            // One flipped bit leaves the length as it was, so only a look at the content can tell
            // that the pack is spoilt.
            pack[pack.Length / 2] ^= 1;
            File.WriteAllBytes(month, pack);
        });
        // Without the service the month cannot be replaced, and the tap on the day has to end in a
        // popup with the scene still at the menu.
        player.StopService();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        Assert.Equal("Menu", run.Scene);
        run.Seconds(1);
        run.Tap("Card/Button1");
        run.Seconds(1);
        // The same tap now has to fetch the month again, and the win has to count for the day.
        player.StartService();
        run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(_today));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Months_that_an_older_release_has_left_can_be_played_without_a_network(bool lieSomeHereAlready)
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var (old, present) = (Path.Combine(ApplicationUtils.PersistentDirectory, "Kivolane", "com.kivolane.dailychallenge"), DailyChallengeCacheManager.SavePath);
        // The flag is cleared and saved, because the next run reads it from the store and moves
        // the old files only if it is not set.
        DailyPlayer.Days.Data.IsCompletedFileMigrationFor270 = false;
        DailyPlayer.Days.SaveData();
        run.Restart(() =>
        {
            // Directory.Move needs the parent of its target to exist and the target itself to be
            // absent, so only the parent is created.
            Directory.CreateDirectory(Path.GetDirectoryName(old)!);
            Directory.Move(present, old);
            // In this case a broken file of the same name already lies in the new place. As the
            // service is stopped, the day can be won only if the old release's file replaces it.
            if (lieSomeHereAlready) File.WriteAllText(Path.Combine(Directory.CreateDirectory(present).FullName, "3_2026"), "half a month");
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
    public void A_list_of_months_from_before_there_were_cups_comes_anew()
    {
        using var player = new DailyPlayer();
        var store = player.Run.World.Store;
        const string List = "DailyChallengeResourceManager.Data";
        // Every award id in the stored list becomes 0, as in a list that knows no cups.
        store.Set(List, Regex.Replace(store.Get(List)!, "\"award_id\":\\d+", "\"award_id\":0"));
        // Without this mark the next run takes the migration as still to be done.
        store.Delete("DailyChallengeResourceManager.FromKpkToAssetBundlesCupsMigration");
        player.Run.Restart();
        player.Run.Until(() => player.Run.Scene == "Menu");
        player.Run.Seconds(1);
        // All ids were zeroed above, so this one can only come from a list that was fetched again.
        Assert.Contains("\"award_id\":202603", player.Run.World.Store.Get(List)!, StringComparison.Ordinal);
    }

    [Fact]
    public void A_day_whose_month_is_missing_begins_as_soon_as_that_has_come()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        // The file goes after the calendar has opened, so its absence is first met when the day is
        // started.
        File.Delete(Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026"));
        run.Tap("Controls/Play");
        // Right after the tap the scene must still be the menu, as there is nothing to play until
        // the download ends. No second tap follows; ComeToBoard only waits.
        Assert.Equal("Menu", run.Scene);
        Assert.Empty(player.ComeToBoard().Moves);
    }

    [Fact]
    public void A_cup_that_was_missing_comes_when_the_network_does()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        // The connection is cut before the page is turned, so the cup of the previous month cannot
        // be loaded on arrival.
        run.Connect(false);
        run.Tap("Controls/Previous");
        run.Seconds(2);
        // The image is kept in a variable, so the check at the end is about the same page, filled
        // without turning to it again.
        var cup = run.World.First<DailyChallengeCalendarWindow>()!.GetCurrentMonth()!.CupImage.Image;
        Assert.False(cup.On);
        run.Connect(true);
        run.Until(() => cup.On);
    }

    [Fact]
    public void A_day_that_its_month_lacks_is_no_other_game()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: March());
        // The pack arrives whole, but it has only the 19th and the clock says the 18th. The game
        // must answer with a popup and not start from some other position.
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
    public void A_cup_that_was_on_its_way_when_the_game_ended_comes_with_the_next_look_at_the_calendar()
    {
        using var player = new DailyPlayer(now: "2026-02-28 12:00");
        var run = player.Run;
        // Days 1 to 27 are filled in directly. February 2026 has 28 days, so the win that follows
        // completes the month.
        for (var day = 1; day < 28; day++) DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        // Half a second is enough for the celebration to begin but not for the cup to be handed
        // over; the restart falls between the two.
        run.Seconds(0.5);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        // Exactly one cup: it is neither lost with the ended run nor counted twice.
        Assert.Equal(1, DailyPlayer.Days.GetCompletedCupsCount());
    }

    [Fact]
    public void A_month_that_celebrates_while_midnight_turns_the_page_gets_its_own_cup()
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var (run, january) = (player.Run, new DateTime(2026, 1, 1));
        // Adding 0 to 30 days to 1 January fills all 31 days, so the calendar has a cup to hand
        // over when it opens in March.
        for (var day = 0; day < 31; day++) DailyPlayer.Days.UpdateProgressForDay(january.AddDays(day), 1);
        run.Tap("Tabs/Daily");
        // The sound shows that the celebration is running, so the change of day really falls into
        // it.
        run.Until(static () => PlaybackController.GetPlayingSounds("dc_CalendarMonthAnimation") > 0);
        run.World.Clock.Local = _today.AddDays(1);
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        // The calendar's present month is March by then. The award has to go to the month that was
        // celebrated, January, and March must stay without one.
        Assert.Equal((true, false), (DailyPlayer.Days.GetProgressForMonth(january).IsAwardReceived, DailyPlayer.Days.GetProgressForMonth(_today).IsAwardReceived));
    }

    [Fact]
    public void A_month_that_takes_long_shows_that_it_comes_and_another_page_ends_the_wait()
    {
        using var server = new NastyServer();
        // The same server is named twice, so that a second try follows when the first stands
        // still.
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        // The answer holds back its last byte and keeps the connection open, so the month neither
        // arrives nor fails at once.
        server.Pages["/slow"] = _ => new(Body: March(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Seconds(8);
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(1.5);
        run.Picture("month-comes");
        run.Tap("Controls/Previous");
        // The time is for a failure that comes late: nobody waits for the month any more, so
        // neither popup nor loading bar may appear.
        run.Seconds(8);
        Assert.False(run.Shown<KivoPopupView>() || run.Shown<LoadingBar>());
    }

    /// <summary>Both bring the calendar back to the present month.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void So_does_midnight_or_another_theme(bool isMidnight)
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url, server.Url);
        // March can be had at once and February hangs, so the wait begins on the previous page
        // while the present month stays playable.
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}, {"date": "2_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: March());
        server.Pages["/slow"] = _ => new(Body: March(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(0.5);
        // Makes sure that the wait has begun; otherwise its end could not be tested below.
        Assert.True(run.Shown<LoadingBar>());
        if (isMidnight) run.World.Clock.Local = _today.AddDays(1);
        else run.Choose(dark: true);
        run.Seconds(1);
        Assert.False(run.Shown<LoadingBar>());
        // After midnight the calendar's own day is the 20th, which March() lacks, so the 19th is
        // chosen by hand. Single also fails if its cell is not on the screen, that is, if the
        // calendar has not come back to March.
        run.Tap(run.World.All<DailyChallengeCalendarDay>().Single(static cell => cell.On && cell.Data?.Date == _today));
        run.Tap("Controls/Play");
        player.ComeToBoard();
    }

    [Fact]
    public void The_next_day_begins_behind_the_loading_screen()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ => new(Body: March(), Missing: 1, Hangs: true);
        // One minute before the end of the month, with a pack that hangs, so the loading screen
        // stays long enough for the date to change behind it.
        using var player = new DailyPlayer(now: "2026-03-31 23:59", service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<LoadingScreen>());
        run.World.Clock.Local = new(2026, 4, 1, 0, 0, 1);
        run.Until(() => !run.Shown<LoadingScreen>());
        run.Until(() => run.CanTap("Sheet/Daily"));
        // The menu has to show the new date, although the loading began on 31 March.
        Assert.Contains(run.World.All<Label>(), static label => label is { On: true, Text: "1 April" });
    }

    [Fact]
    public void A_month_gets_more_time_after_each_try_that_stood_still()
    {
        using var server = new NastyServer();
        List<double> asked = [];
        // Four entries for one server make four tries that all reach the same page, which notes
        // when each of them came.
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url, server.Url, server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ =>
        {
            // The game's clock is read and not the machine's, so the gaps are those that the game
            // itself has waited.
            asked.Add(World.Current.Clock.Now);
            // Not one byte: read late on a busy machine, it would begin the wait anew.
            var march = March();
            return new(Body: march, Missing: march.Length, Hangs: true);
        };
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Until(() => asked.Count == 4);
        // Zip pairs each request with the one before it. Requests at 0, 3, 9 and 19 seconds give
        // the gaps 3, 6 and 10; rounding removes the fraction that a frame adds.
        Assert.Equal([3, 6, 10], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void Who_asks_for_a_month_that_has_failed_just_now_gets_it_as_soon_as_it_is_there()
    {
        using var server = new NastyServer();
        var isThere = false;
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url);
        // March is refused at first, and the two slow months behind it keep the downloads busy
        // while the player asks for it again.
        server.Pages["/daily/api/v1/dc-content"] = _ => $"[{Month("3_2026", "march")}, {Month("2_2026", "slow")}, {Month("1_2026", "slow")}, {Month("12_2025", "february")}]";
        server.Pages["/march"] = _ => isThere ? new NastyServer.Answer(Body: March()) : 404;
        server.Pages["/slow"] = _ => new(Body: March(), Missing: 1, Hangs: true);
        server.Pages["/february"] = _ => new(Body: March());
        using var player = new DailyPlayer(service: new(server.Url));
        isThere = true;
        player.Run.Tap("Sheet/Daily");
        // This is still the request that was refused before isThere changed. The board below can
        // only come from another one, made because the player asked.
        Assert.Equal(1, server.Count("/march"));
        player.ComeToBoard();

        static string Month(string key, string path) => $$"""{"date": "{{key}}", "dc_path": "{{path}}", "updated_at": "1"}""";
    }

    [Fact]
    public void Who_waits_for_a_month_hears_nothing_of_a_mirror_that_fails_while_another_one_has_it()
    {
        using var server = new NastyServer();
        // Neither mirror has the month at first, as no page for it exists yet under either
        // address.
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url + "/gone", server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        using var player = new DailyPlayer(service: new(server.Url));
        player.Run.Seconds(1);
        // Now the second mirror has it while the first still fails. That first failure must not
        // reach the waiting player as a popup, since the try is not over.
        server.Pages["/march"] = _ => new(Body: March());
        player.Run.Tap("Sheet/Daily");
        player.ComeToBoard();
    }

    [Fact]
    public void A_month_that_the_service_does_not_have_may_come_from_a_wrong_date()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => Mirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ => "[]";
        // The service's date is a year behind the player's clock. As the list has no month for the
        // player's date, the popup may put it down to the date.
        server.Pages["/daily/api/v1/current-date"] = _ => """{"month": 3, "year": 2025}""";
        using var player = new DailyPlayer(service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(0.5);
        // The popup must not leave the loading screen standing behind it.
        Assert.False(run.Shown<LoadingScreen>());
        run.Picture("wrong-date");
    }

    [Fact]
    public void Two_full_months_hand_over_their_cups_one_after_the_other()
    {
        using var player = new DailyPlayer(played: new()
        {
            IsTutorialShown = true, FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2025, 12, 1)), Months = new() { ["1_2026"] = Full("1_2026", 31), ["2_2026"] = Full("2_2026", 28) },
        });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        // The number is the count of cups expected after each window: 1 after the first, 2 after
        // the second.
        foreach (var cups in (int[])[1, 2])
        {
            run.Until(() => run.Shown<DailyChallengeCupWindow>());
            run.Seconds(2);
            Assert.Equal(cups, DailyPlayer.Days.GetCompletedCupsCount());
            run.Tap("Safe/Collect");
            run.Seconds(0.5);
            run.Back();     // in the middle of the second celebration, which goes on
            // No further cup is due after the second, so this time Back leads on to the main menu,
            // which is checked after the loop. After the first it must leave the calendar open.
            if (cups == 2) break;
            Assert.True(run.Shown<DailyChallengeCalendarWindow>());
        }
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());

        // Each day is won and the month marked as completed, but no award is set as received, so
        // its cup is still owed.
        static DailyChallengeMonthData Full(string key, int days)
        {
            var month = new DailyChallengeMonthData(key, days) { IsCompletedMonth = true };
            for (var day = 1; day <= days; day++) month[day] = 1;
            return month;
        }
    }

    [Fact]
    public void A_tablet_that_is_turned_while_the_months_move_stands_on_a_whole_one()
    {
        using var player = new DailyPlayer(DeviceProfile.Named("tablet"), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        // Three frames leave the strip between two pages when the tablet is turned.
        run.Frames(3);
        run.Rotate();
        run.Seconds(1);
        var pages = run.Find<PageStrip>("Calendar/Pages");
        // The offset has to be a whole number of page widths, measured after the turn: with a page
        // 800 wide, page 2 stands at -1600. An offset kept from the old width would show parts of
        // two pages.
        Assert.Equal((2, -2 * pages.Box.Size.X), (pages.Current, pages.Content!.Offset.X));
    }

    [Fact]
    public void A_player_who_has_himself_forgotten_has_won_nothing()
    {
        // Today is already won, so the menu starts with Done and the change to Play can be seen
        // after the deletion.
        var march = new DailyChallengeMonthData("3_2026", 31) { [_today.Day] = 1 };
        using var player = new DailyPlayer(DeviceProfile.Named("tablet"), played: new() { Months = new() { ["3_2026"] = march } });
        var run = player.Run;
        Assert.Equal("Done", run.Find<Label>("Daily/Button/Text").Text);
        // All 28 days of February complete the month, which gives the deletion an accepted award
        // to remove as well.
        for (var day = 1; day <= 28; day++) DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        Assert.Equal(1, ProjectContext.Service<AwardsManager>().DataManager.Data.ChallengeModels.Count(cup => cup.State == AwardState.Accepted));
        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        run.Seconds(0.5);
        run.Tap("Records/Safe/Page/List/Pages/Delete");
        run.Tap("Records/Safe/Page/List/Pages/Sure");
        run.Seconds(1);
        AssertNothingWon();
        var pack = Path.Combine(DailyChallengeCacheManager.SavePath, "3_2026");
        // The old time serves as a mark, because a pack that was downloaded again would carry a
        // new one.
        File.SetLastWriteTimeUtc(pack, DateTime.UnixEpoch);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(5);
        AssertNothingWon();
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(pack));       // the month is still there, and needn't come again
        // Splitting at a text that occurs n times gives n + 1 pieces, so 8 pieces stand for 7
        // reminders.
        Assert.Equal(7, run.Lines("notices").Single().Split("\"dcnot").Length - 1);     // one reminder a day, and not one more from before

        // Called before and after the restart, since progress that is gone from memory could still
        // come back from the store.
        void AssertNothingWon()
        {
            Assert.Equal(0, DailyPlayer.Days.GetCompletedDaysForMonth(new(2026, 2, 1)));
            Assert.Equal("Play", run.Find<Label>("Daily/Button/Text").Text);        // on a tablet the menu stays in sight
            Assert.DoesNotContain(ProjectContext.Service<AwardsManager>().DataManager.Data.ChallengeModels, cup => cup.State == AwardState.Accepted);
        }
    }

    /// <summary>
    /// Puts null and an empty text before the given mirrors, so each list built here also tests
    /// that these are passed over. Three dollar signs let the braces of the JSON stand as they are:
    /// Mirrors("a") gives {"content": {"cdn": [null, "", "a"]}}.
    /// </summary>
    private static string Mirrors(params string?[] mirrors) => $$$"""{"content": {"cdn": [null, "", {{{string.Join(',', mirrors.Select(mirror => $"\"{mirror}\""))}}}]}}""";

    /// <summary>With one day.</summary>
    private static byte[] March(string title = "A title") => KpkPackageWriter.Pack(compress: true,
        [("dc03_2026", Encoding.UTF8.GetBytes($$"""[null, {"key": "19.03.2026", "value": "{{title}}", "fen": "{{DailyPlayer.MateInOne}}"}]"""))]);
}
