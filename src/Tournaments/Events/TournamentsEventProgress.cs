using Newtonsoft.Json;

namespace KivoChess.Tournaments;

public sealed class SimpleKeyValue
{
    public string Key = "";
    public string Value = "";
}

/// <summary>Saved progress in one tournament: what the player has seen, and what was reported.</summary>
public sealed class TournamentsEventProgress
{
    private const int NeverSeen = -1;

    /// <summary>The player's rank on each leaderboard when he last saw it, or -1 if he never did.</summary>
    public List<int> SeenPlayerRanks = [];
    public List<int> SeenPlayerScores = [];
    public bool VisitedTournamentScreen;
    public bool VisitedLeaderboards;
    public int InitialGamesToCalibrate;

    /// <summary>Points of games that the service has not counted yet.</summary>
    public int PendingScore;
    public bool CalibrationEventSend;
    public bool NewTournamentEventSend;
    public bool FinishEventSend;

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<SimpleKeyValue> CustomValues = [];

    /// <returns>Whether the value has changed.</returns>
    public bool SetCustomValue(string key, string value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var known = CustomValues.Find(entry => entry.Key == key);
        if (known?.Value == value)
            return false;
        if (known is null)
            CustomValues.Add(known = new() { Key = key });
        known.Value = value;
        return true;
    }

    public bool IsCustomValue(string key) => GetCustomValue(key, out _);

    public bool GetCustomValue(string key, out string value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var known = CustomValues.Find(entry => entry.Key == key);
        value = known?.Value ?? "";
        return known is not null;
    }

    public void CreateSeenData(int count)
    {
        SeenPlayerRanks.AddRange(Enumerable.Repeat(NeverSeen, count));
        SeenPlayerScores.AddRange(Enumerable.Repeat(NeverSeen, count));
    }

    public void ModifySeenData(int index, int rank, int score)
    {
        if (rank >= 0 && index >= 0 && index < SeenPlayerRanks.Count)
            SeenPlayerRanks[index] = rank;
        if (score >= 0 && index >= 0 && index < SeenPlayerScores.Count)
            SeenPlayerScores[index] = score;
    }

    public int GetSeenPlayerRanks(LeaderboardType type) =>
        type == LeaderboardType.None ? NeverSeen : SeenPlayerRanks.ElementAtOrDefault((int)type - 1, NeverSeen);

    /// <summary>Adds the missing scores, because older versions saved only the ranks.</summary>
    public void TryPopulateSeen()
    {
        if (SeenPlayerScores.Count == 0)
            SeenPlayerScores.AddRange(SeenPlayerRanks.Select(static _ => 0));
    }
}

internal static class ListExtensions
{
    public static int ElementAtOrDefault(this List<int> list, int index, int otherwise) =>
        index >= 0 && index < list.Count ? list[index] : otherwise;
}
