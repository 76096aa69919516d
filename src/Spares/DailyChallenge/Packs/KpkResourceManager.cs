using System.Text;
using KivoChess.Formats;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Reads out of months' packs, and keeps each of them open from then on: for those who read much. Who puts another pack in the place of one
/// calls <see cref="ReleaseResource"/> first.
/// </summary>
public sealed class KpkResourceManager(DailyChallengeCacheManager dailyChallengeCacheManager)
{
    private readonly Dictionary<string, KPKPackageParser> _parsers = [];

    /// <summary>Null when there is nothing of that name in the pack. Throws for a pack that is missing or damaged.</summary>
    public byte[]? GetResourceBytes(string monthKey, string assetName)
    {
        if (!_parsers.ContainsKey(monthKey)) InitParser(monthKey);
        return _parsers[monthKey].ResourceBytes(assetName);
    }

    public string GetResourceString(string monthKey, string assetName) => GetResourceBytes(monthKey, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>Opens the pack before anybody reads it, or anew. If it cannot be opened, the one that was open before stays.</summary>
    public void InitParser(string monthKey)
    {
        var path = dailyChallengeCacheManager.GetPath(monthKey);
        var parser = new KPKPackageParser();
        if (!parser.Initialize(path)) throw new InvalidDataException($"[KPKResourceManager] Cant create parser for path: {path}");
        ReleaseResource(monthKey);
        _parsers.Add(monthKey, parser);
    }

    public void ReleaseResource(string monthKey)
    {
        if (_parsers.Remove(monthKey, out var parser)) parser.Dispose();
    }
}
