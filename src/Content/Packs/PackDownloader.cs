using System.Security.Cryptography;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Response of a mirror to the request for a pack.</summary>
/// <param name="Problem">Reason why the pack cannot be used, or null if it is valid.</param>
public sealed record PackResponse(string Url, WebRequestResponse Response, string? Problem)
{
    public byte[]? Pack => Problem is null ? Response.Bytes : null;

    /// <summary>Whether the mirror did not respond, or stopped sending. Another mirror may still work.</summary>
    public bool IsConnectionFailure => Response.ClientTimedOut || Response.Code <= 0;

    /// <param name="seconds">Duration of the request.</param>
    public ServerFallbackData ToFailure(int seconds = 0) =>
        new()
        {
            Url = Url,
            Message = Problem,
            ServerCode = (int)Response.Code,
            Time1s = seconds,
        };
}

/// <param name="noDataTimeout">Seconds without new data after which the request fails.</param>
public delegate WebRequest? PackRequest(string url, float noDataTimeout, Action<WebRequestResponse> callback);

/// <summary>
/// Downloads packs for a <see cref="PackCache"/>. A damaged pack counts as a failure. The delay before the next try
/// increases with each failure.
/// </summary>
/// <param name="host">All downloads end when this component is destroyed.</param>
/// <param name="request">Sends a request and calls back once.</param>
public sealed class PackDownloader(Component host, PackCache cache, PackRequest request)
{
    private const float MinNoDataTimeout = 3;
    private const float MaxNoDataTimeout = 10;
    private const int DigestLength = 2 * SHA256.HashSizeInBytes;
    private static readonly int[] _retryDelays = [30, 60, 120, 300];

    private float _noDataTimeout = MinNoDataTimeout;
    private Routine? _checkRoutine;
    private Routine? _retry;

    /// <summary>
    /// Number of different delays between tries. Callers can use it as the maximum number of retries.
    /// </summary>
    public static int RetryDelayCount => _retryDelays.Length;

    public bool IsRetryPending => _retry is { Running: true };

    /// <summary>Returns the delay before the next try, in seconds.</summary>
    /// <param name="failures">Number of earlier failures.</param>
    public static int RetryDelayAfter(int failures) => _retryDelays[Math.Min(failures, _retryDelays.Length - 1)];

    /// <summary>
    /// Requests a pack from one mirror, once. Checks it on another thread. If no data comes for too long, the download
    /// fails, and later ones get more time, because the network may only be slow.
    /// </summary>
    /// <param name="name">Name of the pack in the cache.</param>
    /// <param name="size">Expected size in bytes, or 0 if it is unknown.</param>
    public WebRequest? Download(string mirror, string path, string name, Action<PackResponse> done, long size = 0)
    {
        var url = $"{mirror.TrimEnd('/')}/{path.TrimStart('/')}";
        return request(url, _noDataTimeout, answer =>
        {
            if (answer.ClientTimedOut)
                _noDataTimeout = MathF.Min(2 * _noDataTimeout, MaxNoDataTimeout);
            if (!answer.Success || answer.Bytes is not { } pack)
                done(new(url, answer, answer.Error ?? "The response is empty"));
            else if (size > 0 && pack.Length != size)
                done(new(url, answer, $"The pack has {pack.Length} bytes instead of {size}"));
            else
                _checkRoutine = host.Start(Check(pack, problem => done(new(url, answer, problem))));
        });

        IEnumerator<Wait> Check(byte[] pack, Action<string?> checkedFor)
        {
            var check = host.World.RegisterTask(
                Task.Run(() =>
                    MatchesDigestInPath(path, pack)
                        ? cache.FindProblem(name, pack)
                        : "The pack does not match the digest in its address"
                )
            );
            yield return Wait.Until(() => check.IsCompleted);
            if (check.Result is { } problem)
                host.World.Log.WarnOnce($"{url} {problem}", $"{url}: {problem}");
            checkedFor(check.Result);
        }
    }

    /// <summary>
    /// Returns false if the path begins with a SHA-256 hash and the pack has another one. This finds even a single
    /// wrong byte.
    /// </summary>
    private static bool MatchesDigestInPath(string path, byte[] pack) =>
        path.TrimStart('/').Split('/')[0] is not { Length: DigestLength } digest
        || !digest.All(char.IsAsciiHexDigit)
        || digest.Equals(Convert.ToHexString(SHA256.HashData(pack)), StringComparison.OrdinalIgnoreCase);

    /// <summary>Runs an action after the delay for this number of failures. Replaces an earlier retry.</summary>
    public void RetryLater(int failures, Action tryIt)
    {
        CancelRetry();
        _retry = host.InvokeAction(tryIt, RetryDelayAfter(failures), isRealTime: true);
    }

    public void CancelRetry() => _retry?.Stop();

    /// <summary>Cancels the retry and the check of a downloaded pack, so that no callback runs.</summary>
    public void Stop()
    {
        CancelRetry();
        _checkRoutine?.Stop();
    }
}
