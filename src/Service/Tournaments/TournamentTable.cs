using System.Globalization;

namespace KivoChess.Service;

/// <summary>One week's tournament as a player sees it: the table with the computer's players, and what can be won.</summary>
internal sealed class TournamentTable(TournamentWeek week, IReadOnlyList<string> names)
{
    /// <summary>The key of its content, the same in every week, and its name in reports.</summary>
    public const string Name = "knights_cup", ContentKey = "tournaments";

    private const string TotalBoard = "total_score", BestGameBoard = "max_score";

    /// <summary>What a win brings against the opponents of each group, from group 1 on.</summary>
    private static readonly int[] _pointsPerWin = [100, 150, 200, 250];

    private static readonly (string Medal, int LastPlace)[] _medals = [("gold", 1), ("silver", 2), ("bronze", 3), ("copper", 10)];

    public string Id => GetId(week);

    public TournamentInfo Info => new(Name, ContentKey, ToUnixSeconds(week.Start), ToUnixSeconds(week.End),
        [.. Prizes.Select(prize => new TournamentTrophy(prize.Award, prize.Board, prize.Medal, prize.LastPlace))]);

    public static string GetId(TournamentWeek week) => string.Create(CultureInfo.InvariantCulture, $"cup-{week.Number}");

    /// <summary>Null for an id that was never given out.</summary>
    public static TournamentWeek? ParseId(string id) =>
        id.StartsWith("cup-", StringComparison.Ordinal) && int.TryParse(id.AsSpan(4), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0 ? new(number) : null;

    /// <summary>Whose best game brought this much belongs to this group.</summary>
    public static int GetGroup(int bestScore) => Math.Max(1, _pointsPerWin.Count(win => bestScore >= win));

    /// <summary>The player comes last: among those without points it is the newcomer who stands at the end.</summary>
    public IReadOnlyList<TournamentRow> GetRows(int group, string player, IEnumerable<CountedGame> games, DateTime utc)
    {
        var (now, order) = (ToUnixSeconds(utc), Rival.ShuffleNames(week, names));
        var rows = Enumerable.Range(0, Rival.Count).Select(number => TournamentRow.Create(order[number], Rival.GetGames(week, number, _pointsPerWin[group - 1]), now));
        return [.. rows, TournamentRow.Create(player, games, now, isPlayer: true)];
    }

    /// <summary>One for each table on which the player is among the first ten. Nobody wins anything without points.</summary>
    public IReadOnlyList<TournamentMedal> GetWonMedals(IReadOnlyList<TournamentRow> rows)
    {
        var player = rows[^1];
        return [.. new[] { (TotalBoard, PlaceOf(static row => (row.Total, row.TotalSince))), (BestGameBoard, PlaceOf(static row => (row.Best, row.BestSince))) }
            .Select(place => Prizes.FirstOrDefault(prize => prize.Board == place.Item1 && place.Item2 <= prize.LastPlace))
            .Where(prize => prize.Award is not null)
            .Select(prize => new TournamentMedal($"{Id}-{prize.Board}-{prize.Medal}", prize.Award, prize.Board, prize.Medal, ToUnixSeconds(week.End)))];

        int PlaceOf(Func<TournamentRow, (int Points, long Since)> of)
        {
            var (points, since) = of(player);
            return points == 0 ? int.MaxValue : 1 + rows.Count(row => row != player && of(row) is var other && (other.Points > points || (other.Points == points && other.Since <= since)));
        }
    }

    public static long ToUnixSeconds(DateTime utc) => new DateTimeOffset(utc).ToUnixTimeSeconds();

    private IEnumerable<(string Award, string Board, string Medal, int LastPlace)> Prizes =>
        new[] { TotalBoard, BestGameBoard }.SelectMany((board, i) => _medals.Select((medal, j) =>
            (AwardIds.Tournament(week, i * _medals.Length + j + 1).ToString(CultureInfo.InvariantCulture), board, medal.Medal, medal.LastPlace)));
}
