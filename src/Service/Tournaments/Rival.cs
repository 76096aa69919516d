namespace KivoChess.Service;

/// <summary>A game that counts in a tournament, with its end in seconds since 1970.</summary>
internal readonly record struct CountedGame(long Time, int Points);

/// <summary>
/// Computes the games of the computer's players in a tournament. They depend only on the number of the tournament and
/// of the rival, so nothing has to be saved, and everybody meets the same rivals.
/// </summary>
internal static class Rival
{
    public const int Count = 99;

    private enum Habit
    {
        Mornings,
        Evenings,
        Weekends,
    }

    /// <summary>
    /// Total points of some ranks at the end of the week, if a win brings 150 points. Ranks between them are
    /// interpolated.
    /// </summary>
    private static readonly (int Place, double Points)[] _finalPoints = [(0, 3000), (9, 1400), (49, 500), (98, 60)];

    /// <summary>Returns all names in a random order, which is always the same for one tournament.</summary>
    public static string[] ShuffleNames(TournamentWeek week, IReadOnlyList<string> all)
    {
        string[] names = [.. all];
        var random = new SeededRandom(week.Number, -1);
        for (var i = names.Length - 1; i > 0; i--)
        {
            var other = random.NextBelow(i + 1);
            (names[i], names[other]) = (names[other], names[i]);
        }
        return names;
    }

    /// <summary>Returns all games of a rival in a tournament, in the order in which they are played.</summary>
    /// <param name="number">Number of the rival, from 0 for the strongest.</param>
    /// <param name="pointsPerWin">Points for a win in the player's group.</param>
    public static CountedGame[] GetGames(TournamentWeek week, int number, int pointsPerWin)
    {
        var random = new SeededRandom(week.Number, number);
        var habit = (Habit)random.NextBelow(3);
        var target = GetTargetPoints(number) * (0.9 + 0.2 * random.NextFraction()) * pointsPerWin / 150;
        List<int> points = [];
        for (var sum = 0; sum < target; sum += points[^1])
            points.Add(Play(random, pointsPerWin));

        var times = points.Select(_ => ChooseTime(random, habit, week)).Order();
        return [.. times.Zip(points, static (time, won) => new CountedGame(time, won))];
    }

    /// <summary>
    /// Returns the total points for a rank, interpolated between the ranks in <see cref="_finalPoints"/>.
    /// </summary>
    private static double GetTargetPoints(int number)
    {
        var next = Array.FindIndex(_finalPoints, end => end.Place >= number);
        if (next == 0)
            return _finalPoints[0].Points;
        var ((from, high), (to, low)) = (_finalPoints[next - 1], _finalPoints[next]);
        return high * Math.Pow(low / high, (double)(number - from) / (to - from));
    }

    /// <summary>
    /// Returns the points of one random game. Three of four games are won, some of them quickly. The others are drawn
    /// or lost.
    /// </summary>
    private static int Play(SeededRandom random, int pointsPerWin) =>
        random.NextBelow(20) switch
        {
            < 15 => pointsPerWin + 2 * Math.Max(0, random.NextBelow(40) - 10),
            < 17 => pointsPerWin / 3,
            _ => 0,
        };

    private static long ChooseTime(SeededRandom random, Habit habit, TournamentWeek week)
    {
        var (day, hour) = habit switch
        {
            Habit.Mornings => (random.NextBelow(7), 6 + 5 * random.NextFraction()),
            Habit.Evenings => (random.NextBelow(6), 18 + 6 * random.NextFraction()),
            _ => (
                random.NextBelow(4) == 0 ? random.NextBelow(5) : 5 + random.NextBelow(2),
                10 + 10 * random.NextFraction()
            ),
        };
        return new DateTimeOffset(week.Start.AddDays(day).AddHours(hour)).ToUnixTimeSeconds();
    }

    /// <summary>
    /// Produces the same random numbers on every machine and in every release, which .NET's own generator does not
    /// guarantee.
    /// </summary>
    private sealed class SeededRandom(int week, int number)
    {
        private ulong _state = ((ulong)(uint)week << 32) | (uint)number;

        public int NextBelow(int limit) => (int)(Next() % (ulong)limit);

        public double NextFraction() => (Next() >> 11) / (double)(1UL << 53);

        private ulong Next()
        {
            var mix = _state += 0x9E3779B97F4A7C15;
            mix = (mix ^ (mix >> 30)) * 0xBF58476D1CE4E5B9;
            mix = (mix ^ (mix >> 27)) * 0x94D049BB133111EB;
            return mix ^ (mix >> 31);
        }
    }
}
