/*
 * Carries out a download run as a routine: Download clears damaged packs, applies waiting updates,
 * requests the mirrors, then the months, and hands the months one after another to DownloadPack.
 * The service's callbacks set flags and saved data, and the routine waits for those flags before
 * its next step. An error before the packs ends the run and schedules a retry, while a failed pack
 * lets the other months continue. RequestServerTime runs beside this, and its answer only
 * influences which error popup is chosen.
 */
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>This part downloads everything that is missing, from the list of mirrors to the last pack.</summary>
public sealed partial class DailyChallengeResourceManager
{
    /// <summary>
    /// Null until the latest attempt is answered; until then DefineErrorPopupData cannot blame the
    /// device's date.
    /// </summary>
    private ServerTime? _serverTime;
    private Routine? _serverTimeRequest;

    private IEnumerator<Wait> Download()
    {
        _isMonthListLoaded = false;
        yield return Wait.For(_routineHost.Start(_cacheManager.RemoveUnusablePacks()));
        var today = DailyChallengeTimeManager.Today;
        var from = DailyChallengeUtils.ToDateStringBackend(_dataController.FirstMonthData);
        // On 19 March the range ends with March, from 20 March with April. AddMonths clips the
        // day, so 31 January still gives February.
        var to = DailyChallengeUtils.ToDateStringBackend(
            today.Day >= NextMonthDownloadDay ? today.AddMonths(1) : today
        );
        if (!ApplicationUtils.IsInternetConnection)
        {
            DailyChallengeAnalytics.DailyChallengeDownloadCatalogFinished(from, to, success: false, "no internet");
            ReportErrorAndRetry(new NetworkFallbackData());
            yield break;
        }
        // Has to come before the version checks in DownloadPack, which skips a month, even a
        // forced one, while an update is waiting for it.
        _cacheManager.ApplyPackagesUpdate();

        IFallbackData? error = null;
        var isAnswered = false;
        _backendApi.RequestCdn(Data.CdnHash, Failed, TakeMirrors);
        yield return Wait.Until(() => isAnswered);
        // A request without an error can still leave no mirrors, for example after a null answer
        // when none are saved.
        if (error is null && Data.Cdn is not { Length: > 0 })
        {
            DailyChallengeAnalytics.DailyChallengeDownloadCatalogFinished(from, to, success: false, "cdn list is null");
            error = new ExceptionFallbackData();
        }
        if (error is not null)
        {
            ReportErrorAndRetry(error);
            yield break;
        }

        isAnswered = false;
        _backendApi.RequestContent(Data.ContentHash, from, to, Failed, TakeMonths);
        yield return Wait.Until(() => isAnswered);
        if (error is not null)
        {
            ReportErrorAndRetry(error);
            yield break;
        }
        OnContentUpdated?.Invoke();
        if (_settings.UseLocalKpk)
            yield break;

        // From here on, DownloadContent notes a new request in _isRequestedAgain, since this run
        // will not fetch the lists again.
        _isMonthListLoaded = true;
        var isAnyMissing = false;
        foreach (var month in GetDownloadOrder())
        {
            yield return Wait.For(_routineHost.Start(DownloadPack(month, forceUpdate: false, failure =>
                    {
                        isAnyMissing = true;
                        OnFallback(failure);
                    })));
        }
        // DownloadContent returns early while this routine is running, so the new run has to start
        // in a later frame. That run also tries the packs that failed here, so no retry is
        // scheduled.
        if (_isRequestedAgain)
            DownloadInNextFrame();
        else if (isAnyMissing)
            _downloader.RetryLater(_attempts++, DownloadContent);

        void Failed(IFallbackData failure)
        {
            error = failure;
            isAnswered = true;
        }

        void TakeMirrors(string[]? mirrors, string hash)
        {
            isAnswered = true;
            if (mirrors is null && (string.IsNullOrEmpty(Data.CdnHash) || hash == Data.CdnHash))
                return; // the list has not changed
            // A changed hash without mirrors is an error, and the saved mirrors and hash stay as
            // they are for the next run.
            if (mirrors is not { Length: > 0 } && !string.IsNullOrEmpty(Data.CdnHash) && hash != Data.CdnHash)
            {
                error = new ExceptionFallbackData();
                return;
            }
            Data.Cdn = mirrors;
            Data.CdnHash = hash;
            SaveData();
        }

        void TakeMonths(DailyChallengeContent[]? months, string hash)
        {
            isAnswered = true;
            // Null keeps the saved list and is not an error. An empty saved hash, as after the
            // cups migration, accepts any list.
            if (months is null || (!string.IsNullOrEmpty(Data.ContentHash) && hash == Data.ContentHash))
                return;
            Data.Content = months;
            Data.ContentHash = hash;
            SaveData();
        }
    }

    /// <summary>Returns the months with the current one first, because the player is waiting for that.</summary>
    private DailyChallengeContent[] GetDownloadOrder()
    {
        Array.Sort(Data.Content!, static (one, other) => one.CompareTo(other));
        var now = Array.FindIndex(Data.Content!, month =>
            month.Date == DailyChallengeUtils.ToDateStringBackend(DailyChallengeTimeManager.Today)
        );
        // This swaps and does not shift: with March as the current month, April, March, February
        // becomes March, April, February. Index -1 means that the current month is not listed.
        if (now > 0)
            (Data.Content![0], Data.Content[now]) = (Data.Content[now], Data.Content[0]);
        return [.. Data.Content!];
    }

    /// <param name="onMissing">Called with the last error if no mirror has a valid pack.</param>
    private IEnumerator<Wait> DownloadPack(
        DailyChallengeContent month,
        bool forceUpdate,
        Action<IFallbackData> onMissing
    )
    {
        var isUpdate = _cacheManager.IsPackExist(month.Date);
        if (isUpdate && !forceUpdate && _cacheManager.GetVersion(month.Date) == month.UpdatedAt)
            yield break;
        if (_cacheManager.Data.PacksToUpdates.ContainsKey(month.Date))
            yield break;
        IFallbackData? failure = null;
        foreach (var mirror in Data.Cdn!)
        {
            PackResponse? result = null;
            var request = _downloader.Download(mirror, month.DcPath, month.Date, got => result = got);
            DailyChallengeAnalytics.DailyChallengeDownloadPackStart(month.Date);
            while (result is null)
            {
                OnKpkDownloadProgressChanged?.Invoke(month.Date, request?.DownloadProgress ?? 0);
                yield return Wait.NextFrame;
            }
            // A pack that cannot be saved counts as a failure of this mirror, and the next one is
            // tried.
            if (result.Pack is { } pack && SavePack(month, pack, isUpdate))
            {
                DailyChallengeAnalytics.DailyChallengeDownloadPackFinish(month.Date, success: true, "");
                // An update is not announced, because readers get the old pack until
                // ApplyPackagesUpdate replaces it.
                if (!isUpdate)
                    OnKpkDownloaded?.Invoke(month.Date);
                yield break;
            }
            var (isLate, code) = (result.Response.ClientTimedOut, result.Response.Code);
            failure = new PackageFallbackData(month.Date, isLate ? new NetworkFallbackData() : result.ToFailure());
            // Add returns false for a month already reported in this session, so further mirrors
            // and retries stay silent. Code 0 is sent as "timeout", 404 as "404".
            if (_eventsWithError.Add(month.Date))
                DailyChallengeAnalytics.DailyChallengeDownloadPackFinish(
                    month.Date,
                    success: false,
                    isLate || code <= 0 ? "timeout" : $"{code}"
                );
        }
        if (failure is not null)
            onMissing(failure);
    }

    /// <summary>
    /// The file of a playable month is not overwritten here, because it may be in use; the new pack
    /// is saved beside it.
    /// </summary>
    private bool SavePack(DailyChallengeContent month, byte[] pack, bool isUpdate) =>
        isUpdate ? _cacheManager.AddToUpdate(pack, month) : _cacheManager.SaveToCache(month, pack);

    /// <summary>
    /// Requests the service's date, only to detect a wrong date on the device. Repeats the request until there is a
    /// response.
    /// </summary>
    private void RequestServerTime()
    {
        if (_serverTimeRequest is { Running: true })
            return;
        _serverTimeRequest = _routineHost.Start(Ask());

        IEnumerator<Wait> Ask()
        {
            for (var attempt = 0; ; attempt++)
            {
                // The delay comes first so that the offline case below, which continues the loop,
                // also waits. Attempt 0 starts at once, and attempt 1 waits for
                // RetryDelayAfter(0).
                if (attempt > 0)
                    yield return Wait.Seconds(PackDownloader.RetryDelayAfter(attempt - 1));
                _serverTime = null;
                if (!ApplicationUtils.IsInternetConnection)
                    continue;
                var isAnswered = false;
                _backendApi.RequestServerTime(time =>
                {
                    _serverTime = time;
                    isAnswered = true;
                });
                yield return Wait.Until(() => isAnswered);
                if (_serverTime is not null)
                    yield break;
            }
        }
    }
}
