namespace KivoChess.Service;

/// <summary>A game that counts in a tournament: when it ended, in seconds since 1970, and what it brought.</summary>
internal readonly record struct CountedGame(long Time, int Points);

/// <summary>
/// One of the computer's players. Its whole week follows from the tournament and its own number, so nothing is kept, every player
/// meets the same one, and the table moves while nobody looks.
/// </summary>
internal static class Rival
{
    public const int Count = 99;

    private enum Habit { Mornings, Evenings, Weekends }

    /// <summary>What the rivals have together at the end, against opponents that bring 150 points: (place, points), and lines between them.</summary>
    private static readonly (int Place, double Points)[] _ends = [(0, 3000), (9, 1400), (49, 500), (98, 60)];

    /// <summary>All names of a tournament, in an order of its own.</summary>
    public static string[] Names(TournamentWeek week, IReadOnlyList<string> all)
    {
        string[] names = [.. all];
        var dice = new Dice(week.Number, -1);
        for (var i = names.Length - 1; i > 0; i--)
        {
            var other = dice.Below(i + 1);
            (names[i], names[other]) = (names[other], names[i]);
        }
        return names;
    }

    /// <summary>The games of its week, in the order in which it plays them.</summary>
    /// <param name="number">From 0; the lower, the stronger.</param>
    /// <param name="win">What a win against the opponents of its group brings.</param>
    public static CountedGame[] Games(TournamentWeek week, int number, int win)
    {
        var dice = new Dice(week.Number, number);
        var habit = (Habit)dice.Below(3);
        var goal = Goal(number) * (0.9 + 0.2 * dice.Part()) * win / 150;
        List<int> points = [];
        for (var sum = 0; sum < goal; sum += points[^1]) points.Add(Play(dice, win));

        var times = points.Select(_ => Moment(dice, habit, week)).Order();
        return [.. times.Zip(points, static (time, won) => new CountedGame(time, won))];
    }

    /// <summary>Between two known places the points fall by the same part from place to place.</summary>
    private static double Goal(int number)
    {
        var next = Array.FindIndex(_ends, end => end.Place >= number);
        if (next == 0) return _ends[0].Points;
        var ((from, high), (to, low)) = (_ends[next - 1], _ends[next]);
        return high * Math.Pow(low / high, (double)(number - from) / (to - from));
    }

    /// <summary>Three of four games are won, some quickly; the others are drawn or lost.</summary>
    private static int Play(Dice dice, int win) => dice.Below(20) switch
    {
        < 15 => win + 2 * Math.Max(0, dice.Below(40) - 10),
        < 17 => win / 3,
        _ => 0,
    };

    private static long Moment(Dice dice, Habit habit, TournamentWeek week)
    {
        var (day, hour) = habit switch
        {
            Habit.Mornings => (dice.Below(7), 6 + 5 * dice.Part()),
            Habit.Evenings => (dice.Below(6), 18 + 6 * dice.Part()),
            _ => (dice.Below(4) == 0 ? dice.Below(5) : 5 + dice.Below(2), 10 + 10 * dice.Part()),
        };
        return new DateTimeOffset(week.Start.AddDays(day).AddHours(hour)).ToUnixTimeSeconds();
    }

    /// <summary>Falls the same way on every machine and in every run, which nothing of the platform promises.</summary>
    private sealed class Dice(int week, int number)
    {
        private ulong _state = ((ulong)(uint)week << 32) | (uint)number;

        public int Below(int limit) => (int)(Next() % (ulong)limit);
        public double Part() => (Next() >> 11) / (double)(1UL << 53);

        private ulong Next()
        {
            var mix = _state += 0x9E3779B97F4A7C15;
            mix = (mix ^ (mix >> 30)) * 0xBF58476D1CE4E5B9;
            mix = (mix ^ (mix >> 27)) * 0x94D049BB133111EB;
            return mix ^ (mix >> 31);
        }
    }
}
