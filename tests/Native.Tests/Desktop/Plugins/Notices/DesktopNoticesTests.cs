/*
 * Runs the game on a simulated clock and checks how planned reminders reach the Linux desktop.
 * Provide puts small scripts in a temporary folder and makes that folder the whole PATH, so the
 * game finds these scripts instead of real tools. Each script appends its name and arguments to
 * one shared file, which Calls reads and deletes. A test therefore provides the tools first, then
 * starts the app, sends reminders, moves the clock or restarts, and compares the recorded calls.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>Checks the reminders that the desktop shows while the player is away.</summary>
public sealed class DesktopNoticesTests : IDisposable
{
    /// <summary>
    /// PATH belongs to the whole process, so the value from before the test is kept here and put
    /// back by Dispose.
    /// </summary>
    private readonly string? _path = Environment.GetEnvironmentVariable("PATH");
    private readonly DirectoryInfo _tools = Directory.CreateTempSubdirectory("tools");

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", _path);
        _tools.Delete(recursive: true);
    }

    [Fact]
    public void Only_the_latest_reminder_is_shown_and_none_after_the_player_has_returned()
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("only Linux shows reminders");
        Provide("notify-send");
        using var app = new AppRun();
        app.Started();
        var reminders = Reminders();
        // The reminders are sent out of time order, so the result can't depend on which one was
        // sent first or last.
        foreach (
            var (title, hours) in (ReadOnlySpan<(string, int)>)
                [("Tuesday", 2), ("Monday", 1), ("Wednesday", 20), ("Later", 50)]
        )
            reminders.SendNotification(
                new(1, title, "A new challenge", "cup", app.Run.World.Clock.Local.AddHours(hours))
            );
        // After three hours Monday (1) and Tuesday (2) are both due, and Tuesday is the later one.
        // Wednesday (20) and Later (50) still lie ahead.
        app.Run.World.Clock.Utc += TimeSpan.FromHours(3); // as if the computer had been asleep
        app.Run.Seconds(1);
        Assert.Contains("|Tuesday|", Assert.Single(Calls().Split('\n')));

        app.Run.Restart();
        // The clock now stands 23 hours after the start, so Wednesday (20) fell due between the
        // two restarts and must not be shown. Later (50) must stay planned.
        app.Run.World.Clock.Utc += TimeSpan.FromHours(20);
        app.Run.Restart();
        Reminders();
        app.Run.Seconds(1);
        Assert.Equal("", Calls());
        Assert.Contains("Later", Assert.Single(app.Run.Lines("notices")));
        Assert.DoesNotContain("Wednesday", Assert.Single(app.Run.Lines("notices")));
    }

    [Fact]
    public void Reminders_are_passed_to_the_system_at_the_end_and_cancelled_at_the_next_start()
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("only Linux shows reminders");
        Provide("notify-send", "systemd-run", "systemctl");
        using var app = new AppRun();
        var icon = Path.Combine(app.Run.World.Files.Data, "device", "notice-cup.png");
        app.Started();
        var reminders = Reminders();
        // The text is full of characters that a shell would interpret. It has to arrive unchanged
        // as a single argument.
        reminders.SendNotification(new(1, "Soon", "$(rm) `x` \"'", "cup", app.Run.World.Clock.Local.AddSeconds(1)));
        reminders.SendNotification(new(1, "Costs $HOME", "--help", "cup", app.Run.World.Clock.Local.AddDays(1)));
        app.Run.Seconds(2);
        Assert.Equal($"notify-send|--app-name=Chess|--icon={icon}|--|Soon|$(rm) `x` \"'|", Calls());

        app.Run.Restart();
        Reminders();
        app.Run.Frames(1);
        Assert.Collection(
            Calls().Split('\n'),
            later =>
            {
                // The expected time stops before the last digit of the seconds, because the
                // simulated clock has moved a little by the time the reminder is sent.
                Assert.StartsWith(
                    "systemd-run|--user|--quiet|--collect|--unit=kivochess-notice-2|--on-calendar=2026-03-20 12:00:0",
                    later
                );
                // The dollar sign is doubled because systemd expands variables in a command, and
                // $$ stands for a plain dollar. The -- before the texts keep "--help" from being
                // read as an option.
                Assert.EndsWith($"/notify-send|--app-name=Chess|--icon={icon}|--|Costs $$HOME|--help|", later);
            },
            back => Assert.Equal("systemctl|--user|--quiet|stop|kivochess-notice-2.timer|", back)
        );

        Assert.True(File.Exists(icon));

        app.Run.World.Clock.Utc = new(1971, 5, 1, 12, 0, 0);
        app.Run.Restart();
        // No reminder is planned while the clock is far behind, because it would appear as soon as the clock is
        // corrected.
        Assert.Equal("", Calls());
    }

    /// <summary>Simulates a desktop that has only these command-line tools. They write each call to a file.</summary>
    [System.Runtime.Versioning.SupportedOSPlatform("linux")]
    private void Provide(params string[] tools)
    {
        foreach (var tool in tools)
        {
            var path = Path.Combine(_tools.FullName, tool);
            // The script uses only shell built-ins and an absolute path to sh, so it works with
            // the reduced PATH. printf repeats its format for each argument, which gives lines
            // such as "systemctl|--user|--quiet|".
            File.WriteAllText(
                path,
                $"#!/bin/sh\nexec >> '{_tools.FullName}/calls'\nprintf '%s|' {tool} \"$@\"\nprintf '\\n'\n"
            );
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        Environment.SetEnvironmentVariable("PATH", _tools.FullName);
    }

    /// <summary>Returns the calls since the last time, one in each line.</summary>
    private string Calls()
    {
        var file = Path.Combine(_tools.FullName, "calls");
        var calls = File.Exists(file) ? File.ReadAllText(file).TrimEnd('\n') : "";
        // Deleting the file makes the next result start empty. File.Delete accepts a missing file,
        // so this also works when no tool was called.
        File.Delete(file);
        return calls;
    }

    private static SimpleNotificationsScheduler Reminders() =>
        new("dc_notifications", "Daily Challenge notifications", new PrefsDataProvider(new GeneralJsonProvider()));
}
