using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Replaces all native classes that only return facts about the device or change things that a desktop does not have.
/// </summary>
internal sealed class DeviceFacts(LocalDevice device, string? link) : NativePlugin
{
    private const string InstallDateKey = "installed";

    /// <summary>
    /// How far in the future the saved installation date may be before it is replaced by the current one. A small
    /// difference only means that the clock is behind now.
    /// </summary>
    private static readonly TimeSpan _maxClockError = TimeSpan.FromDays(14);

    private string? _link = link;

    private World World => device.World;

    public static string GetModuleVersion() => "1.0.0";

    // Screen. A desktop has only the values of the device profile.
    public float GetDeviceScale() => World.Screen.Scale;

    public float GetDensity() => World.Screen.Scale;

    public float getNativeScale() => World.Screen.Scale;

    public int PointsToPixels(int points) => (int)MathF.Round(points * World.Screen.Scale);

    public int GetStatusBarHeight() => (int)(World.Screen.Pixels.Y - World.Screen.SafeArea.Top);

    public static void ShowStatusBar() { }

    public static void HideStatusBar() { }

    public static void SetStatusBarStyle(bool isLight) { }

    // Operating system.
    public bool GetIsDarkMode() => World.SystemSettings.Dark;

    public long? GetAvailableDiskMemoryBytes() =>
        Directory.Exists(World.Files.Data) ? new DriveInfo(World.Files.Data).AvailableFreeSpace : null;

    public bool isStreamMute(int stream) => device.Settings.Flag("stream_muted");

    public int getStreamVolume(int stream) => (int)device.Settings.Number("stream_volume");

    /// <summary>
    /// Returns the player's languages as JSON, the preferred one first. Countries and scripts are included if the
    /// system has them.
    /// </summary>
    public string GetPreferredLanguages()
    {
        var languages = World
            .SystemSettings.Languages.Select(tag => JsonEncodedText.Encode(tag).ToString().Split('-', '_'))
            .Select(parts =>
            {
                var country = parts.Skip(1).FirstOrDefault(part => part.Length < 4);
                var script = parts.Skip(1).FirstOrDefault(part => part.Length == 4);
                return $$"""{"Code":"{{parts[0]}}","Country":"{{country}}","Variant":"","Script":"{{script}}"}""";
            });
        return $$"""{"Languages":[{{string.Join(',', languages)}}]}""";
    }

    /// <summary>
    /// Always grants the permission, because on a desktop the player decides in the system's settings.
    /// </summary>
    public void RequestNotificationPermission() =>
        Send("EPermissionRequestResult", """{"permission":"android.permission.POST_NOTIFICATIONS","result":true}""");

    // The device passes no start parameters, only the link with which the game was opened.
    public static string GetLaunchParameters() => "{}";

    public string? GetDeeplink() => _link;

    public string? GetDeepLink() => _link;

    public void ResetDeeplink() => _link = null;

    internal void SetDeeplink(string link) => _link = link;

    /// <summary>
    /// Returns the installation date in milliseconds since 1970. A date that is impossible comes from a wrong clock,
    /// and is replaced as soon as the clock is right.
    /// </summary>
    public long GetInstallDate()
    {
        var (installed, now) = (device.Time(InstallDateKey), World.Clock.Utc);
        if (
            World.Clock.IsSet
            && (installed is not { } known || known - now > _maxClockError || !Clock.IsPlausible(known))
        )
            device.SetTime(InstallDateKey, installed = now);
        return new DateTimeOffset(installed ?? now).ToUnixTimeMilliseconds();
    }

    public static bool DEBUG() =>
#if DEBUG
        true;
#else
        false;
#endif
}
