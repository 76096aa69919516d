/*
 * Sends the HTTP requests for the mirror list, the published months and the current month of the
 * service, and hands each result to a callback. Get prepares a call, the public method adds its
 * headers, and Send runs it as a coroutine on the host, then picks the success or the error path.
 * TryRead turns the text of an answer into an object. Packs take another path: they go through
 * EngineWebRequestProvider, and the caller gets the plain response. No hash is kept here, so
 * callers store the one they receive and pass it in again next time.
 */
using System.Globalization;
using System.Text;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.DailyChallenge;

/// <summary>Sends the requests of the daily challenge. Failed requests are not retried here.</summary>
public sealed class DailyChallengeBackendApi(
    DailyChallengeSettings settings,
    Component host,
    IJsonProvider json,
    IKivoAppController appController,
    IKivoAbController abController
)
{
    /// <summary>
    /// Marks an answer that arrived but holds no mirror list. The value lies outside the
    /// three-digit HTTP status codes, so it can't be mistaken for one in ServerCode.
    /// </summary>
    private const int WrongResponseData = 1001;
    private const int Megabyte = 1024 * 1024;
    /// <summary>
    /// Response header with the hash of a list. The caller's copy goes back in If-None-Match, which
    /// lets the service answer 304 without a body.
    /// </summary>
    private const string ETag = "x-kivo-etag";
    private const string IfNoneMatch = "If-None-Match";

    private readonly EngineWebRequestProvider _packs = new(host);

    private static World World => World.Current;
    private static string AppVersion => World.Options.AppVersion;

    /// <summary>Requests the list of mirrors. The result is null if the list with this hash is still valid.</summary>
    public void RequestCdn(string? previousHash, Action<IFallbackData> onError, Action<string[]?, string> onComplete)
    {
        var started = DailyChallengeTimeManager.Now;
        var request = Get(GetUrl("api/v1/coord"), settings.RequestTimeoutConfigs);
        AddHeaderIfSet(request, IfNoneMatch, previousHash);
        request.SetRequestHeader("keep-alive", FormatKeepAlive(settings.RequestTimeoutConfigs));
        Send(request, onError, started, () =>
        {
            // This has to come before TryRead, because a 304 has no body to parse. The old hash is
            // returned with the null, so the caller can store the hash in both cases.
            if (request.Status == 304)
            {
                onComplete(null, previousHash ?? "");
                return;
            }
            if (!TryRead<CdnResponse>(request, ErrorCode.CantParseCdn, onError, out var response))
                return;
            if (response?.Content?.Cdn is { } mirrors)
            {
                // Null and empty entries are dropped, so the array can be empty, but it is not
                // null. Null is reserved for an unchanged list.
                onComplete(
                    [.. mirrors.Where(mirror => !string.IsNullOrEmpty(mirror))],
                    request.GetResponseHeader(ETag) ?? ""
                );
                return;
            }
            // The answer was readable JSON without a mirror list. It is reported and then passed
            // on as an error, with the service's own messages, one per line, if it sent some.
            DailyChallengeAnalytics.DailyChallengeError(ErrorCode.EmptyCdnList, GetText(request), ErrorType.dc_content);
            var message = response?.Errors is { Length: > 0 } errors ? string.Join('\n', errors) : "result is null";
            onError(
                new ServerFallbackData
                {
                    Message = message,
                    ServerCode = WrongResponseData,
                    Time1s = DailyChallengeTimeManager.GetTime1s(started),
                }
            );
        });
    }

    /// <summary>Requests the published months. The result is null if the list with this hash is still valid.</summary>
    public void RequestContent(
        string? configHash,
        string fromDate,
        string toDate,
        Action<IFallbackData> onError,
        Action<DailyChallengeContent[]?, string> onComplete
    )
    {
        var started = DailyChallengeTimeManager.Now;
        var request = Get(GetUrl("api/v1/dc-content"), settings.RequestTimeoutContent);
        request.SetRequestHeader("x-kivo-from", fromDate);
        request.SetRequestHeader("x-kivo-to", toDate);
        request.SetRequestHeader("x-kivo-status", "published");
        request.SetRequestHeader("x-kivo-platform", "android");
        // Whole megabytes, rounded down: 4,294,967,296 bytes become 4096.
        request.SetRequestHeader(
            "x-kivo-ram",
            FormatNumber((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte))
        );
        request.SetRequestHeader("x-kivo-ab", string.Join(',', abController.ActualGroups));
        request.SetRequestHeader("x-kivo-eaid", FormatNumber(settings.AppId));
        request.SetRequestHeader("x-kivo-euid", appController.Euid);
        request.SetRequestHeader("x-kivo-app-version", AppVersion);
        request.SetRequestHeader("x-kivo-module-version", Constants.PackageVersion);
        request.SetRequestHeader(
            "x-kivo-screen-resolution",
            string.Create(CultureInfo.InvariantCulture, $"{World.Screen.Pixels.X:0}x{World.Screen.Pixels.Y:0}")
        );
        AddHeaderIfSet(request, IfNoneMatch, configHash);
        Send(
            request,
            error =>
            {
                // Runs before the caller's callback, while the request and its status can still be
                // read.
                Report(success: false);
                onError(error);
            },
            started,
            () =>
            {
                // Success means only that the transfer worked. If TryRead then rejects the text,
                // it calls the caller's onError directly and not the wrapper above, so each
                // request is reported once.
                Report(success: true);
                if (request.Status == 304)
                    onComplete(null, configHash ?? "");
                else if (
                    TryRead<DailyChallengeContent?[]>(request, ErrorCode.CantParseContent, onError, out var response)
                )
                    onComplete(
                        [.. (response ?? []).OfType<DailyChallengeContent>().Where(ValidateContent)],
                        request.GetResponseHeader(ETag) ?? ""
                    );
            }
        );

        // Status 0 is reported as a timeout, whatever ended the request. Other failures give their
        // number, such as "503".
        void Report(bool success) =>
            DailyChallengeAnalytics.DailyChallengeDownloadCatalogFinished(
                fromDate,
                toDate,
                success,
                success ? ""
                    : request.Status == 0 ? "timeout"
                    : FormatNumber(request.Status)
            );
    }

    /// <summary>Requests the current month of the service. The result is null if the response is invalid.</summary>
    public void RequestServerTime(Action<ServerTime?> onComplete)
    {
        var request = Get(GetUrl("api/v1/current-date"), settings.RequestServerTimeTimeout);
        Send(
            request,
            _ => onComplete(null),
            DailyChallengeTimeManager.Now,
            () =>
            {
                // Each path calls onComplete once: TryRead does it through its error callback
                // before it returns false, and otherwise the checked time or null is passed on.
                if (TryRead<ServerTime>(request, ErrorCode.CantParseServerTime, _ => onComplete(null), out var time))
                    onComplete(VerifyServerTimeValid(time) ? time : null);
            }
        );
    }

    /// <summary>Downloads the pack of a month.</summary>
    /// <inheritdoc cref="PackRequest"/>
    public WebRequest? RequestResource(string url, float noDataTimeout, Action<WebRequestResponse> callback)
    {
        // This request is not created by Get, so the user agent has to be set here too.
        Dictionary<string, string> headers = new()
        {
            ["keep-alive"] = FormatKeepAlive(settings.RequestTimeoutContent),
            ["user-agent"] = UserAgent,
        };
        return _packs.Get(
            url,
            settings.RequestTimeoutContent,
            headers,
            callback,
            downloadedBytesChangedTimeoutSeconds: noDataTimeout,
            abortOnIncorrectHeader: false
        );
    }

    /// <summary>
    /// Null does not match the pattern and counts as invalid. The ranges are those of DateTime, so
    /// a valid month can be turned into a date without an exception.
    /// </summary>
    public static bool VerifyServerTimeValid(ServerTime? time) =>
        time is { Month: >= 1 and <= 12, Year: >= 1 and <= 9999 };

    /// <summary>Returns whether a month is valid. Invalid ones are reported and left out.</summary>
    public bool ValidateContent(DailyChallengeContent content)
    {
        var problem = FindProblem(content);
        // A missing award is reported, but the month stays valid. It can be played without a cup.
        if (problem is null && content.AwardId == 0)
            Tell("award_id=0");
        if (problem is not null)
            Tell(problem);
        return problem is null;

        static void Tell(string what) =>
            DailyChallengeAnalytics.DailyChallengeError(ErrorCode.ContentIsNotValid, what, ErrorType.dc_content);
    }

    /// <summary>
    /// Returns the first problem as text for the report, or null. The date must be month_year in
    /// plain digits: "03_2024" passes, "13_2024" gives "month=13", and "300_2024" gives
    /// "dateParts[0]=300", because 300 does not fit into a byte. A missing date fails at the first
    /// check.
    /// </summary>
    private string? FindProblem(DailyChallengeContent content)
    {
        if (content.Date?.Split('_') is not [var first, var second])
            return $"date={content.Date}";
        if (!byte.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out var month))
            return $"dateParts[0]={first}";
        if (month is < 1 or > 12)
            return $"month={FormatNumber(month)}";
        if (!ushort.TryParse(second, NumberStyles.None, CultureInfo.InvariantCulture, out var year))
            return $"dateParts[1]={second}";
        if (year is < 1 or > 9999)
            return $"year={FormatNumber(year)}";
        if (string.IsNullOrEmpty(content.UpdatedAt))
            return $"updated_at={content.UpdatedAt}";
        // The path of the pack is required only if packs are downloaded, not if they are part of
        // the game.
        return string.IsNullOrEmpty(content.DcPath) && !settings.UseLocalKpk ? $"dc_path={content.DcPath}" : null;
    }

    private string UserAgent => $"{appController.Eaid}/{AppVersion}";

    /// <summary>
    /// The address is read for each request, so a change applies from the next one. Trimming avoids
    /// a double slash.
    /// </summary>
    private string GetUrl(string path) => $"{settings.Url.TrimEnd('/')}/{path}";

    /// <summary>
    /// Only prepares the call. Further headers must be added before it is passed to Send.
    /// </summary>
    private WebCall Get(string url, int timeout)
    {
        var request = new WebCall("GET", url) { TimeoutSeconds = timeout };
        request.SetRequestHeader("user-agent", UserAgent);
        return request;
    }

    private void Send(WebCall request, Action<IFallbackData> onError, DateTime started, Action onSuccess)
    {
        host.Start(Run());

        IEnumerator<Wait> Run()
        {
            request.Send();
            yield return Wait.Until(() => request.Done);
            // The request is disposed as soon as the callback returns, even if it throws.
            // Callbacks must therefore read status, headers and body at once and not keep the
            // request for later.
            using (request)
            {
                if (!request.NetworkFailed && !request.HttpFailed)
                    onSuccess();
                else
                    onError(
                        new ServerFallbackData
                        {
                            Url = request.Url,
                            Message = request.Error,
                            ServerCode = request.Status,
                            Time1s = DailyChallengeTimeManager.GetTime1s(started),
                        }
                    );
            }
        }
    }

    /// <summary>
    /// On failure, this reports the problem and calls onError before it returns false, so the
    /// caller only has to stop. True does not guarantee an object: the response can still be null,
    /// and callers have to check it.
    /// </summary>
    private bool TryRead<T>(WebCall request, ErrorCode code, Action<IFallbackData> onError, out T? response)
        where T : class
    {
        response = null;
        try
        {
            response = json.FromJson<T>(GetText(request));
            return true;
        }
        catch (Exception problem)
        {
            var (name, text) = (problem.GetType().Name, GetText(request));
            DailyChallengeAnalytics.DailyChallengeError(
                code,
                code == ErrorCode.CantParseServerTime ? $"{text}::{name}" : $"{name}::{text}",
                ErrorType.dc_content
            );
            onError(new ExceptionFallbackData(problem));
            return false;
        }
    }

    private static void AddHeaderIfSet(WebCall request, string header, string? value)
    {
        // Without a stored hash the header is left out, which makes the request unconditional.
        if (!string.IsNullOrEmpty(value))
            request.SetRequestHeader(header, value);
    }

    private static string GetText(WebCall request) =>
        request.Data is { Length: > 0 } data ? Encoding.UTF8.GetString(data) : "";

    private static string FormatKeepAlive(int seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"timeout={seconds}, max=1000");

    /// <summary>
    /// The invariant culture keeps headers and reports independent of the device's language.
    /// </summary>
    private static string FormatNumber(int number) => number.ToString(CultureInfo.InvariantCulture);
}
