using System.Globalization;

namespace KivoChess.Service;

/// <summary>
/// Computes the leaderboard of a weekly tournament, with the player and his rivals, and the medals that he can win.
/// </summary>
internal sealed class TournamentTable(TournamentWeek week, IReadOnlyList<string> names)
{
    /// <summary>Name in analytics, the same for every tournament.</summary>
    public const string Name = "knights_cup";

    /// <summary>Key of the downloaded content, the same for every tournament.</summary>
    public const string ContentKey = "tournaments";

    private const string TotalLeaderboard = "total_score";
    private const string BestGameLeaderboard = "max_score";

    /// <summary>Points for a win in each group, starting with group 1.</summary>
    private static readonly int[] _pointsPerWin = [100, 150, 200, 250];

    private static readonly (string Medal, int LastPlace)[] _medals =
    [
        ("gold", 1),
        ("silver", 2),
        ("bronze", 3),
        ("copper", 10),
    ];

    public string Id => GetId(week);

    public TournamentInfo Info =>
        new(
            Name,
            ContentKey,
            ToUnixSeconds(week.Start),
            ToUnixSeconds(week.End),
            [
                .. Prizes.Select(prize => new TournamentTrophy(
                    prize.Award,
                    prize.Leaderboard,
                    prize.Medal,
                    prize.LastPlace
                )),
            ]
        );

    public static string GetId(TournamentWeek week) =>
        string.Create(CultureInfo.InvariantCulture, $"cup-{week.Number}");

    public static TournamentWeek? ParseId(string id) =>
        id.StartsWith("cup-", StringComparison.Ordinal)
        && int.TryParse(id.AsSpan(4), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        && number > 0
            ? new(number)
            : null;

    /// <summary>Returns the group of a player by the score of his best game.</summary>
    public static int GetGroup(int bestScore) => Math.Max(1, _pointsPerWin.Count(win => bestScore >= win));

    /// <summary>
    /// Returns all rows of the leaderboard. The player's row comes last, so that a newcomer is placed behind the others
    /// without points.
    /// </summary>
    public IReadOnlyList<TournamentRow> GetRows(int group, string player, IEnumerable<CountedGame> games, DateTime utc)
    {
        var (now, order) = (ToUnixSeconds(utc), Rival.ShuffleNames(week, names));
        var rows = Enumerable
            .Range(0, Rival.Count)
            .Select(number =>
                TournamentRow.Create(order[number], Rival.GetGames(week, number, _pointsPerWin[group - 1]), now)
            );
        return [.. rows, TournamentRow.Create(player, games, now, isPlayer: true)];
    }

    /// <summary>
    /// Returns the medals that the player has won: at most one for the total score and one for the best game. Without
    /// points there are none.
    /// </summary>
    public IReadOnlyList<TournamentMedal> GetWonMedals(IReadOnlyList<TournamentRow> rows)
    {
        List<TournamentMedal> medals = [];
        AddMedal(TotalLeaderboard, GetPlace(rows, static row => (row.Total, row.TotalSince)));
        AddMedal(BestGameLeaderboard, GetPlace(rows, static row => (row.Best, row.BestSince)));
        return medals;

        void AddMedal(string leaderboard, int place)
        {
            if (Prizes.FirstOrDefault(one => one.Leaderboard == leaderboard && place <= one.LastPlace) is { } prize)
                medals.Add(
                    new(
                        $"{Id}-{leaderboard}-{prize.Medal}",
                        prize.Award,
                        leaderboard,
                        prize.Medal,
                        ToUnixSeconds(week.End)
                    )
                );
        }
    }

    /// <summary>
    /// Returns the place of the player, whose row is the last one. Of two players with the same points, the first who
    /// had them is ahead.
    /// </summary>
    private static int GetPlace(
        IReadOnlyList<TournamentRow> rows,
        Func<TournamentRow, (int Points, long Since)> getScore
    )
    {
        var player = rows[^1];
        var (points, since) = getScore(player);
        return points == 0 ? int.MaxValue : 1 + rows.Count(row => row != player && IsAhead(getScore(row)));

        bool IsAhead((int Points, long Since) other) =>
            other.Points > points || (other.Points == points && other.Since <= since);
    }

    public static long ToUnixSeconds(DateTime utc) => new DateTimeOffset(utc).ToUnixTimeSeconds();

    /// <summary>A medal, with the last place on a leaderboard at which a player still wins it.</summary>
    private sealed record Prize(string Award, string Leaderboard, string Medal, int LastPlace);

    private IEnumerable<Prize> Prizes
    {
        get
        {
            var number = 1;
            foreach (var leaderboard in (string[])[TotalLeaderboard, BestGameLeaderboard])
            foreach (var (medal, lastPlace) in _medals)
            {
                var award = AwardIds.Tournament(week, number++);
                yield return new(award.ToString(CultureInfo.InvariantCulture), leaderboard, medal, lastPlace);
            }
        }
    }
}
