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
    private const int LongestCall = 2000;       // in milliseconds
    private readonly string? _notify = Find("notify-send"), _later = Find("systemd-run"), _control = Find("systemctl");

    public bool Show(Notice notice) => _notify is not null && Run(_notify, Words(notice));

    public bool ShowLater(Notice notice) => _notify is not null && _later is not null && Run(_later,
    [
        "--user", "--quiet", "--collect", "--unit=" + Unit(notice),
        "--on-calendar=" + notice.At.ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture),
        _notify, .. Words(notice).Select(word => word.Replace("$", "$$", StringComparison.Ordinal)),
    ]);

    public void Forget(IEnumerable<Notice> notices)
    {
        if (_control is not null) Run(_control, ["--user", "--quiet", "stop", .. notices.Select(notice => Unit(notice) + ".timer")]);
    }

    private static string[] Words(Notice notice) => ["--app-name=Chess", "--", notice.Title, notice.Text];
    private static string Unit(Notice notice) => string.Create(CultureInfo.InvariantCulture, $"kivochess-notice-{notice.Id}");

    private static string? Find(string tool)
    {
        if (!OperatingSystem.IsLinux()) return null;
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':', StringSplitOptions.RemoveEmptyEntries);
        return folders.Select(folder => Path.Combine(folder, tool)).FirstOrDefault(File.Exists);
    }

    private static bool Run(string tool, string[] words)
    {
        try
        {
            var start = new ProcessStartInfo(tool, words) { RedirectStandardError = true, RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            return process.WaitForExit(LongestCall) && process.ExitCode == 0;
        }
        catch (Exception problem) when (problem is Win32Exception or InvalidOperationException) { return false; }
    }
}
