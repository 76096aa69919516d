/*
 * Turns a call for one or several resource ids into a cache read followed by a network request,
 * and hands the results to callbacks. The asynchronous public methods lead to Get, which starts
 * the ProvideResources routine and gives the caller a KAMSRequest at once. ContentLoaders and
 * PathLoaders decide whether results are bytes or file paths, so a single routine serves both
 * forms. The routine reports cached results, passes the ids to Request, and lets Deliver add each
 * download to the dictionary that the callbacks receive.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>
/// Provides resources of the content service by name: from the cache, or else over the network. Every resource is
/// reported once as received or failed. Failed ones are requested again automatically and can still be reported to the
/// retry callback. A request for several resources calls back after each one, with all that have been received so far.
/// </summary>
public sealed partial class ResourcesProvider : IResourceFiles
{
    private readonly World _world = World.Current;
    private readonly KAMSServerLink _serverLink;
    private readonly CacheController _cache;
    /// <summary>
    /// Number of the last request that Get created. It is raised before use, so the first request
    /// gets 1.
    /// </summary>
    private ulong _requestsCreated;

    public ResourcesProvider(
        KAMSServerLink serverLink,
        IJsonProvider jsonProvider,
        IRequestsHeadersProvider requestsHeadersProvider,
        IBinarySerializer binarySerializer,
        int requestsQueueSize = 4
    )
    {
        _serverLink = serverLink;
        _jsonProvider = jsonProvider;
        _headers = requestsHeadersProvider;
        _binarySerializer = binarySerializer;
        _maxConcurrentRequests = requestsQueueSize;
        _cache = new(jsonProvider, _problemReporter);
        _routineHost = KAMSRoutineHost.Create();
        _web = new(_routineHost);
        _internet = new(serverLink);
        // The cache, routine host, web and internet objects must be assigned before this line,
        // because they are passed on here and would otherwise be null.
        _coord = new(
            _web,
            serverLink,
            _cache,
            jsonProvider,
            _internet,
            _routineHost,
            requestsHeadersProvider,
            _problemReporter
        );
        _coord.OnCDNsUpdated += SendWaiting;
    }

    public bool IsResourceCached(string resourceId) => _cache.IsResourceCached(resourceId);

    public void InvalidateResource(string resourceId) => _cache.ClearCachedResource(resourceId);

    public KAMSRequest GetResourceAsBytesArray(
        string resourceId,
        Action<byte[]> onSuccess,
        Action onFailed,
        int priority = 0
    ) => GetResourceAsBytesArray(resourceId, onSuccess, onFailed, null, priority);

    /// <summary>
    /// Wraps the id in an array of one and unwraps the result. Indexing the dictionary cannot miss:
    /// onSuccess runs only when something was found, and this is the only id that was asked for.
    /// </summary>
    public KAMSRequest GetResourceAsBytesArray(
        string resourceId,
        Action<byte[]> onSuccess,
        Action onFailed,
        Action<byte[]>? onRetrySuccess,
        int priority = 0
    ) =>
        Get(
            [resourceId],
            ContentLoaders,
            found => onSuccess(found[resourceId]),
            _ => onFailed(),
            found => onRetrySuccess?.Invoke(found[resourceId]),
            priority
        );

    public KAMSRequest GetResourcesAsBytesArrays(
        string[] resourcesId,
        Action<IReadOnlyDictionary<string, byte[]>> onSuccess,
        Action<string[]> onFailed,
        int priority = 0
    ) => GetResourcesAsBytesArrays(resourcesId, onSuccess, onFailed, null, priority);

    public KAMSRequest GetResourcesAsBytesArrays(
        string[] resourcesId,
        Action<IReadOnlyDictionary<string, byte[]>> onSuccess,
        Action<string[]> onFailed,
        Action<IReadOnlyDictionary<string, byte[]>>? onRetrySuccess,
        int priority = 0
    ) => Get(resourcesId, ContentLoaders, onSuccess, onFailed, onRetrySuccess, priority);

    /// <summary>
    /// Answers from the cache at once, then requests the resource without callbacks. The id is
    /// marked as already provided even if it is not cached, because this caller can receive nothing
    /// later. After false, it has to ask again.
    /// </summary>
    public bool GetResourcePath(string resourceId, out string? resourcePath)
    {
        var isCached = _cache.ProvideResourcePath(resourceId, out resourcePath);
        Request(new([resourceId], priority: 0, alreadyProvided: [resourceId]));
        return isCached;
    }

    public KAMSRequest GetResourcePathAsync(
        string resourceId,
        Action<string> onSuccess,
        Action onFailed,
        int priority = 0
    ) => GetResourcePathAsync(resourceId, onSuccess, onFailed, null, priority);

    public KAMSRequest GetResourcePathAsync(
        string resourceId,
        Action<string> onSuccess,
        Action onFailed,
        Action<string>? onRetrySuccess,
        int priority = 0
    ) =>
        Get(
            [resourceId],
            PathLoaders,
            found => onSuccess(found[resourceId]),
            _ => onFailed(),
            found => onRetrySuccess?.Invoke(found[resourceId]),
            priority
        );

    public KAMSRequest GetResourcesPathsAsync(
        string[] resourcesId,
        Action<IReadOnlyDictionary<string, string>> onSuccess,
        Action<string[]> onFailed,
        int priority = 0
    ) => GetResourcesPathsAsync(resourcesId, onSuccess, onFailed, null, priority);

    public KAMSRequest GetResourcesPathsAsync(
        string[] resourcesId,
        Action<IReadOnlyDictionary<string, string>> onSuccess,
        Action<string[]> onFailed,
        Action<IReadOnlyDictionary<string, string>>? onRetrySuccess,
        int priority = 0
    ) => Get(resourcesId, PathLoaders, onSuccess, onFailed, onRetrySuccess, priority);

    /// <summary>
    /// Implemented explicitly because the public method returns a KAMSRequest and the interface
    /// method returns nothing. The request object is dropped here.
    /// </summary>
    void IResourceFiles.GetResourcePathAsync(
        string resourceId,
        Action<string> onSuccess,
        Action onFailed,
        Action<string> onRetrySuccess,
        int priority
    ) => GetResourcePathAsync(resourceId, onSuccess, onFailed, onRetrySuccess, priority);

    /// <summary>
    /// Replaces the default of the interface, which would ask for a path and then read that file.
    /// Here the bytes come straight from the cache or the download.
    /// </summary>
    void IResourceFiles.GetResourceAsBytesArray(
        string resourceId,
        Action<byte[]> onSuccess,
        Action onFailed,
        int priority
    ) => GetResourceAsBytesArray(resourceId, onSuccess, onFailed, priority);

    /// <summary>Functions that return resources in the form that the caller needs: as bytes or as paths.</summary>
    /// <param name="FromCache">Returns the cached resources. Can end in a later frame.</param>
    /// <param name="FromDownload">Returns a downloaded resource, or null if it is not available in this form.</param>
    private sealed record ResourceLoaders<T>(
        Func<string[], Task<Dictionary<string, T>>> FromCache,
        Func<string, byte[], T?> FromDownload
    )
        where T : class;

    /// <summary>
    /// The cache is read in Task.Run, so that file access does not block the calling thread. A
    /// download already has the needed form and is returned unchanged.
    /// </summary>
    private ResourceLoaders<byte[]> ContentLoaders =>
        new(
            ids => _world.RegisterTask(Task.Run(() => Collect(ids, _cache.ReadResource))),
            static (_, content) => content
        );

    /// <summary>
    /// Returns resources as paths. Checks the files first, because callers read them without a check.
    /// </summary>
    private ResourceLoaders<string> PathLoaders =>
        new(
            ids =>
                _world.RegisterTask(
                    Task.Run(() => Collect(ids, id => _cache.ReadResource(id) is null ? null : PathOf(id)))
                ),
            (id, _) => PathOf(id)
        );

    /// <summary>
    /// Turns a failed lookup into null, the value by which Collect and Deliver recognise a missing
    /// resource.
    /// </summary>
    private string? PathOf(string id) => _cache.ProvideResourcePath(id, out var path) ? path : null;

    /// <summary>
    /// Leaves out ids for which find returns null, so the result can be smaller than ids: with
    /// three ids and one missing, it has two entries. ProvideResources relies on this to detect
    /// gaps.
    /// </summary>
    private static Dictionary<string, T> Collect<T>(string[] ids, Func<string, T?> find)
        where T : class
    {
        var found = new Dictionary<string, T>();
        foreach (var id in ids)
            if (find(id) is { } resource)
                found[id] = resource;
        return found;
    }

    /// <summary>
    /// Removes duplicate ids first, because completeness is judged by comparing their number with
    /// the number of dictionary entries. With "a", "b", "a", two entries would never match three
    /// ids.
    /// </summary>
    private KAMSRequest Get<T>(
        string[] ids,
        ResourceLoaders<T> loaders,
        Action<IReadOnlyDictionary<string, T>> onSuccess,
        Action<string[]> onFailed,
        Action<IReadOnlyDictionary<string, T>>? onRetrySuccess,
        int priority
    )
        where T : class
    {
        var request = new KAMSRequest(++_requestsCreated);
        _routineHost.Start(
            ProvideResources([.. ids.Distinct()], loaders, onSuccess, onFailed, onRetrySuccess, priority, request)
        );
        return request;
    }

    private IEnumerator<Wait> ProvideResources<T>(
        string[] ids,
        ResourceLoaders<T> loaders,
        Action<IReadOnlyDictionary<string, T>> onSuccess,
        Action<string[]> onFailed,
        Action<IReadOnlyDictionary<string, T>>? onRetrySuccess,
        int priority,
        KAMSRequest request
    )
        where T : class
    {
        var cache = loaders.FromCache(ids);
        // A positive timeout sets the moment when waiting for the cache ends: 5 at clock time 100
        // gives 105. With zero or less, only the end of the read stops the wait.
        var late = _serverLink.GetTimeout() is > 0 and var limit ? _world.Clock.Now + limit : double.MaxValue;
        yield return Wait.Until(() => cache.IsCompleted || _world.Clock.Now > late);
        // A read that failed or is late counts as an empty cache, so everything is downloaded.
        // Checking the state first matters, because Result would throw after a failure and block
        // while the read is running.
        var found = cache.IsCompletedSuccessfully ? cache.Result : [];

        var isComplete = found.Count == ids.Length;
        // Progress is raised here because the request object is not passed on when all resources
        // are cached.
        if (isComplete)
            request.RaiseProgress(100);
        // A partial result is reported without waiting for the rest. With two of three ids cached,
        // listeners get two entries now and three after the last download.
        if (found.Count > 0)
            _world.Log.Notify(onSuccess, listener => listener(found));
        // Sends a request even if all resources are cached, to download newer versions for the next time.
        Request(
            isComplete
                ? new(ids, priority, alreadyProvided: ids)
                : new(ids, priority, alreadyProvided: found.Keys)
                {
                    OnReceived = (id, content) => Deliver(id, content, onSuccess),
                    OnFailed = onFailed,
                    OnRetryReceived = (id, content) => Deliver(id, content, onRetrySuccess),
                    KAMSRequest = request,
                }
        );

        // Adds to the same dictionary that earlier callbacks received, so a caller that kept it
        // sees it grow. First deliveries and retries share it.
        void Deliver(string id, byte[] content, Action<IReadOnlyDictionary<string, T>>? listeners)
        {
            if (loaders.FromDownload(id, content) is { } resource)
            {
                found[id] = resource;
                listeners?.Invoke(found);
            }
            else
            {
                _problemReporter.Send(GameHandledException.invalid_value, id, "Not path for resource");
                // Only a first delivery reports the failure to the caller. A retry follows a
                // failure that onFailed has already been told about.
                if (listeners == onSuccess)
                    onFailed([id]);
            }
        }
    }
}
