using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>The kept bundles. Only whole ones are ever put here, and a damaged one counts as missing. Callable from any thread.</summary>
public sealed class KCDSCacheController(ICachedContentProvider content, ContentProblems problems)
{
    private readonly Files _files = World.Current.Files;

    public bool ContentCached(string relativePath) => PathOf(relativePath) is { } path && content.HasContent(relativePath) && File.Exists(path);

    /// <summary>Null if it isn't there, or no longer what it was.</summary>
    public byte[]? GetContent(string relativePath, uint crc)
    {
        if (!ContentCached(relativePath)) return null;
        try
        {
            if (_files.Read(PathOf(relativePath)!) is { Length: > 0 } bytes && MatchesCrc(bytes, crc)) return bytes;
            problems.Send(GameHandledException.read_exception, relativePath, "error on load asset bundle from file");
        }
        catch (Exception problem) { problems.Send(GameHandledException.read_exception, relativePath, problem.Message); }
        return null;
    }

    /// <summary>The file first, then its place in the list: what a killed run leaves half done does not count.</summary>
    public bool CacheContent(string relativePath, byte[] bytes)
    {
        if (PathOf(relativePath) is not { } path) return false;
        try
        {
            _files.Write(path, bytes);
            content.AddContent(relativePath);
            return true;
        }
        catch (Exception problem)
        {
            problems.Send(GameHandledException.write_exception, relativePath, problem.Message);
            return false;
        }
    }

    public void InvalidateCachedFile(string relativePath)
    {
        if (PathOf(relativePath) is not { } path) return;
        try
        {
            content.RemoveContent(relativePath);
            if (File.Exists(path)) File.Delete(path);
        }
        catch (Exception problem) { problems.Send(GameHandledException.write_exception, relativePath, problem.Message); }
    }

    public static bool MatchesCrc(byte[] bytes, uint crc) => crc == 0 || CrcCalculator.GetCrc(bytes) == crc;

    /// <summary>Paths come from a service. Null for one that leads out of the cache, which is then as good as none.</summary>
    private string? PathOf(string relativePath)
    {
        try { return content.GetContentPath(relativePath); }
        catch (ArgumentException problem)
        {
            problems.Send(GameHandledException.invalid_value, relativePath, problem.Message);
            return null;
        }
    }
}
