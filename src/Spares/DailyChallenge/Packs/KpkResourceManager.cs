using System.Text;
using KivoChess.Formats;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Reads files from the packs of the months. Each pack stays open, which is faster for many reads. Before a pack is
/// replaced, call <see cref="ReleaseResource"/>.
/// </summary>
public sealed class KpkResourceManager(DailyChallengeCacheManager dailyChallengeCacheManager)
{
    private readonly Dictionary<string, KPKPackageParser> _parsers = [];

    /// <summary>
    /// Returns a file from a month's pack, or null if the pack has no such file. Throws if the pack is missing or
    /// damaged.
    /// </summary>
    public byte[]? GetResourceBytes(string monthKey, string assetName)
    {
        if (!_parsers.ContainsKey(monthKey))
            InitParser(monthKey);
        return _parsers[monthKey].ResourceBytes(assetName);
    }

    public string GetResourceString(string monthKey, string assetName) =>
        GetResourceBytes(monthKey, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>Opens a pack, or opens it again. If that fails, the pack that was open before stays open.</summary>
    public void InitParser(string monthKey)
    {
        var path = dailyChallengeCacheManager.GetPath(monthKey);
        var parser = new KPKPackageParser();
        if (!parser.Initialize(path))
            throw new InvalidDataException($"[KPKResourceManager] Cant create parser for path: {path}");
        ReleaseResource(monthKey);
        _parsers.Add(monthKey, parser);
    }

    public void ReleaseResource(string monthKey)
    {
        if (_parsers.Remove(monthKey, out var parser))
            parser.Dispose();
    }
}
