namespace KivoChess.Service;

/// <summary>
/// Chooses a chess position for each day of the daily challenge. The positions get harder from Monday to Sunday, and
/// none is repeated within two years.
/// </summary>
internal sealed class DayPositions
{
    private const int DaysPerWeek = 7;

    /// <summary>
    /// Distance in the list between the positions of two consecutive weeks. It is large, because neighbours in the list
    /// are similar.
    /// </summary>
    private const int ListStepPerWeek = 37;
    private static readonly DateOnly _firstMonday = new(2024, 1, 1);

    /// <summary>Positions for a whole number of weeks, from the easiest to the hardest.</summary>
    private readonly WinningPosition[] _positions;

    /// <param name="positions">All positions, including those of live events, which are not used here.</param>
    public DayPositions(IReadOnlyList<WinningPosition> positions)
    {
        WinningPosition[] free =
        [
            .. positions.Where(
                (_, place) =>
                    place >= EventLevels.PositionsPerLevel * EventLevels.LevelsPerSet
                    || place % EventLevels.PositionsPerLevel >= EventLevels.SetCount
            ),
        ];
        var weeks = free.Length / DaysPerWeek;
        if (weeks % ListStepPerWeek == 0)
            weeks--; // leaves out one week, because with a multiple of the step only a few weeks would ever be used
        _positions = [.. free.Take(weeks * DaysPerWeek).OrderByDescending(static position => position.Chance)];
    }

    public WinningPosition this[DateOnly date]
    {
        get
        {
            var (week, day) = Math.DivRem(date.DayNumber - _firstMonday.DayNumber, DaysPerWeek);
            ArgumentOutOfRangeException.ThrowIfNegative(week + day, nameof(date));
            var weeks = _positions.Length / DaysPerWeek;
            return _positions[day * weeks + ListStepPerWeek * week % weeks];
        }
    }
}
