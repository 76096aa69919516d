namespace KivoChess.Service;

/// <summary>
/// The levels of live events: twelve sets that take turns, each with one position out of every forty, so that all grow harder in the same way.
/// </summary>
internal static class EventLevels
{
    public const int Sets = 12, Levels = 36;

    /// <summary>How many neighbours in the list share one level of all sets. What the sets leave over is for the days.</summary>
    public const int Step = 40;

    /// <summary>Which set an event plays, from 1 on.</summary>
    public static int SetOf(int eventNumber) => 1 + eventNumber % Sets;

    /// <summary>The name of the pack with the levels of a set.</summary>
    public static string PackOf(int set) => $"event-levels-{set}";

    public static WinningPosition[] Of(int set, IReadOnlyList<WinningPosition> positions) =>
        [.. Enumerable.Range(0, Levels).Select(level => positions[Step * level + set - 1])];
}
