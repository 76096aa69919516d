/*
 * Turns each request into one POST with the cached versions, then downloads what the service lists
 * as changed and reads the rest from the cache. Request finishes a request at once, sends it, or
 * puts it into the waiting list. Send takes a slot, and ProcessRequest runs FetchChanges, frees
 * the slot and lets waiting requests follow. FinishRequest reports the outcome and starts delayed
 * retries for what is still missing. No lock guards the slot count, the waiting list or the
 * retries, so they must stay on the thread that runs the routines.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.Content;

/// <summary>
/// This part sends requests. It asks the service which resources have changed since the cached versions, and downloads
/// those. Only a few requests run at the same time, and the others wait.
/// </summary>
public sealed partial class ResourcesProvider
{
    private const string ContentApi = "content";

    /// <summary>
    /// Status codes of failed requests that are not repeated. 200 is among them, because a response can also fail after
    /// its status was received.
    /// </summary>
    private static readonly string[] SkipCodes = ["200", "304", "404"];

    private readonly ContentProblemReporter _problemReporter = new("KAMS", "1.3.4");
    private readonly IJsonProvider _jsonProvider;
    private readonly IRequestsHeadersProvider _headers;
    private readonly IBinarySerializer _binarySerializer;
    private readonly int _maxConcurrentRequests;
    private readonly KAMSRoutineHost _routineHost;
    private readonly EngineWebRequestProvider _web;
    private readonly InternetStateProvider _internet;
    private readonly CoordController _coord;
    private readonly List<RequestResourceModel> _waiting = [];
    /// <summary>
    /// Keyed by the missing ids joined with an underscore: a retry of a and b is stored under a_b.
    /// </summary>
    private readonly Dictionary<string, Routine?> _retries = [];
    private int _inProcess;

    /// <summary>
    /// A limit of 0 or less allows any number of requests. With a limit of 2, a third request
    /// waits.
    /// </summary>
    private bool HasFreeSlot => _maxConcurrentRequests <= 0 || _inProcess < _maxConcurrentRequests;

    private void Request(RequestResourceModel request)
    {
        request.KAMSRequest?.RaiseProgress(1);
        // Silent requests come from Retry, which can be stored under the same key. Stopping it
        // here would end the routine that waits for this very request.
        if (!request.IsSilent)
            StopRetries(request.Key);
        if (!_internet.HasInternet())
            FinishRequest(request);
        else if (_coord.HasCDNs && HasFreeSlot)
            Send(request);
        else
        {
            _waiting.Add(request);
            if (_serverLink.GetTimeout() > 0)
                _routineHost.Start(EndAfterTimeout(request));
            // Asks at once instead of waiting for the next delayed attempt, because nothing can be
            // downloaded without mirrors.
            if (!_coord.HasCDNs)
                _coord.ResetRequestCoordCooldown();
        }
    }

    private IEnumerator<Wait> EndAfterTimeout(RequestResourceModel request)
    {
        yield return Wait.Seconds(_serverLink.GetTimeout());
        // Remove returns false if SendWaiting has already taken the request, so it is not finished
        // twice.
        if (_waiting.Remove(request))
            FinishRequest(request);
    }

    private void SendWaiting()
    {
        // Send raises the slot count before it returns, so the condition changes with each pass.
        // With a limit of 3, one running request and five waiting, two are sent.
        while (_waiting.Count > 0 && _coord.HasCDNs && HasFreeSlot)
        {
            // Among requests with the same priority, this is the one that was added first.
            var next = _waiting.MaxBy(request => request.Priority)!;
            _waiting.Remove(next);
            Send(next);
        }
    }

    private void Send(RequestResourceModel request)
    {
        request.KAMSRequest?.RaiseProgress(3);
        _inProcess++;
        _routineHost.Start(ProcessRequest(request));
    }

    /// <summary>Processes a request, and starts the next one even if this one fails.</summary>
    private IEnumerator<Wait> ProcessRequest(RequestResourceModel request)
    {
        yield return Wait.For(_routineHost.Start(FetchChanges(request)));
        // Must come before SendWaiting. With a limit of 1, the slot would otherwise still look
        // taken and the waiting requests would stay in the list.
        _inProcess--;
        FinishRequest(request);
        SendWaiting();
    }

    private void FinishRequest(RequestResourceModel request)
    {
        request.Finish();
        // Checks the ids to retry, not the unanswered ones: a resource already provided from the
        // cache cannot fail, but its newer version is still tried again.
        if (!request.IsSilent && request.IdsToRetry is { Length: > 0 } missing)
            StartRetries(missing, request);
    }

    private IEnumerator<Wait> FetchChanges(RequestResourceModel request)
    {
        // ReadETag reads and may hash the whole file, so this runs as a separate task.
        var tags = _world.RegisterTask(
            Task.Run(() => request.ResourcesId.Select(id => new JProperty(id, _cache.ReadETag(id))).ToArray())
        );
        yield return Wait.Until(() => tags.IsCompleted);

        WebRequestResponse? manifest = null;
        // The ids must be distinct, because JObject throws when a property name is added twice.
        var body = _binarySerializer.Serialize(new JObject(tags.Result).ToString(Formatting.None));
        _web.Post(_serverLink.GetLink() + ContentApi, _serverLink.GetTimeout(), ManifestHeaders(), body, response =>
            manifest = response
        );
        yield return Wait.Until(() => manifest is not null);
        if (ReadManifest(manifest!, request) is not { } changed)
            yield break;

        request.KAMSRequest?.RaiseProgress(6);
        // The running request can replace the mirrors, and Download should start with the new
        // ones.
        yield return Wait.Until(() => !_coord.IsRequesting);
        foreach (var resource in changed.Values)
            yield return Wait.For(_routineHost.Start(Download(resource, request)));

        // Resources that the service does not list are up to date, or unknown to it.
        string[] others = [.. request.ResourcesId.Where(id => !changed.ContainsKey(id))];
        // Resources that the caller already has from the cache are not read again. They only lose
        // their retry below.
        string[] owed = [.. others.Where(request.IsUnanswered)];
        if (others.Length == 0)
            yield break;
        var kept = _world.RegisterTask(
            Task.Run(() =>
            {
                // With 0, RemoveExpired leaves the file alone at later starts.
                foreach (var id in others)
                    _cache.UpdateResourceExpirationSeconds(id, 0);
                return Collect(owed, _cache.ReadResource);
            })
        );
        yield return Wait.Until(() => kept.IsCompleted);
        foreach (var id in others)
        {
            // An owed id without readable content is not retried either. It stays unanswered, so
            // Finish passes it to OnFailed.
            request.ExcludeFromRetry(id);
            if (kept.Result.TryGetValue(id, out var content))
                request.ReportReceived(id, content);
        }
    }

    private Dictionary<string, string> ManifestHeaders()
    {
        var headers = CoordController.ConnectionHeaders(_headers);
        headers["x-kivo-ram"] = _headers.RAM > 0 ? _headers.RAM.ToString(CultureInfo.InvariantCulture) : "";
        headers["x-kivo-eaid"] = _headers.EAID;
        headers["x-kivo-euid"] = _headers.EUID;
        headers["x-kivo-platform"] = _headers.Platform;
        headers["x-kivo-app-version"] = _headers.AppVersion;
        headers["x-kivo-screen-resolution"] = _headers.ScreenResolution;
        headers["x-kivo-locale"] = _headers.Locale;
        headers["x-kivo-status"] = _headers.Status;
        headers["Content-Type"] = "application/json";
        // Empty values are left out, such as the memory size when it is not positive.
        return headers.Where(header => !string.IsNullOrEmpty(header.Value)).ToDictionary();
    }

    /// <summary>
    /// Returns the changed resources among the requested ones, or null if the response cannot be used.
    /// </summary>
    private Dictionary<string, ResourceResponseModel>? ReadManifest(
        WebRequestResponse response,
        RequestResourceModel request
    )
    {
        if (!response.Success)
        {
            // With 404, for example, nothing is retried, but unanswered ids still fail. Other
            // codes leave the ids open for a retry.
            if (SkipCodes.Contains(response.GetHeader("responseCode")))
                Array.ForEach(request.ResourcesId, request.ExcludeFromRetry);
            return null;
        }
        try
        {
            var changed = _jsonProvider.FromJson<ResourceResponseModel[]>(
                _binarySerializer.Deserialize(response.Bytes, "")
            ) ?? throw new InvalidDataException("The response is empty");
            // Drops incomplete entries and ids that were not requested. DistinctBy keeps the first
            // of several entries with one id, because ToDictionary would throw on the second.
            return changed
                .Where(resource =>
                    resource is { ResourceId: not null, Url: not null }
                    && request.ResourcesId.Contains(resource.ResourceId)
                )
                .DistinctBy(resource => resource.ResourceId)
                .ToDictionary(resource => resource.ResourceId!);
        }
        catch (Exception problem)
        {
            _problemReporter.Send(
                GameHandledException.parse_error,
                string.Join(", ", request.ResourcesId),
                problem.Message
            );
            return null;
        }
    }

    private IEnumerator<Wait> Download(ResourceResponseModel resource, RequestResourceModel request)
    {
        var url = "";
        WebRequestResponse? response = null;
        // CoordController replaces this list and does not change it in place, so the loop can
        // continue over the old one while new mirrors arrive.
        foreach (var mirror in _coord.CDNs)
        {
            url = $"{mirror.TrimEnd('/')}/{resource.Url!.TrimStart('/')}";
            // Without this, the answer of the previous mirror would end the wait below
            // immediately.
            response = null;
            var download = _web.Get(
                url,
                _serverLink.GetTimeout(),
                answer => response = answer,
                _serverLink.GetRequestStartedTimeOutSeconds(),
                _serverLink.GetRequestDoesntProgressTimeOutSeconds()
            );
            while (response is null)
            {
                // Each file counts from the start, but RaiseProgress ignores lower values. After
                // one file reaches 60, the next one shows nothing until it passes 60.
                request.KAMSRequest?.RaiseProgress((int)(download!.DownloadProgress * 100));
                yield return Wait.NextFrame;
            }
            if (!response.Success || response.Bytes is not { Length: > 0 } content || response.IsHtmlPage)
                continue;

            var kept = _world.RegisterTask(
                Task.Run(() =>
                    CacheController.MatchesETag(content, resource.ETag)
                    && (
                        // Content that cannot be saved can still be used.
                        _cache.CacheResource(resource.ResourceId!, content, resource.ETag, resource.ExpirationSeconds)
                        || true
                    )
                )
            );
            yield return Wait.Until(() => kept.IsCompleted);
            // False means that the hash does not match, so the next mirror is tried.
            if (!kept.Result)
                continue;
            request.ReportReceived(resource.ResourceId!, content);
            yield break;
        }
        _problemReporter.Send(
            GameHandledException.download_error,
            url,
            response is { ServerTimedOut: true } ? "Server timedOut error on download file " : "Error on download file "
        );
        // Only the last mirror's answer counts here. A successful response with a wrong hash does
        // not exclude the resource, so it is requested again later.
        if (response is { Success: false } && SkipCodes.Contains(response.GetHeader("responseCode")))
            request.ExcludeFromRetry(resource.ResourceId!);
    }

    private void StartRetries(string[] ids, RequestResourceModel failed)
    {
        var key = string.Join('_', ids);
        // Comes before the assignment, which would otherwise drop the reference to a running retry
        // that nobody could stop any more.
        StopRetries(key);
        _retries[key] = _routineHost.Start(Retry(ids, failed));
    }

    private void StopRetries(string key)
    {
        if (_retries.Remove(key, out var running))
            running?.Stop();
    }

    private IEnumerator<Wait> Retry(string[] ids, RequestResourceModel failed)
    {
        // One attempt per delay, and none if there are no delays.
        foreach (var delay in _serverLink.GetRequestDelays() ?? [])
        {
            yield return Wait.Seconds(delay);
            var again = new RequestResourceModel(ids, failed.Priority)
            {
                IsSilent = true,
                OnReceived = failed.OnRetryReceived,
            };
            Request(again);
            yield return Wait.Until(() => again.HasFinished);
            // The next attempt asks only for what is still missing: if a and b were requested and
            // a arrived, only b remains.
            ids = again.IdsToRetry;
            if (ids.Length == 0)
                yield break;
        }
    }
}
