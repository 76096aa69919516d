namespace KivoChess.Tournaments;

/// <summary>A player's row on one table.</summary>
/// <param name="isMaxScore">The table is that of the best games.</param>
public sealed class LeaderboardUserData(TournamentLeaderboardResponse row, bool isMaxScore)
{
    public string Name => row.Name ?? "";
    public bool IsPlayer => row.IsPlayer;
    public int Score => isMaxScore ? row.MaxScore : row.TotalScore;
    public long Time => isMaxScore ? row.MaxScoreTime : row.TotalScoreTime;

    /// <summary>From 0 on.</summary>
    public int Pos { get; private set; }

    /// <summary>Of two with the same points, the one who had them first stands higher. Who has none stays where the service put him.</summary>
    public static List<LeaderboardUserData> Sort(IEnumerable<LeaderboardUserData> rows)
    {
        List<LeaderboardUserData> sorted = [.. rows.OrderByDescending(static row => row.Score).ThenBy(static row => row.Score == 0 ? 0 : row.Time)];
        for (var i = 0; i < sorted.Count; i++) sorted[i].Pos = i;
        return sorted;
    }
}

public sealed record LeaderboardData(LeaderboardType Type, List<LeaderboardUserData> Data)
{
    public int PlayerRank => Data.FindIndex(static row => row.IsPlayer);

    public static LeaderboardData Create(LeaderboardType type, IEnumerable<TournamentLeaderboardResponse> rows) =>
        new(type, LeaderboardUserData.Sort(rows.Select(row => new LeaderboardUserData(row, type == LeaderboardType.max_score))));
}

/// <summary>Where the player stands on each table, and how many places he has climbed since the last answer.</summary>
public sealed class PlayerEntryData
{
    private readonly (int Rank, int Score, int Delta)[] _tables;

    public PlayerEntryData(List<LeaderboardData> leaderboards, PlayerEntryData? previous) => _tables = [.. leaderboards.Select((table, i) =>
    {
        var (rank, before) = (table.PlayerRank, previous?.GetRank(i) ?? -1);
        return (rank, rank < 0 ? -1 : table.Data[rank].Score, rank < 0 || before < 0 ? 0 : before - rank);
    })];

    public int Count => _tables.Length;

    /// <summary>-1 for a table that there is not.</summary>
    public int GetRank(int index) => HasLeaderboard(index) ? _tables[index].Rank : -1;
    public int GetScore(int index) => HasLeaderboard(index) ? _tables[index].Score : -1;
    public int GetDelta(int index) => HasLeaderboard(index) ? _tables[index].Delta : -1;

    private bool HasLeaderboard(int index) => index >= 0 && index < Count;
}

/// <summary>A medal that the player has won.</summary>
/// <param name="AwardId">Its number among the awards, as text.</param>
/// <param name="ClaimedDate">By the player's clock.</param>
public sealed record AchievementInfo(string Id, string AwardId, LeaderboardType Type, TrophyType Medal, DateTime ClaimedDate)
{
    internal static AchievementInfo Create(AchievementResponse won) =>
        new(won.Trophy ?? "", won.Award ?? "", ServiceNames.ParseLeaderboard(won.Type), ServiceNames.ParseTrophy(won.Medal), Optimize.ConvertFromUnixTimestamp(won.ClaimedAt));
}
