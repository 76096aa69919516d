using System.Security.Cryptography;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>What a mirror had.</summary>
/// <param name="Problem">Why it is no pack; null for a whole one.</param>
public sealed record PackResponse(string Url, WebRequestResponse Response, string? Problem)
{
    public byte[]? Pack => Problem is null ? Response.Bytes : null;

    /// <summary>The mirror has said nothing, or has fallen silent in the middle: another one may well be there.</summary>
    public bool IsConnectionFailure => Response.ClientTimedOut || Response.Code <= 0;

    /// <param name="seconds">How long it has taken.</param>
    public ServerFallbackData ToFailure(int seconds = 0) => new() { Url = Url, Message = Problem, ServerCode = (int)Response.Code, Time1s = seconds };
}

/// <param name="silence">So many seconds without a new byte are a failure.</param>
public delegate WebRequest? PackRequest(string url, float silence, Action<WebRequestResponse> callback);

/// <summary>
/// Fetches packs for a shelf. One that comes damaged is a failure like any other, and after each failure the next try waits longer.
/// </summary>
/// <param name="host">All that is on its way ends with it.</param>
/// <param name="request">Asks for an address and calls back once.</param>
public sealed class PackDownloader(Component host, PackCache shelf, PackRequest request)
{
    private const float MinSilenceLimit = 3, MaxSilenceLimit = 10;
    private const int DigestLength = 2 * SHA256.HashSizeInBytes;
    private static readonly int[] _retryDelays = [30, 60, 120, 300];

    private float _silenceLimit = MinSilenceLimit;
    private Routine? _check, _retry;

    /// <summary>So many failures have a wait of their own. Who gives up, does so after the next one.</summary>
    public static int RetryDelayCount => _retryDelays.Length;

    /// <summary>The next try is still to come.</summary>
    public bool IsRetryPending => _retry is { Running: true };

    /// <summary>In seconds, the longest for all that follow.</summary>
    /// <param name="failures">So many came before this one.</param>
    public static int RetryDelayAfter(int failures) => _retryDelays[Math.Min(failures, _retryDelays.Length - 1)];

    /// <summary>
    /// Asks one mirror, once. What comes is looked at on another thread. A download that gets no further for a while is given up, and the next one has
    /// more time: perhaps no mirror is dead, and only the network slow.
    /// </summary>
    /// <param name="name">What the pack is called on the shelf.</param>
    /// <param name="size">In bytes; 0 if nobody has said it.</param>
    public WebRequest? Download(string mirror, string path, string name, Action<PackResponse> done, long size = 0)
    {
        var url = $"{mirror.TrimEnd('/')}/{path.TrimStart('/')}";
        return request(url, _silenceLimit, answer =>
        {
            if (answer.ClientTimedOut) _silenceLimit = MathF.Min(2 * _silenceLimit, MaxSilenceLimit);
            if (!answer.Success || answer.Bytes is not { } pack) done(new(url, answer, answer.Error ?? "nothing came"));
            else if (size > 0 && pack.Length != size) done(new(url, answer, $"The pack has {pack.Length} bytes and not {size}"));
            else _check = host.Start(Check(pack, problem => done(new(url, answer, problem))));
        });

        IEnumerator<Wait> Check(byte[] pack, Action<string?> checkedFor)
        {
            var check = host.World.Awaited(Task.Run(() => MatchesDigestInPath(path, pack) ? shelf.FindProblem(name, pack) : "These are not the bytes that the address names"));
            yield return Wait.Until(() => check.IsCompleted);
            if (check.Result is { } problem) host.World.Log.WarnOnce($"{url} {problem}", $"{url}: {problem}");
            checkedFor(check.Result);
        }
    }

    /// <summary>The first folder of an address may be the digest of what lies there. One wrong byte in a pack's index is found in no other way.</summary>
    private static bool MatchesDigestInPath(string path, byte[] pack) =>
        path.TrimStart('/').Split('/')[0] is not { Length: DigestLength } digest || !digest.All(char.IsAsciiHexDigit)
            || digest.Equals(Convert.ToHexString(SHA256.HashData(pack)), StringComparison.OrdinalIgnoreCase);

    /// <summary>After a while, and only for the last one who asks.</summary>
    public void RetryLater(int failures, Action tryIt)
    {
        CancelRetry();
        _retry = host.InvokeAction(tryIt, RetryDelayAfter(failures), isRealTime: true);
    }

    public void CancelRetry() => _retry?.Stop();

    /// <summary>Nobody hears any more of what has come.</summary>
    public void Stop()
    {
        CancelRetry();
        _check?.Stop();
    }
}
