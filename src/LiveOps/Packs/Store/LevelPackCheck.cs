using System.Text;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <summary>
/// Whether a whole levels' pack has what an event needs of it: a sequence, and every level that this names. A pack that hasn't is damaged like any other,
/// and the player need not find out on the day he gets there.
/// </summary>
/// <param name="isLevelPlayable">Whether the game can play it; null if the game does not say.</param>
public sealed class LevelPackCheck(IJsonProvider json, Func<string, bool>? isLevelPlayable)
{
    /// <summary>Null for a good one. Callable from any thread.</summary>
    public string? FindProblem(byte[] pack)
    {
        using var package = new KPKPackageParser();
        if (!package.Initialize(pack) || !package.TryGetResourceString(nameof(LiveOpsSequence), Encoding.UTF8, out var sequence)) return "The pack has no sequence of levels";
        if (isLevelPlayable is null) return null;
        var bad = json.FromJson<LiveOpsSequence>(sequence)?.Levels?.Find(level => !package.TryGetResourceString(level.Id, Encoding.UTF8, out var text) || !isLevelPlayable(text));
        return bad is null ? null : $"The level {bad.Id} is missing or cannot be played";
    }
}
