using System.Text;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <summary>
/// Checks whether a level pack contains a sequence of levels, and every level in it. Otherwise the player would only
/// notice a missing level when he gets there.
/// </summary>
/// <param name="isLevelPlayable">
/// Returns whether the game can play a level, given its text. If null, all levels are accepted.
/// </param>
public sealed class LevelPackCheck(IJsonProvider json, Func<string, bool>? isLevelPlayable)
{
    /// <summary>Returns what is wrong with a pack, or null if it is valid. Can be called on any thread.</summary>
    public string? FindProblem(byte[] pack)
    {
        using var package = new KPKPackageParser();
        if (
            !package.Initialize(pack)
            || !package.TryGetResourceString(nameof(LiveOpsSequence), Encoding.UTF8, out var sequence)
        )
            return "The pack has no sequence of levels";
        if (isLevelPlayable is null)
            return null;
        var bad = json.FromJson<LiveOpsSequence>(sequence)
            ?.Levels?.Find(level =>
                !package.TryGetResourceString(level.Id, Encoding.UTF8, out var text) || !isLevelPlayable(text)
            );
        return bad is null ? null : $"The level {bad.Id} is missing or cannot be played";
    }
}
