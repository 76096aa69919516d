using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace KivoChess.Desktop;

/// <summary>
/// The desktop's own notifications, where it has the usual tools for them: one shows a notice, the other does so later,
/// also when the game is closed. Each is called directly, never through a shell, and may take its time.
/// </summary>
internal sealed class DesktopNotices
{
    /// <summary>In milliseconds. The last one is for all reminders together: who closes the game does not want to wait.</summary>
    private const int LongestCall = 2000, LongestHandOver = 500;

    private readonly string? _notify = Find("notify-send"), _later = Find("systemd-run"), _control = Find("systemctl");

    /// <param name="icon">The path of its picture.</param>
    public bool Show(Notice notice, string icon) => _notify is not null && HasEnded(Start(_notify, Words(notice, icon)), LongestCall);

    /// <summary>Hands over all at once. What the desktop has not taken in time counts as refused: better shown twice than not at all.</summary>
    /// <returns>For each whether the desktop has taken it.</returns>
    public IReadOnlyList<bool> ShowLater(IReadOnlyList<(Notice Notice, string Icon)> notices)
    {
        if (_notify is null || _later is null) return new bool[notices.Count];
        var calls = notices.Select(one => Start(_later,
        [
            "--user", "--quiet", "--collect", "--unit=" + Unit(one.Notice),
            "--on-calendar=" + one.Notice.At.ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture),
            _notify, .. Words(one.Notice, one.Icon).Select(word => word.Replace("$", "$$", StringComparison.Ordinal)),
        ])).ToList();
        var begun = Stopwatch.GetTimestamp();
        return [.. calls.Select(call => HasEnded(call, Math.Max(0, LongestHandOver - (int)Stopwatch.GetElapsedTime(begun).TotalMilliseconds)))];
    }

    public void Forget(IEnumerable<Notice> notices)
    {
        if (_control is not null) HasEnded(Start(_control, ["--user", "--quiet", "stop", .. notices.Select(notice => Unit(notice) + ".timer")]), LongestCall);
    }

    private static string[] Words(Notice notice, string icon) => ["--app-name=Chess", "--icon=" + icon, "--", notice.Title, notice.Text];
    private static string Unit(Notice notice) => string.Create(CultureInfo.InvariantCulture, $"kivochess-notice-{notice.Id}");

    private static string? Find(string tool)
    {
        if (!OperatingSystem.IsLinux()) return null;
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':', StringSplitOptions.RemoveEmptyEntries);
        return folders.Select(folder => Path.Combine(folder, tool)).FirstOrDefault(File.Exists);
    }

    /// <summary>With nothing of the terminal's: else the runtime sets that up anew when the tool ends, and waits for one that was stopped.</summary>
    private static Process? Start(string tool, string[] words)
    {
        try { return Process.Start(new ProcessStartInfo(tool, words) { RedirectStandardInput = true, RedirectStandardError = true, RedirectStandardOutput = true }); }
        catch (Exception problem) when (problem is Win32Exception or InvalidOperationException) { return null; }
    }

    private static bool HasEnded(Process? call, int atMost)
    {
        using (call) return call is not null && call.WaitForExit(atMost) && call.ExitCode == 0;
    }
}
