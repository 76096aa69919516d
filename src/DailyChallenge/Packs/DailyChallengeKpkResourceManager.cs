using System.Text;
using KivoChess.Formats;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Reads from the pack of a month. The pack is closed after each access, because a newer version may replace it.
/// </summary>
public sealed class DailyChallengeKpkResourceManager(DailyChallengeCacheManager cacheManager)
{
    /// <summary>Returns an entry of a month's pack, or null if the pack or the entry is missing.</summary>
    public byte[]? GetResourceBytes(string monthKey, string assetName)
    {
        var path = cacheManager.GetPath(monthKey);
        if (!File.Exists(path))
            return null;
        using var parser = new KPKPackageParser();
        return parser.Initialize(path) ? parser.ResourceBytes(assetName) : null;
    }

    public string GetResourceString(string monthKey, string assetName) =>
        GetResourceBytes(monthKey, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
}
