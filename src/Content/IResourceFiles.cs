using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Files that the game's content service offers and the device keeps once they were fetched.</summary>
public interface IResourceFiles
{
    /// <summary>Whether the file lies on the device. Asks nobody else.</summary>
    bool IsResourceCached(string resourceId);

    /// <summary>Where the kept file lies, if there is one; a newer one is fetched in the background for the next time.</summary>
    bool GetResourcePath(string resourceId, out string? resourcePath);

    /// <summary>Fetches the file if need be. After a failure it is tried again silently, and may still arrive.</summary>
    void GetResourcePathAsync(string resourceId, Action<string> onSuccess, Action onFailed, Action<string> onRetrySuccess, int priority);

    /// <summary>What is in the file, fetched if need be.</summary>
    void GetResourceAsBytesArray(string resourceId, Action<byte[]> onSuccess, Action onFailed, int priority)
    {
        GetResourcePathAsync(resourceId, Read, onFailed, static _ => { }, priority);

        void Read(string path)
        {
            if (World.Current.Files.Read(path) is { } bytes) onSuccess(bytes);
            else onFailed();
        }
    }

    /// <summary>Throws the kept file away: it is damaged, and has to be fetched again.</summary>
    void InvalidateResource(string resourceId);
}
