/*
 * Creates the analytics reports about awards and sends them at once. The enums hold the values for
 * the parameters of these reports. Most methods pass their report to Send, which adds the module
 * version, while SendGameHandledException completes and sends its own. No state is kept, so the
 * calls need no order.
 */
using KivoChess.Native;

namespace KivoChess.Awards;

public enum AwardsActions
{
    back = 0,
    dc_calendar = 1,
    /// <summary>
    /// RetryRowView reports this only if no update is running, so clicks during loading are not
    /// counted.
    /// </summary>
    retry = 2,
}

public enum AwardsLoadFailReason
{
    server = 1,
    disk_space = 2,
    config_error = 3,
    content = 4,
}

public enum ToastType
{
    offline = 0,
    error = 1,
}

/// <summary>
/// AwardsDataManager uses read_exception for an empty file as well as for a failed read, and
/// parse_error for a file with bytes that cannot be deserialized.
/// </summary>
public enum GameHandledException
{
    no_data = 0,
    invalid_value = 1,
    parse_error = 2,
    serialize_error = 3,
    no_file = 4,
    read_exception = 5,
    write_exception = 6,
    download_error = 7,
}

/// <summary>Sends the reports about awards.</summary>
public static class Analytics
{
    /// <summary>
    /// The division drops the remainder: 5,767,168 bytes are reported as 5, and anything below
    /// 1,048,576 bytes as 0.
    /// </summary>
    private const int Megabyte = 1024 * 1024;
    private const string Version = "module_ver";

    public static void Open() => Send(KivoLaneAnalytics.Create("g_awards_open"));

    public static void Action(AwardsActions action) =>
        Send(KivoLaneAnalytics.Create("g_awards_action").AddParam("action", action));

    public static void ToastShow(ToastType type) =>
        Send(KivoLaneAnalytics.Create("awards_toast_show").AddParam("type", type));

    public static void DownloadSuccess(string eventUid, int time1S, long diskSpace) =>
        Send(
            KivoLaneAnalytics
                .Create("awards_download_success")
                .AddParam("uid", eventUid)
                .AddParam("time_1s", time1S)
                .AddParam("disk_space", diskSpace / Megabyte)
        );

    public static void DownloadError(string eventUid, AwardsLoadFailReason reason, string message, int time1S) =>
        Send(
            KivoLaneAnalytics
                .Create("awards_download_error")
                .AddParam("uid", eventUid)
                .AddParam("reason", reason)
                .AddParam("time_1s", time1S)
                .AddParam("message", message)
        );

    /// <summary>Reports a problem that the player does not have to know.</summary>
    public static void SendGameHandledException(
        string source,
        GameHandledException reason,
        string? about = null,
        string? message = null
    ) =>
        KivoLaneAnalytics
            .Create("game_handled_exception")
            .AddParam("module", Constants.PackageShortName)
            .AddParam("version", Constants.VersionStr)
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParamIfNotNull("object", about)
            .AddParamIfNotNull("message", message)
            .Send();

    /// <summary>
    /// SendGameHandledException does not pass through here, as its report carries the same version
    /// under the key "version" instead.
    /// </summary>
    private static void Send(KivoLaneAnalytics report) => report.AddParam(Version, Constants.VersionStr).Send();
}
