using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>Cache for valid bundles on disk. A damaged bundle counts as missing. Can be used from any thread.</summary>
public sealed class KCDSCacheController(ICachedContentProvider content, ContentProblemReporter problemReporter)
{
    private readonly Files _files = World.Current.Files;

    public bool ContentCached(string relativePath) =>
        PathOf(relativePath) is { } path && content.HasContent(relativePath) && File.Exists(path);

    /// <summary>Returns a cached bundle, or null if it is missing or its checksum is wrong.</summary>
    public byte[]? GetContent(string relativePath, uint crc)
    {
        if (!ContentCached(relativePath))
            return null;
        try
        {
            if (_files.Read(PathOf(relativePath)!) is { Length: > 0 } bytes && MatchesCrc(bytes, crc))
                return bytes;
            problemReporter.Send(
                GameHandledException.read_exception,
                relativePath,
                "error on load asset bundle from file"
            );
        }
        catch (Exception problem)
        {
            problemReporter.Send(GameHandledException.read_exception, relativePath, problem.Message);
        }
        return null;
    }

    /// <summary>
    /// Saves a bundle in the cache. The file is written before it is added to the list, so that an unfinished file does
    /// not count if the game is killed.
    /// </summary>
    public bool CacheContent(string relativePath, byte[] bytes)
    {
        if (PathOf(relativePath) is not { } path)
            return false;
        try
        {
            _files.Write(path, bytes);
            content.AddContent(relativePath);
            return true;
        }
        catch (Exception problem)
        {
            problemReporter.Send(GameHandledException.write_exception, relativePath, problem.Message);
            return false;
        }
    }

    public void InvalidateCachedFile(string relativePath)
    {
        if (PathOf(relativePath) is not { } path)
            return;
        try
        {
            content.RemoveContent(relativePath);
            if (File.Exists(path))
                File.Delete(path);
        }
        catch (Exception problem)
        {
            problemReporter.Send(GameHandledException.write_exception, relativePath, problem.Message);
        }
    }

    public static bool MatchesCrc(byte[] bytes, uint crc) => crc == 0 || CrcCalculator.GetCrc(bytes) == crc;

    /// <summary>
    /// Returns the path of a cached bundle. Returns null for a path that leads out of the cache, because the service
    /// could send one.
    /// </summary>
    private string? PathOf(string relativePath)
    {
        try
        {
            return content.GetContentPath(relativePath);
        }
        catch (ArgumentException problem)
        {
            problemReporter.Send(GameHandledException.invalid_value, relativePath, problem.Message);
            return null;
        }
    }
}
