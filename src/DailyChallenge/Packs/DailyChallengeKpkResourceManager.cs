using System.Text;
using KivoChess.Formats;

namespace KivoChess.DailyChallenge;

/// <summary>Reads out of a month's pack. The pack is open only for as long as that takes, because another one may take its place.</summary>
public sealed class DailyChallengeKpkResourceManager(DailyChallengeCacheManager cacheManager)
{
    /// <summary>Null when there is no such pack, or nothing of that name in it.</summary>
    public byte[]? GetResourceBytes(string monthKey, string assetName)
    {
        var path = cacheManager.GetPath(monthKey);
        if (!File.Exists(path)) return null;
        using var parser = new KPKPackageParser();
        return parser.Initialize(path) ? parser.ResourceBytes(assetName) : null;
    }

    public string GetResourceString(string monthKey, string assetName) => GetResourceBytes(monthKey, assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
}
