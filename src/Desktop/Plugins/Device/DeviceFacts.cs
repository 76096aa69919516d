using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Answers for all native classes that only tell something about the device, or set what a desktop does not have.</summary>
internal sealed class DeviceFacts(LocalDevice device, string? link) : NativePlugin
{
    private const string InstallDateKey = "installed";
    /// <summary>Which of two clocks was wrong, nobody can tell. One that is a few days behind must not make the player older than he is.</summary>
    private static readonly TimeSpan _maxClockError = TimeSpan.FromDays(14);

    private string? _link = link;

    private World World => device.World;

    public static string GetModuleVersion() => "1.0.0";

    // The screen, which is all of the device profile.
    public float GetDeviceScale() => World.Screen.Scale;
    public float GetDensity() => World.Screen.Scale;
    public float getNativeScale() => World.Screen.Scale;
    public int PointsToPixels(int points) => (int)MathF.Round(points * World.Screen.Scale);
    public int GetStatusBarHeight() => (int)(World.Screen.Pixels.Y - World.Screen.SafeArea.Top);
    public static void ShowStatusBar() { }
    public static void HideStatusBar() { }
    public static void SetStatusBarStyle(bool isLight) { }

    // The system.
    public bool GetIsDarkMode() => World.SystemSettings.Dark;
    public long? GetAvailableDiskMemoryBytes() => Directory.Exists(World.Files.Data) ? new DriveInfo(World.Files.Data).AvailableFreeSpace : null;
    public bool isStreamMute(int stream) => device.Settings.Flag("stream_muted");
    public int getStreamVolume(int stream) => (int)device.Settings.Number("stream_volume");

    /// <summary>The most wanted first, with a country or a way of writing where the system names one.</summary>
    public string GetPreferredLanguages()
    {
        var languages = World.SystemSettings.Languages.Select(tag => JsonEncodedText.Encode(tag).ToString().Split('-', '_')).Select(parts =>
        {
            var country = parts.Skip(1).FirstOrDefault(part => part.Length < 4);
            var script = parts.Skip(1).FirstOrDefault(part => part.Length == 4);
            return $$"""{"Code":"{{parts[0]}}","Country":"{{country}}","Variant":"","Script":"{{script}}"}""";
        });
        return $$"""{"Languages":[{{string.Join(',', languages)}}]}""";
    }

    /// <summary>A desktop does not ask: the player decides in its own settings.</summary>
    public void RequestNotificationPermission() =>
        Send("EPermissionRequestResult", """{"permission":"android.permission.POST_NOTIFICATIONS","result":true}""");

    // The start.
    public static string GetLaunchParameters() => "{}";
    public string? GetDeeplink() => _link;
    public string? GetDeepLink() => _link;
    public void ResetDeeplink() => _link = null;
    internal void SetDeeplink(string link) => _link = link;

    /// <summary>In milliseconds since 1970. A date that cannot be true was noted by a wrong clock, and the next right one takes its place.</summary>
    public long GetInstallDate()
    {
        var (installed, now) = (device.Time(InstallDateKey), World.Clock.Utc);
        if (World.Clock.IsSet && (installed is not { } known || known - now > _maxClockError || !Clock.CanBe(known))) device.SetTime(InstallDateKey, installed = now);
        return new DateTimeOffset(installed ?? now).ToUnixTimeMilliseconds();
    }

    public static bool DEBUG() =>
#if DEBUG
        true;
#else
        false;
#endif
}
