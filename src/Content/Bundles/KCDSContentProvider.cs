using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Content;

/// <summary>
/// Provides bundles from the cache on disk, or downloads them from a list of mirrors. Requests for the same bundle
/// share one download. Files are read, checked and written on other threads.
/// </summary>
public sealed class KCDSContentProvider
{
    private const string Module = "kcds";

    /// <summary>Name of the folder that contains all cached bundles.</summary>
    public const string Folder = "com.kivolane.kcds";

    /// <summary>
    /// Seconds without new data after which a request to a mirror fails, so that it does not block other requests.
    /// </summary>
    private const float MaxSilenceSeconds = 5;

    /// <summary>
    /// Seconds without new data after which a retry fails. More than for the first try, in case the network is slow.
    /// </summary>
    private const float MaxSilenceSecondsOfRetries = 10;

    private readonly World _world = World.Current;
    private readonly ContentProblemReporter _problemReporter = new(Module, "1.1.2");
    private readonly IKivoAppController _kivoAppController;
    private readonly ENetwork _network;
    private readonly KCDSCacheController _cache;
    private readonly Dictionary<string, KCDSContentRequestModel> _inProcess = [];
    private ulong _contentRequestsCreated;

    public KCDSContentProvider(
        IKivoAppController appController,
        ENetwork network,
        FileDataType contentType,
        string subfolder
    )
    {
        _kivoAppController = appController;
        _network = network;
        var files = new FileBinaryDataProvider(_world.Files, contentType, Path.Combine(Folder, subfolder));
        _cache = new(new CachedContentProvider(files, _problemReporter), _problemReporter);
    }

    /// <summary>
    /// Requests a bundle, and calls <paramref name="onSuccess"/> or <paramref name="onFailed"/> once, usually in a
    /// later frame.
    /// </summary>
    /// <param name="contentRelativePath">
    /// Path on the mirrors. A cached file is never downloaded again, so a new version needs a new path.
    /// </param>
    /// <param name="onRegister">Called with the number of the request before this method returns.</param>
    /// <param name="onSuccess">
    /// Called with the open bundle, which the caller has to release with <see cref="Bundle.Close"/>. Without this
    /// callback, the bundle is only cached.
    /// </param>
    /// <param name="crc">Expected checksum of the file. 0 accepts any.</param>
    /// <param name="cdnCollection">Addresses of the mirrors, each with a slash at the end.</param>
    /// <param name="onCached">Called when the downloaded bundle has been saved to disk.</param>
    /// <param name="timeOutSeconds">Time limit for each mirror. 0 means no limit.</param>
    public void RequestContent(
        string contentRelativePath,
        Action<ulong>? onRegister,
        Action<Bundle>? onSuccess,
        Action? onFailed,
        uint crc,
        string[]? cdnCollection,
        Action? onCached = null,
        int priority = 0,
        bool cacheAvailable = true,
        bool internetCheck = true,
        float timeOutSeconds = 0
    )
    {
        var isNew = !_inProcess.TryGetValue(contentRelativePath, out var model);
        if (isNew)
            _inProcess[contentRelativePath] = model = new(
                contentRelativePath,
                priority,
                crc,
                cdnCollection ?? [],
                internetCheck,
                timeOutSeconds
            );
        var id = ++_contentRequestsCreated;
        model!.Requests.Add(new(id, onCached, onSuccess, onFailed, cacheAvailable));
        onRegister?.Invoke(id);
        if (isNew)
            _world.Start(ProcessRequest(model));
    }

    public void InvalidateContent(string contentRelativePath) => _cache.InvalidateCachedFile(contentRelativePath);

    /// <summary>Finds the bundle and calls back every request for it, also after a failure.</summary>
    private IEnumerator<Wait> ProcessRequest(KCDSContentRequestModel model)
    {
        byte[]? bytes = null;
        yield return Wait.For(_world.Start(FindBundle(model, found => bytes = found)));
        // Removed first, so that a callback can request the same bundle again.
        _inProcess.Remove(model.ContentRelativePath);
        foreach (var request in model.Requests)
        {
            if (bytes is null)
                _world.Log.Notify(request.OnFailed, static listener => listener());
            else if (request.OnSuccess is not null)
                _world.Log.Notify(request.OnSuccess, listener => listener(_world.Assets.Open(bytes)));
        }
    }

    private IEnumerator<Wait> FindBundle(KCDSContentRequestModel model, Action<byte[]> found)
    {
        var path = model.ContentRelativePath;
        if (model.AnyRequestUsesCache() && _cache.ContentCached(path))
        {
            var kept = _world.RegisterTask(
                Task.Run(() =>
                    _cache.GetContent(path, model.Crc) is { } file && IsValidBundle(path, file, model.Crc) ? file : null
                )
            );
            yield return Wait.Until(() => kept.IsCompleted);
            if (kept.Result is { } bytes)
            {
                found(bytes);
                yield break;
            }
        }
        // A mirror that fails is moved to the end of the queue, so that all others are tried before it.
        Queue<(string Mirror, int Failures)> mirrors = new(model.CdnCollection.Select(static mirror => (mirror, 0)));
        var round = 0;
        while (mirrors.TryDequeue(out var next))
        {
            if (next.Failures > round)
                yield return WaitBeforeRetry(model, ++round);
            byte[]? bytes = null;
            ENetworkRequestFailedReason? failure = null;
            _network.Get(
                new(
                    next.Mirror + path,
                    ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
                    model.Priority,
                    Headers(),
                    data: null,
                    model.TimeOutSeconds,
                    result => bytes = result.DownloadHandler.Data,
                    result => failure = result.Reason,
                    model.InternetCheck,
                    maxSilenceSeconds: next.Failures == 0 ? MaxSilenceSeconds : MaxSilenceSecondsOfRetries,
                    retryAttempts: 0
                )
            );
            yield return Wait.Until(() => bytes is not null || failure is not null);
            if (
                failure == ENetworkRequestFailedReason.MaxRetryAttemptsAchieved
                && next.Failures < ENetworkRequestModel.DefaultRetryAttempts
            )
                mirrors.Enqueue((next.Mirror, next.Failures + 1));
            if (bytes is null)
                continue;

            var check = _world.RegisterTask(Task.Run(() => IsValidBundle(path, bytes, model.Crc)));
            yield return Wait.Until(() => check.IsCompleted);
            if (!check.Result)
                continue;

            if (model.AnyRequestUsesCache())
            {
                var write = _world.RegisterTask(Task.Run(() => _cache.CacheContent(path, bytes)));
                yield return Wait.Until(() => write.IsCompleted);
                if (write.Result)
                    foreach (var request in model.Requests.ToArray())
                        _world.Log.Notify(request.OnCached, static listener => listener());
            }
            found(bytes);
            yield break;
        }
    }

    /// <summary>
    /// Waits before all mirrors are tried again, so that the games of many players do not overload them. Does not wait
    /// if the player needs the bundle now.
    /// </summary>
    private Wait WaitBeforeRetry(KCDSContentRequestModel model, int round)
    {
        var begun = _world.Clock.RealNow;
        return Wait.Until(() =>
            !model.IsSilent() || _world.Clock.RealNow - begun >= PackDownloader.RetryDelayAfter(round - 1)
        );
    }

    private Dictionary<string, string> Headers() =>
        new() { ["user-agent"] = $"{_kivoAppController.Eaid}/{_world.Options.AppVersion}" };

    private bool IsValidBundle(string path, byte[] bytes, uint crc)
    {
        if (!KCDSCacheController.MatchesCrc(bytes, crc))
            _problemReporter.Send(GameHandledException.parse_error, path, "crc incorrect");
        else if (PackChecks.Bundle(bytes) is { } problem)
            _problemReporter.Send(GameHandledException.read_exception, path, problem);
        else
            return true;
        return false;
    }
}
