using System.Text;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <summary>Reads packs whose contents are found by the hash of their names. Each is opened for one reading and closed again.</summary>
public sealed class KpkResourceManager(CacheManager cacheManager)
{
    /// <summary>Null where there is no such thing.</summary>
    public byte[]? GetResourceBytes(string name, string assetName)
    {
        using var package = GetPackageParser(name);
        return package?.ResourceBytes(assetName);
    }

    /// <summary>Empty where there is no such thing.</summary>
    public string GetResourceString(string name, string assetName) => GetResourceBytes(name, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>To be disposed. Null for a pack that is missing or damaged.</summary>
    public KPKPackageParser? GetPackageParser(string name)
    {
        var path = cacheManager.GetFilePath(name);
        if (!File.Exists(path))
        {
            World.Current.Log.Error($"[KPKResourceManager] File not exists: {path}");
            return null;
        }
        var package = new KPKPackageParser();
        if (package.Initialize(path)) return package;
        package.Dispose();
        World.Current.Log.Error($"[KPKResourceManager] Cant create parser for path: {path}");
        return null;
    }
}
