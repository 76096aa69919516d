/*
 * Starts all services on the desktop's plug-ins and checks them from outside, through the journal
 * of AppRun, the public interfaces and the files in the data folder. Many tests change a file or
 * the clock and then restart the app or let time pass. An action given to Restart runs between the
 * two runs, when a file can be replaced without the old run writing over it. Files.Finish
 * completes pending writes before a test touches the files itself.
 */
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>Checks the whole start on a desktop, from the consent question to the last service.</summary>
public class LocalPluginsTests
{
    [Fact]
    public void Services_start_in_order_after_the_player_has_answered_the_consent_question()
    {
        using var app = new AppRun();
        app.Run.Seconds(10);
        app.Run.Back(); // the question cannot be closed without an answer
        // The session starts without an answer, but the other services are held back, even after
        // ten seconds.
        Assert.Equal("consent shown, no focus, session started", app.Told());

        app.Started();
        Assert.Equal("focus, app started, consent True, configuration, ads started, groups", app.Told());

        app.Run.Restart();
        app.Run.Seconds(1);
        // The saved answer is used at once, so the app neither loses the focus nor waits for a
        // tap. "consent shown" is still reported.
        Assert.Equal(
            "consent shown, app started, consent True, configuration, session started, ads started, groups",
            app.Told()
        );
        Assert.Equal(2, AppRun.Get<IKivoAppController>().SessionNumber);
    }

    [Fact]
    public void Only_a_run_that_did_not_end_in_order_counts_as_a_crash()
    {
        using var app = new AppRun();
        app.Started();
        app.Run.Restart();
        app.Run.Seconds(1);
        // A restart ends the run in order, and -1 stands for no crash.
        Assert.Equal(-1, AppRun.Get<IKivoUtils>().SecondsFromLastCrash());

        app.Run.World.Files.Finish();
        var memory = Path.Combine(app.Run.World.Files.Data, "device", "memory.json");
        // These bytes are from a run still in progress. Put back after its end, they hide that it
        // ended in order, so the next start takes it for a crash a few seconds ago.
        var whilePlaying = File.ReadAllBytes(memory);
        app.Run.Restart(() => File.WriteAllBytes(memory, whilePlaying));
        app.Run.Seconds(1);
        Assert.InRange(AppRun.Get<IKivoUtils>().SecondsFromLastCrash(), 0, 10);
    }

    [Fact]
    public void Without_consent_no_records_are_kept_and_the_answer_can_be_changed()
    {
        using var app = new AppRun();
        app.Started(keepRecords: false);
        KivoLaneAnalytics.Create("test").Send();
        app.Run.Frames(1);
        Assert.Empty(app.Run.Lines("analytics"));

        // The answer can be changed later, and it is saved however the player leaves the page.
        ChangeRecords(() => app.Tap("Records/Safe/Page/Save"));
        KivoLaneAnalytics.Create("test").Send();
        Assert.Single(app.Run.Lines("analytics"));
        // The switch goes from on to off here. The event written before must be gone too, since
        // withdrawing the consent also removes the records that exist.
        ChangeRecords(() => app.Tap("Records/Safe/Page/Header/Back"));
        Assert.Empty(app.Run.Lines("analytics"));

        // The file sets the answer back to yes, so that the last change turns it to no. There the
        // page is left by a restart, and the answer must be saved as well.
        app.Edit("consent", """{ "keep_records": true }""");
        app.Run.Seconds(1.2);
        Assert.True(AppRun.Get<IKivoAppController>().IsConsentAccepted());
        ChangeRecords(() => app.Run.Restart());
        app.Run.Seconds(1);
        Assert.False(AppRun.Get<IKivoAppController>().IsConsentAccepted());

        // The tap flips the switch and does not set a value, so the result depends on the answer
        // before it.
        void ChangeRecords(Action leave)
        {
            AppRun.Get<IKivoAppController>().ShowPrivacyPreferences();
            app.Tap("Records/Safe/Page/List/Choice/Keep");
            leave();
        }
    }

    /// <summary>Before the file is lost, a text editor changes the answer in it to a no.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{ \"keep_rec")]
    public void A_lost_consent_answer_counts_as_a_no(string? left)
    {
        using var app = new AppRun();
        app.Started();
        // The player first said yes and now says no. If the file is then lost, the earlier yes
        // must not come back.
        app.Edit("consent", """{ "keep_records": false }""");
        app.Run.Seconds(1.2);
        // A deleted file is no error, while an empty or cut-off one is reported as unreadable.
        if (left is not null)
            app.Run.ExpectError("cannot be read");
        app.Run.Restart(() =>
        {
            if (left is null)
                File.Delete(Path.Combine(app.Run.World.Files.Data, "device", "consent.json"));
            else
                app.Edit("consent", left);
        });
        // Empties the journal, so the entry checked below can only come from the new start.
        app.Told();
        app.Run.Seconds(1);
        Assert.Contains("consent False", app.Journal);
    }

    [Fact]
    public void The_start_waits_at_most_three_seconds_for_the_configuration()
    {
        // AppRun calls this action after it has registered the desktop's plug-ins, so Mute takes
        // the place of the one for the configuration.
        using var app = new AppRun(before: world =>
            world.Native.Register("com.kivolane.config.engine.ConfigPlugin", new Mute())
        );
        // Started is not used here because it would run on until the groups are known, past the
        // moment to be checked. 2.8 and 0.4 seconds lie on both sides of the limit of three.
        app.Tap("Consent/Safe/Page/Answers/Yes");
        app.Run.Seconds(2.8);
        Assert.DoesNotContain("configuration", app.Journal);
        app.Run.Seconds(0.4);
        Assert.Contains("configuration", app.Journal);
        Assert.Contains("groups", app.Journal);
        Assert.Equal(7, AppRun.Get<IConfigController>().GetConfigValue("anything", 7));
    }

    [Fact]
    public void Changed_settings_files_are_read_again_and_damaged_ones_are_ignored()
    {
        using var app = new AppRun();
        app.Started();
        var (config, groups) = (AppRun.Get<IConfigController>(), AppRun.Get<IKivoAbController>());
        Assert.Equal(60, config.GetConfigValue("zendesk_requests_interval_sec", 0));

        // Written as people write by hand: a comma after the last value and a comment are
        // accepted, as is the byte order mark in the next file.
        Edit("config", """{ "zendesk_requests_interval_sec": 5, "mine": true, /* why not */ }""");
        Edit("ab-tests", "\uFEFF" + """{ "ab_liveops_event": "b" }""");
        Assert.Equal(
            (5, true),
            (config.GetConfigValue("zendesk_requests_interval_sec", 0), config.GetConfigValue("mine", false))
        );
        Assert.Equal("b", groups.GetGroup("ab_liveops_event"));

        app.Run.ExpectError("cannot be read");
        // The text breaks off before the value, so the configuration read before stays in use and
        // "mine" is still true.
        Edit("config", """{ "mine": """);
        Assert.True(config.GetConfigValue("mine", false));

        void Edit(string file, string text)
        {
            app.Edit(file, text);
            app.Run.Seconds(1.2);
        }
    }

    /// <summary>Events for new players depend on the install date.</summary>
    [Theory]
    [InlineData("1971-06-01", "2026-03-19")]
    [InlineData("2023-12-30", "2026-03-19")]
    [InlineData("2026-03-12", "2026-03-12")] // this date could be right, so it is not corrected
    [InlineData("2026-04-19", "2026-03-19")]
    [InlineData("2038-01-18", "2026-03-19")]
    public void The_install_date_is_corrected_after_a_first_start_with_a_wrong_clock(string wrong, string installed)
    {
        using var app = new AppRun();
        app.Started();
        var now = app.Run.World.Clock.Utc;
        // Three restarts follow each other. With "2026-04-19", the first takes over that wrong
        // date, the second has the right clock and corrects it to 2026-03-19, and the third, two
        // months later, must leave it alone.
        Assert.Equal(Installed(Date(wrong)), Date(wrong));
        Assert.Equal(Installed(now), Date(installed));
        Assert.Equal(Installed(now.AddMonths(2)), Date(installed));

        DateTime Installed(DateTime at)
        {
            app.Run.World.Clock.Utc = at;
            app.Run.Restart();
            app.Run.Seconds(1);
            return AppRun.Get<IKivoAppController>().InstallDate.Date;
        }

        static DateTime Date(string text) => DateTime.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }

    [Fact]
    public void The_desktop_provides_the_device_data_that_the_game_needs()
    {
        using var app = new AppRun(options: new() { Language = "pt-BR", Dark = true });
        app.Started();
        var (utils, controller) = (AppRun.Get<IKivoUtils>(), AppRun.Get<IKivoAppController>());
        Assert.Equal("pt_BR", Assert.Single(utils.GetDevicePreferredLanguages()).ToString());
        Assert.True(utils.GetAvailableDiskMemoryBytes() > 0);
        Assert.Equal((-1, KivoRegion.Other), (utils.SecondsFromLastCrash(), controller.GetRegion()));
        Assert.Equal(app.Run.World.Clock.Utc, controller.InstallDate, TimeSpan.FromMinutes(1));

        // Starts as null, so that a missing answer fails the test just like a refusal.
        bool? granted = null;
        utils.RequestForNotificationsResult += answer => granted = answer;
        utils.RequestPermissionForNotifications();
        app.Run.Frames(1);
        Assert.True(granted);

        var (id, installation) = (controller.Euid, controller.InstallationId);
        app.Run.Restart();
        app.Run.Frames(3);
        Assert.Equal((id, installation), (controller.Euid, controller.InstallationId));

        // A write still pending could otherwise meet the folder while it is being deleted, or
        // create it again.
        app.Run.World.Files.Finish();
        // Without its folder, the game cannot know the free space.
        Directory.Delete(app.Run.World.Files.Data, recursive: true);
        Assert.Equal(long.MaxValue, utils.GetAvailableDiskMemoryBytes());
    }

    [Fact]
    public void Deleting_the_players_data_waits_for_all_listeners()
    {
        using var app = new AppRun();
        app.Started();
        KivoLaneAnalytics.Create("test").Send();
        var id = AppRun.Get<IKivoAppController>().Euid;
        // Each listener receives an action to call when it has deleted its own data. The test
        // keeps both and calls them one by one: after the first the analytics remain, after the
        // second they are gone and the player has a new id.
        List<Action> completed = [];
        AppRun.Get<IKivoAppController>().RemoveUserData += completed.Add;
        AppRun.Get<IKivoAppController>().RemoveUserData += completed.Add;

        AppRun.Get<IKivoAppController>().ShowPrivacyPreferences();
        app.Run.Frames(1);
        app.Run.TapTwice("Records/Safe/Page/List/Pages/Delete");
        Assert.Empty(completed); // the second click of a double click must not confirm the question
        app.Tap("Records/Safe/Page/List/Pages/Sure");
        app.Run.Frames(1);
        Assert.Equal(2, completed.Count);
        completed[0]();
        Assert.Single(app.Run.Lines("analytics"));
        completed[1]();
        Assert.Empty(app.Run.Lines("analytics"));
        Assert.NotEqual(id, AppRun.Get<IKivoAppController>().Euid);
    }

    [Fact]
    public void Errors_and_events_are_written_to_files_with_one_line_for_each()
    {
        using var app = new AppRun();
        app.Started();
        // A common parameter is stored under "always", apart from the event's own parameters.
        KivoLaneAnalytics.SetCommonParam("build", "test");
        KivoLaneAnalytics.Create("g_move").AddParam("text", "a \"b\"\n\u0001").AddParam("share", float.NaN).Send();
        KivoLaneAnalytics.Create("odd\"name").AddJson("broken", "{").Send();
        KivoLaneAnalytics.Create("app_settings_click").Send(withConsentParams: true);
        // Parsing each line proves that quotes, control characters, NaN and even the broken "{"
        // leave it valid JSON.
        var events = app.Run.Lines("analytics").Select(line => JsonDocument.Parse(line).RootElement).ToList();
        Assert.Equal(
            ["g_move", "odd\"name", "app_settings_click"],
            events.Select(line => line.GetProperty("event").GetString())
        );
        Assert.Equal("a \"b\"\n\u0001", events[0].GetProperty("parameters").GetProperty("text").GetString());
        Assert.Equal("test", events[0].GetProperty("always").GetProperty("build").GetString());
        Assert.True(events[2].GetProperty("parameters").GetProperty("consent").GetBoolean());

        app.Run.ExpectError("Boom");
        // The same error is thrown three times but gives two lines: the full report and one marked
        // as spam. The third adds nothing. The frames in between let each error be handled before
        // the next.
        for (var i = 0; i < 3; i++)
        {
            app.Run.World.Post(() => throw new InvalidOperationException("Boom"));
            app.Run.Frames(2);
        }
        var crashes = app.Run.Lines("crashes").Select(line => JsonDocument.Parse(line).RootElement).ToList();
        Assert.Equal(2, crashes.Count);
        Assert.StartsWith("InvalidOperationException : Boom", crashes[0].GetProperty("error").GetString());
        // The stack names this source file, so the text must change if the file is renamed.
        Assert.Contains("LocalPluginsTests.cs:", crashes[0].GetProperty("stack")[0].GetString());
        Assert.StartsWith("[spam]", crashes[1].GetProperty("error").GetString());
    }

    /// <summary>
    /// Accepts the call that starts the configuration but never sends one, so the time limit has to
    /// end the wait.
    /// </summary>
    private sealed class Mute : NativePlugin
    {
        public static void ConfigInit() { }
    }

    /// <summary>Phones and tablets have different shapes, so each device has its own saved window.</summary>
    [Theory]
    [InlineData("phone", true)]
    [InlineData("tablet", false)]
    public void A_window_gets_its_saved_position_only_on_the_same_device(string before, bool comesBack)
    {
        using var app = new AppRun(profile: DeviceProfile.Phone, before: static world => _ = world.Window);
        app.Run.Restart(() =>
            File.WriteAllText(
                Path.Combine(app.Run.World.Files.Data, "device", "memory.json"),
                $$"""{ "window of {{before}}": "20 30 300 650 0" }"""
            )
        );
        app.Run.Frames(1);
        Assert.Equal(comesBack, app.Run.World.Window.Place == new WindowPlace(20, 30, 300, 650, false));
    }
}
