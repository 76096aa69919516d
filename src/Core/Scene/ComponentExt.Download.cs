using KivoChess.Engine;

namespace KivoChess.Core;

public static partial class ComponentExt
{
    /// <summary>
    /// Downloads a page. After a success, <paramref name="onComplete"/> has to dispose of the request.
    /// </summary>
    public static Routine? Download(
        this Component behaviour,
        string url,
        int timeOut,
        Action<float>? onProgress,
        Action<string?>? onError,
        Action<WebCall>? onComplete
    ) => behaviour.Start(Fetch(url, timeOut, onProgress, onError, onComplete));

    private static IEnumerator<Wait> Fetch(
        string url,
        int timeOut,
        Action<float>? onProgress,
        Action<string?>? onError,
        Action<WebCall>? onComplete
    )
    {
        var request = new WebCall("GET", url) { TimeoutSeconds = timeOut };
        var isHandedOver = false;
        try
        {
            request.SetRequestHeader("keep-alive", "timeout=5, max=1000");
            request.Send();
            while (!request.Done)
            {
                onProgress?.Invoke(request.Progress);
                yield return Wait.NextFrame;
            }
            if (!string.IsNullOrEmpty(request.Error))
                onError?.Invoke(request.Error);
            else if (onComplete is not null)
            {
                isHandedOver = true;
                onComplete(request);
            }
            yield return Wait.NextFrame;
        }
        finally
        {
            if (!isHandedOver)
                request.Dispose();
        }
    }
}
