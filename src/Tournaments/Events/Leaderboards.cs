namespace KivoChess.Tournaments;

/// <summary>A player's row on one leaderboard.</summary>
/// <param name="isMaxScore">Whether the leaderboard ranks the best games.</param>
public sealed class LeaderboardUserData(TournamentLeaderboardResponse row, bool isMaxScore)
{
    public string Name => row.Name ?? "";
    public bool IsPlayer => row.IsPlayer;
    public int Score => isMaxScore ? row.MaxScore : row.TotalScore;
    public long Time => isMaxScore ? row.MaxScoreTime : row.TotalScoreTime;

    /// <summary>Rank, starting at 0.</summary>
    public int Pos { get; private set; }

    /// <summary>
    /// Sorts rows by points. If they are equal, the player who had them first comes first. Rows without points keep the
    /// service's order.
    /// </summary>
    public static List<LeaderboardUserData> Sort(IEnumerable<LeaderboardUserData> rows)
    {
        List<LeaderboardUserData> sorted =
        [
            .. rows.OrderByDescending(static row => row.Score).ThenBy(static row => row.Score == 0 ? 0 : row.Time),
        ];
        for (var i = 0; i < sorted.Count; i++)
            sorted[i].Pos = i;
        return sorted;
    }
}

public sealed record LeaderboardData(LeaderboardType Type, List<LeaderboardUserData> Data)
{
    public int PlayerRank => Data.FindIndex(static row => row.IsPlayer);

    public static LeaderboardData Create(LeaderboardType type, IEnumerable<TournamentLeaderboardResponse> rows) =>
        new(
            type,
            LeaderboardUserData.Sort(
                rows.Select(row => new LeaderboardUserData(row, type == LeaderboardType.max_score))
            )
        );
}

/// <summary>The player's rank on each leaderboard, and how many ranks he has climbed since the last response.</summary>
public sealed class PlayerEntryData
{
    private readonly (int Rank, int Score, int Delta)[] _leaderboardResults;

    public PlayerEntryData(List<LeaderboardData> leaderboards, PlayerEntryData? previous) =>
        _leaderboardResults = [
            .. leaderboards.Select(
                (table, i) =>
                {
                    var (rank, before) = (table.PlayerRank, previous?.GetRank(i) ?? -1);
                    return (rank, rank < 0 ? -1 : table.Data[rank].Score, rank < 0 || before < 0 ? 0 : before - rank);
                }
            ),
        ];

    public int Count => _leaderboardResults.Length;

    /// <summary>Returns the player's rank on a leaderboard, or -1 for an unknown leaderboard.</summary>
    public int GetRank(int index) => HasLeaderboard(index) ? _leaderboardResults[index].Rank : -1;

    public int GetScore(int index) => HasLeaderboard(index) ? _leaderboardResults[index].Score : -1;

    public int GetRankDelta(int index) => HasLeaderboard(index) ? _leaderboardResults[index].Delta : -1;

    private bool HasLeaderboard(int index) => index >= 0 && index < Count;
}

/// <summary>A medal that the player has won.</summary>
/// <param name="AwardId">Id of the award, as text.</param>
/// <param name="ClaimedDate">In local time.</param>
public sealed record AchievementInfo(
    string Id,
    string AwardId,
    LeaderboardType Type,
    TrophyType Medal,
    DateTime ClaimedDate
)
{
    internal static AchievementInfo Create(AchievementResponse won) =>
        new(
            won.Trophy ?? "",
            won.Award ?? "",
            ServiceNameParser.ParseLeaderboard(won.Type),
            ServiceNameParser.ParseTrophy(won.Medal),
            Optimize.ConvertFromUnixTimestamp(won.ClaimedAt)
        );
}
