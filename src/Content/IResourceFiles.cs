using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Files of the content service, which are downloaded when needed and then cached on the device.</summary>
public interface IResourceFiles
{
    /// <summary>Returns whether the file is cached on the device. Sends no request.</summary>
    bool IsResourceCached(string resourceId);

    /// <summary>
    /// Returns the path of the cached file, if there is one. Also downloads a newer version in the background for the
    /// next time.
    /// </summary>
    bool GetResourcePath(string resourceId, out string? resourcePath);

    /// <summary>
    /// Provides the path of a file, and downloads it if necessary. Failed downloads are repeated automatically, and
    /// then call <paramref name="onRetrySuccess"/>.
    /// </summary>
    void GetResourcePathAsync(
        string resourceId,
        Action<string> onSuccess,
        Action onFailed,
        Action<string> onRetrySuccess,
        int priority
    );

    /// <summary>Provides the content of a file, and downloads it if necessary.</summary>
    void GetResourceAsBytesArray(string resourceId, Action<byte[]> onSuccess, Action onFailed, int priority)
    {
        GetResourcePathAsync(resourceId, Read, onFailed, static _ => { }, priority);

        void Read(string path)
        {
            if (World.Current.Files.Read(path) is { } bytes)
                onSuccess(bytes);
            else
                onFailed();
        }
    }

    /// <summary>Deletes a cached file that is damaged, so that it is downloaded again.</summary>
    void InvalidateResource(string resourceId);
}
