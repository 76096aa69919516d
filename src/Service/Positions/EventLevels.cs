namespace KivoChess.Service;

/// <summary>
/// Chooses the levels of live events. Events use twelve sets of levels in turn. Each set has one position out of every
/// forty in the list, so that all sets get harder at the same rate.
/// </summary>
internal static class EventLevels
{
    public const int SetCount = 12;
    public const int LevelsPerSet = 36;

    /// <summary>
    /// Size of the groups into which the list of positions is divided. Of each group, every set of levels gets one
    /// position, and the daily challenge the rest.
    /// </summary>
    public const int PositionsPerLevel = 40;

    /// <summary>Returns the number of the set that an event uses, from 1.</summary>
    public static int GetSetNumber(int eventNumber) => 1 + eventNumber % SetCount;

    /// <summary>Returns the name of the pack with the levels of a set.</summary>
    public static string GetPackName(int set) => $"event-levels-{set}";

    public static WinningPosition[] GetPositions(int set, IReadOnlyList<WinningPosition> positions) =>
        [.. Enumerable.Range(0, LevelsPerSet).Select(level => positions[PositionsPerLevel * level + set - 1])];
}
