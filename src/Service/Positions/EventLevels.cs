namespace KivoChess.Service;

/// <summary>
/// The levels of live events: twelve sets that take turns, each with one position out of every forty, so that all grow harder in the same way.
/// </summary>
internal static class EventLevels
{
    public const int SetCount = 12, LevelsPerSet = 36;

    /// <summary>How many neighbours in the list share one level of all sets. What the sets leave over is for the days.</summary>
    public const int PositionsPerLevel = 40;

    /// <summary>Which set an event plays, from 1 on.</summary>
    public static int GetSet(int eventNumber) => 1 + eventNumber % SetCount;

    /// <summary>The name of the pack with the levels of a set.</summary>
    public static string GetPackName(int set) => $"event-levels-{set}";

    public static WinningPosition[] GetPositions(int set, IReadOnlyList<WinningPosition> positions) =>
        [.. Enumerable.Range(0, LevelsPerSet).Select(level => positions[PositionsPerLevel * level + set - 1])];
}
