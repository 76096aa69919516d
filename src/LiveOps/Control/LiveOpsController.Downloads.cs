/*
 * Turns the results of pack downloads into validation state, analytics reports and retry
 * decisions. CreateParts passes the three handlers to the resource manager when it builds it. A
 * downloaded pack is marked on its event, a successful download may be reported, and a failure
 * goes through OnFallback, whose answer is handed to ResourceManager.Retry.
 */
using System.Globalization;
using KivoChess.Core;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>This part handles the results of pack downloads.</summary>
public sealed partial class LiveOpsController
{
    private const long BytesPerMiB = 1_048_576;

    /// <summary>
    /// If the event can no longer be selected, the lookup gives null and the result is dropped.
    /// </summary>
    private void OnPackageDownloaded(EventToDownload download, LiveOpsResourceType type) =>
        EventsPrepare.GetSelectableById(download.Id)?.PackagesValidation.SetPackageDownloaded(type);

    private void OnDownloadEventDepsSuccess(EventToDownload download)
    {
        // Updates and downloads without packs are not reported, so they do not count as successes
        // in the analytics.
        if (download.TotalPackagesCount > 0 && !download.IsUpdate)
            LiveopsDownloadSuccess(
                download.AnalyticsId,
                download.Id,
                LiveOpsTimeManager.GetTime1s(download.StartDownloadTime),
                Data.KivoUtils.GetAvailableDiskMemoryBytes()
            );
    }

    private void OnDownloadEventDepsFailed(EventToDownload download, IFallbackData error) =>
        ResourceManager.Retry(OnFallback(error, download.Id, download.AnalyticsId));

    /// <summary>
    /// Reports a failed download. Returns whether the problem can pass by itself or be solved by the player.
    /// </summary>
    private static bool OnFallback(IFallbackData error, int eventUid, string? analyticsId)
    {
        switch (error)
        {
            // A network problem is retried without a report.
            case NetworkFallbackData:
                return true;
            case StorageFallbackData storage:
                // The division drops the remainder, so 1,572,864 free bytes are reported as "1".
                LiveopsDownloadError(
                    analyticsId,
                    eventUid,
                    FailReason.disk_space,
                    0,
                    (storage.AvailableSpace / BytesPerMiB).ToString(CultureInfo.InvariantCulture)
                );
                return true;
            // An exception is reported here only for the id -1, which the server case below also
            // maps to config_error.
            case ExceptionFallbackData { Exception: { } problem } when eventUid == -1:
                LiveopsDownloadError(analyticsId, eventUid, FailReason.config_error, 0, problem.Message);
                break;
            case ServerFallbackData server:
                LiveopsDownloadError(
                    analyticsId,
                    eventUid,
                    eventUid == -1 ? FailReason.config_error : FailReason.server,
                    server.Time1s,
                    string.Create(CultureInfo.InvariantCulture, $"{server.ServerCode} {server.Message}")
                );
                break;
            // The pack id goes before the server code, which tells this message apart from that of
            // a plain server failure with the same reason.
            case PackageFallbackData { InternalFallBackData: var server } package:
                LiveopsDownloadError(
                    analyticsId,
                    eventUid,
                    FailReason.server,
                    package.Time1s,
                    string.Create(CultureInfo.InvariantCulture, $"{package.Id} {server.ServerCode} {server.Message}")
                );
                break;
        }
        return false;
    }
}
