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
        var player = rows[^1];
        return
        [
            .. new[]
            {
                (TotalLeaderboard, PlaceOf(static row => (row.Total, row.TotalSince))),
                (BestGameLeaderboard, PlaceOf(static row => (row.Best, row.BestSince))),
            }
                .Select(place =>
                    Prizes.FirstOrDefault(prize => prize.Leaderboard == place.Item1 && place.Item2 <= prize.LastPlace)
                )
                .Where(prize => prize.Award is not null)
                .Select(prize => new TournamentMedal(
                    $"{Id}-{prize.Leaderboard}-{prize.Medal}",
                    prize.Award,
                    prize.Leaderboard,
                    prize.Medal,
                    ToUnixSeconds(week.End)
                )),
        ];

        int PlaceOf(Func<TournamentRow, (int Points, long Since)> of)
        {
            var (points, since) = of(player);
            return points == 0
                ? int.MaxValue
                : 1
                    + rows.Count(row =>
                        row != player
                        && of(row) is var other
                        && (other.Points > points || (other.Points == points && other.Since <= since))
                    );
        }
    }

    public static long ToUnixSeconds(DateTime utc) => new DateTimeOffset(utc).ToUnixTimeSeconds();

    private IEnumerable<(string Award, string Leaderboard, string Medal, int LastPlace)> Prizes =>
        new[] { TotalLeaderboard, BestGameLeaderboard }.SelectMany(
            (board, i) =>
                _medals.Select(
                    (medal, j) =>
                        (
                            AwardIds
                                .Tournament(week, i * _medals.Length + j + 1)
                                .ToString(CultureInfo.InvariantCulture),
                            board,
                            medal.Medal,
                            medal.LastPlace
                        )
                )
        );
}
