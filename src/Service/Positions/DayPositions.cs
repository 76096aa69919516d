namespace KivoChess.Service;

/// <summary>
/// Which position each day has. A week begins with an easy one and ends with a hard one, and none comes back within two years.
/// </summary>
internal sealed class DayPositions
{
    private const int DaysPerWeek = 7;
    /// <summary>Neighbours in the list are alike; so many weeks apart in it, they are not.</summary>
    private const int WeekStep = 37;
    private static readonly DateOnly _firstMonday = new(2024, 1, 1);

    /// <summary>For whole weeks, the easiest first wherever new ones stand in the list.</summary>
    private readonly WinningPosition[] _positions;

    /// <param name="positions">All there are; those of the events are left out here.</param>
    public DayPositions(IReadOnlyList<WinningPosition> positions)
    {
        WinningPosition[] free = [.. positions.Where((_, place) => place >= EventLevels.PositionsPerLevel * EventLevels.LevelsPerSet || place % EventLevels.PositionsPerLevel >= EventLevels.SetCount)];
        var weeks = free.Length / DaysPerWeek;
        if (weeks % WeekStep == 0) weeks--;       // the strides would meet the same few weeks again and again
        _positions = [.. free.Take(weeks * DaysPerWeek).OrderByDescending(static position => position.Chance)];
    }

    public WinningPosition this[DateOnly date]
    {
        get
        {
            var (week, day) = Math.DivRem(date.DayNumber - _firstMonday.DayNumber, DaysPerWeek);
            ArgumentOutOfRangeException.ThrowIfNegative(week + day, nameof(date));
            var weeks = _positions.Length / DaysPerWeek;
            return _positions[day * weeks + WeekStep * week % weeks];
        }
    }
}
