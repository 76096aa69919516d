using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace KivoChess.Desktop;

/// <summary>
/// Shows notifications with the tools of a Linux desktop, also when the game is closed. The tools are started directly,
/// without a shell. Their calls may be slow. Scheduled notifications end when the player logs out, and the next start
/// schedules them again. To keep them longer, the game would have to put files among the player's settings.
/// </summary>
internal sealed class DesktopNotices
{
    /// <summary>Time limit for a single call.</summary>
    private const int MaxCallMilliseconds = 2000;

    /// <summary>
    /// Time limit for scheduling all notifications together. Short, because the player is closing the game.
    /// </summary>
    private const int MaxScheduleMilliseconds = 500;

    private readonly string? _notifySend = FindTool("notify-send");
    private readonly string? _systemdRun = FindTool("systemd-run");
    private readonly string? _systemctl = FindTool("systemctl");

    /// <param name="icon">Path of the picture.</param>
    public bool Show(Notice notice, string icon) =>
        _notifySend is not null && WaitForSuccess(Start(_notifySend, GetArguments(notice, icon)), MaxCallMilliseconds);

    /// <summary>
    /// Schedules all notifications at the same time. If a call has not ended in time, it counts as failed. The
    /// notification may then be shown twice, which is better than not at all.
    /// </summary>
    /// <returns>Whether each notification was scheduled.</returns>
    public IReadOnlyList<bool> Schedule(IReadOnlyList<(Notice Notice, string Icon)> notices)
    {
        if (_notifySend is null || _systemdRun is null)
            return new bool[notices.Count];
        var calls = notices
            .Select(one =>
                Start(
                    _systemdRun,
                    [
                        "--user",
                        "--quiet",
                        "--collect",
                        "--unit=" + UnitName(one.Notice),
                        "--on-calendar="
                            + one.Notice.At.ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture),
                        _notifySend,
                        .. GetArguments(one.Notice, one.Icon)
                            .Select(word => word.Replace("$", "$$", StringComparison.Ordinal)),
                    ]
                )
            )
            .ToList();
        var begun = Stopwatch.GetTimestamp();
        return
        [
            .. calls.Select(call =>
                WaitForSuccess(
                    call,
                    Math.Max(0, MaxScheduleMilliseconds - (int)Stopwatch.GetElapsedTime(begun).TotalMilliseconds)
                )
            ),
        ];
    }

    public void Cancel(IEnumerable<Notice> notices)
    {
        if (_systemctl is not null)
            WaitForSuccess(
                Start(
                    _systemctl,
                    ["--user", "--quiet", "stop", .. notices.Select(notice => UnitName(notice) + ".timer")]
                ),
                MaxCallMilliseconds
            );
    }

    private static string[] GetArguments(Notice notice, string icon) =>
        ["--app-name=Chess", "--icon=" + icon, "--", notice.Title, notice.Text];

    private static string UnitName(Notice notice) =>
        string.Create(CultureInfo.InvariantCulture, $"kivochess-notice-{notice.Id}");

    private static string? FindTool(string tool)
    {
        if (!OperatingSystem.IsLinux())
            return null;
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(
            ':',
            StringSplitOptions.RemoveEmptyEntries
        );
        return folders.Select(folder => Path.Combine(folder, tool)).FirstOrDefault(File.Exists);
    }

    /// <summary>
    /// Starts a tool without access to the terminal. Otherwise the runtime would reset the terminal when the tool ends.
    /// This can block the game if it runs in the background of the terminal.
    /// </summary>
    private static Process? Start(string tool, string[] words)
    {
        try
        {
            return Process.Start(
                new ProcessStartInfo(tool, words)
                {
                    RedirectStandardInput = true,
                    RedirectStandardError = true,
                    RedirectStandardOutput = true,
                }
            );
        }
        catch (Exception problem) when (problem is Win32Exception or InvalidOperationException)
        {
            return null;
        }
    }

    private static bool WaitForSuccess(Process? call, int maxMilliseconds)
    {
        using (call)
            return call is not null && call.WaitForExit(maxMilliseconds) && call.ExitCode == 0;
    }
}
