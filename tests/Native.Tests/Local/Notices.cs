/*
 * Checks what becomes of planned reminders on a simulated clock, with and without desktop tools.
 * In two tests PATH points to an empty folder, so no tool is found and the game has to show a
 * missed reminder itself as a notice under "Kept". In the third, scripts in that folder stand in
 * for the tools and record their calls in a file. PATH must be set before the app starts, and
 * Dispose restores it and deletes the folder.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Local;

/// <summary>Reminders, with and without a desktop that can show them.</summary>
public sealed class Notices : IDisposable
{
    private readonly string? _path = Environment.GetEnvironmentVariable("PATH");
    private readonly DirectoryInfo _tools = Directory.CreateTempSubdirectory("tools");

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", _path);
        _tools.Delete(recursive: true);
    }

    [Fact]
    public void Where_the_desktop_shows_none_the_last_missed_reminder_greets_the_player()
    {
        Environment.SetEnvironmentVariable("PATH", _tools.FullName);
        using var app = new AppRun();
        app.Started();
        var reminders = Reminders();
        // Three hours later Monday and Tuesday will have been missed, while Later is still to
        // come.
        foreach (var (title, hours) in (ReadOnlySpan<(string, int)>)[("Monday", 1), ("Tuesday", 2), ("Later", 50)])
            reminders.SendNotification(new(1, title, "A new challenge", "cup", app.Run.World.Clock.Local.AddHours(hours)));

        app.Run.Restart();
        // The time passes between two restarts, so that the reminders are missed by one run and
        // found by the next.
        app.Run.World.Clock.Utc += TimeSpan.FromHours(3);
        app.Run.Restart();
        reminders = Reminders();
        // Cancelling right after the start must not remove the greeting for the missed reminder,
        // which is still expected below.
        reminders.CancelNotifications();        // as features do when they plan anew
        reminders.SendNotification(new(1, "Next", "A new challenge", "cup", app.Run.World.Clock.Local.AddHours(30)));
        // The first three reminders used up the ids 1 to 3, so the new one gets 4. It stands alone
        // because the cancelling has removed Later too.
        Assert.Equal("""{"ids":["4"]}""", app.Run.World.Store.Get("notifications_dc_notifications"));
        app.Run.Until(() => app.Run.World.Root.Find("Kept/Notice") is not null);
        Assert.Equal("Tuesday", app.Run.Find<Label>("Notice/Safe/Page/Toast/Texts/Title").Text);
        app.Run.Picture("notice");
        app.Tap("Notice/Safe/Page/Toast");
        Assert.Null(app.Run.World.Root.Find("Kept/Notice"));

        // Next was planned 30 hours ahead and would be overdue after 50. Since it is cancelled
        // first, no notice may appear.
        reminders.CancelNotifications();
        app.Run.World.Clock.Utc += TimeSpan.FromHours(50);
        app.Run.Restart();
        Reminders();
        app.Run.Seconds(5);
        Assert.Null(app.Run.World.Root.Find("Kept/Notice"));
    }

    [Fact]
    public void A_game_that_has_slept_through_several_reminders_tells_only_the_last()
    {
        Environment.SetEnvironmentVariable("PATH", _tools.FullName);
        using var app = new AppRun();
        app.Started();
        var reminders = Reminders();
        // After five days Friday (3) and Tuesday (1) are due, but Later (9) is not. Friday is sent
        // first yet due last, so the time must decide and not the order of sending.
        foreach (var (title, days) in (ReadOnlySpan<(string, int)>)[("Friday", 3), ("Tuesday", 1), ("Later", 9)])
            reminders.SendNotification(new(1, title, "A new challenge", "cup", app.Run.World.Clock.Local.AddDays(days)));
        app.Run.World.Clock.Utc += TimeSpan.FromDays(5);
        app.Run.Until(() => app.Run.World.Root.Find("Kept/Notice") is not null);
        app.Run.Seconds(0.5);
        // Single fails if there is a second notice, so this checks the number of notices as well
        // as the title.
        Assert.Equal("Friday", app.Run.World.Root.Find("Kept")!.Children.Where(node => node.Name == "Notice").Single().AllBelow<Label>().First().Text);
    }

    [Fact]
    public void Where_it_does_reminders_are_handed_over_when_the_game_ends_and_taken_back_when_it_begins()
    {
        // On other systems the test ends here and passes without checking anything.
        if (!OperatingSystem.IsLinux()) return;
        foreach (var tool in (string[])["notify-send", "systemd-run", "systemctl"])
        {
            var path = Path.Combine(_tools.FullName, tool);
            // Each call becomes one line, with a bar after the tool's name and after each
            // argument. This shows where an argument ends even if it contains spaces.
            File.WriteAllText(path, $"#!/bin/sh\nexec >> '{_tools.FullName}/calls'\nprintf '%s|' {tool} \"$@\"\nprintf '\\n'\n");
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        Environment.SetEnvironmentVariable("PATH", _tools.FullName);
        using var app = new AppRun();
        var icon = Path.Combine(app.Run.World.Files.Data, "device", "notice-cup.png");
        app.Started();
        var reminders = Reminders();
        reminders.SendNotification(new(1, "Soon", "$(rm) `x` \"'", "cup", app.Run.World.Clock.Local.AddSeconds(1)));
        reminders.SendNotification(new(1, "Costs $HOME", "--help", "cup", app.Run.World.Clock.Local.AddDays(1)));
        // Two seconds are enough for "Soon", due after one, while the other reminder stays planned
        // for the next day.
        app.Run.Seconds(2);
        Assert.Equal($"notify-send|--app-name=Chess|--icon={icon}|--|Soon|$(rm) `x` \"'|", Calls());

        app.Run.Restart();
        Reminders();
        app.Run.Frames(1);
        // The first line comes from the end of the old run, which hands the reminder to a timer.
        // The second comes from the new run, which stops the same timer, so both must use the same
        // unit name.
        Assert.Collection(Calls().Split('\n'),
            later =>
            {
                Assert.StartsWith("systemd-run|--user|--quiet|--collect|--unit=kivochess-notice-2|--on-calendar=2026-03-20 12:00:0", later);
                Assert.EndsWith($"/notify-send|--app-name=Chess|--icon={icon}|--|Costs $$HOME|--help|", later);
            },
            back => Assert.Equal("systemctl|--user|--quiet|stop|kivochess-notice-2.timer|", back));

        Assert.True(File.Exists(icon));

        string Calls()
        {
            var file = Path.Combine(_tools.FullName, "calls");
            // ReadAllText throws if no call was recorded, so this may be used only where at least
            // one is expected.
            var calls = File.ReadAllText(file).TrimEnd('\n');
            File.Delete(file);
            return calls;
        }
    }

    private static SimpleNotificationsScheduler Reminders() =>
        new("dc_notifications", "Daily Challenge notifications", new PrefsDataProvider(new GeneralJsonProvider()));
}
