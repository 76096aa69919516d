using System.Text;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <summary>
/// Reads packs whose entries are found by the hash of their names. A pack is opened for each access, and closed again.
/// </summary>
public sealed class KpkResourceManager(CacheManager cacheManager)
{
    /// <summary>Returns an entry of a pack, or null if there is no such entry.</summary>
    public byte[]? GetResourceBytes(string name, string assetName)
    {
        using var package = GetPackageParser(name);
        return package?.ResourceBytes(assetName);
    }

    /// <summary>Returns an entry of a pack as text. The text is empty if there is no such entry.</summary>
    public string GetResourceString(string name, string assetName) =>
        GetResourceBytes(name, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>Returns a reader that the caller has to dispose, or null if the pack is missing or damaged.</summary>
    public KPKPackageParser? GetPackageParser(string name)
    {
        var path = cacheManager.GetFilePath(name);
        if (!File.Exists(path))
        {
            World.Current.Log.Error($"[KPKResourceManager] File not exists: {path}");
            return null;
        }
        var package = new KPKPackageParser();
        if (package.Initialize(path))
            return package;
        package.Dispose();
        World.Current.Log.Error($"[KPKResourceManager] Cant create parser for path: {path}");
        return null;
    }
}
