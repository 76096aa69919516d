namespace KivoChess.Tournaments;

public enum LeaderboardType
{
    None = 0,

    /// <summary>Points of all games. This leaderboard always comes first.</summary>
    total_score = 1,

    /// <summary>Points of the best game.</summary>
    max_score = 2,
}

public enum TrophyType
{
    None = 0,
    Gold = 1,
    Silver = 2,
    Bronze = 3,
    Copper = 4,
}

/// <summary>Converts the service's names to enum values. Upper and lower case matter.</summary>
internal static class ServiceNameParser
{
    public static LeaderboardType ParseLeaderboard(string? type) =>
        type switch
        {
            "total_score" => LeaderboardType.total_score,
            "max_score" => LeaderboardType.max_score,
            _ => LeaderboardType.None,
        };

    public static TrophyType ParseTrophy(string? medal) =>
        medal switch
        {
            "gold" => TrophyType.Gold,
            "silver" => TrophyType.Silver,
            "bronze" => TrophyType.Bronze,
            "copper" => TrophyType.Copper,
            _ => TrophyType.None,
        };
}
