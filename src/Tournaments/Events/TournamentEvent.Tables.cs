namespace KivoChess.Tournaments;

/// <summary>This part handles the leaderboards and the player's rank on them.</summary>
public sealed partial class TournamentEvent
{
    private PlayerEntryData? _playerData;

    /// <summary>
    /// Number of trial games that the player still has to play before he joins the leaderboard. They show how strong he
    /// is.
    /// </summary>
    public int CalibrationGamesLeft { get; private set; }
    public bool IsCalibrated => CalibrationGamesLeft == 0;

    /// <summary>Number of trial games left when games that the service has not counted yet are also counted.</summary>
    public int CalibrationGamesToPlay =>
        Math.Max(CalibrationGamesLeft - _controller.BackendController.UnconfirmedGameCount, 0);

    public int TotalScore { get; private set; }
    public bool HasPoints { get; private set; }

    /// <summary>Points including the games that the service has not counted yet.</summary>
    public int LocalTotalScore => TotalScore + Data.Progress.PendingScore;

    /// <summary>The leaderboard for all points first, then the one for the best game if there is one.</summary>
    public List<LeaderboardData> Leaderboards { get; private set; } = [];
    public List<AchievementInfo> Achievements { get; private set; } = [];
    public bool HasLeaderboards => Leaderboards.Count > 0;
    public bool HasAchievements => Achievements.Count > 0;

    /// <summary>The available medals, the best first, with the last rank that wins each.</summary>
    public Dictionary<LeaderboardType, List<(TrophyType Trophy, int MaxPlace)>> AvailableTrophies
    {
        get;
        private set;
    } = [];

    /// <summary>Returns the player's rank, starting at 0, or -1 if he has none.</summary>
    public int GetPlayerRank(int index) => _playerData?.GetRank(index) ?? -1;

    public int GetPlayerScore(int index) => _playerData?.GetScore(index) ?? -1;

    /// <summary>Returns how many ranks the player has climbed since the previous response.</summary>
    public int GetRankDelta(int index) => _playerData?.GetRankDelta(index) ?? -1;

    /// <summary>Whether the player's rank has changed since he last saw it.</summary>
    public bool NeedShowBannerBadge => LeaderboardProgressDiffers(-1);

    /// <summary>Called when the player opens the leaderboards.</summary>
    public void MarkLeaderboardsVisited()
    {
        if (Data.VisitedLeaderboards)
            return;
        Data.Progress.CreateSeenData(Leaderboards.Count);
        Data.VisitedLeaderboards = true;
    }

    /// <summary>Saves the rank that the player has just seen on this leaderboard.</summary>
    public void OnLeaderboardVisited(int index)
    {
        if (_playerData is null)
            return;
        Data.Progress.ModifySeenData(index, GetPlayerRank(index), GetPlayerScore(index));
        Data.OnProgressChanged();
    }

    /// <param name="pos">Index of a leaderboard. With any other number, all are checked.</param>
    public bool LeaderboardProgressDiffers(int pos)
    {
        var seen = Data.Progress.SeenPlayerRanks;
        if (!Data.VisitedLeaderboards || seen.Count == 0 || _playerData is null)
            return false;
        if (seen.Count != Leaderboards.Count)
            return true;
        return pos >= 0 && pos < seen.Count ? Differs(pos) : Enumerable.Range(0, seen.Count).Any(Differs);

        bool Differs(int index) => seen[index] >= 0 && seen[index] != GetPlayerRank(index);
    }

    /// <summary>Describes the player's result in a sentence for the log.</summary>
    public string DescribeResult()
    {
        if (!IsCalibrated)
            return $"{Id} ended before the player joined the leaderboard: "
                + $"{CalibrationGamesLeft} trial games were left.";
        var places = string.Join(" and ", Leaderboards.Select((_, table) => GetPlayerRank(table) + 1));
        var last = AvailableTrophies
            .Values.SelectMany(static table => table)
            .Select(static trophy => trophy.MaxPlace)
            .DefaultIfEmpty()
            .Max();
        return $"{Id} ended with the player on rank {places} with {TotalScore} points, "
            + $"and only the first {last} get medals.";
    }

    private void RetrieveCalibration(TournamentResponse response)
    {
        CalibrationGamesLeft = response.GamesLeft;
        if (!IsCalibrated)
        {
            if (Data.Progress.InitialGamesToCalibrate == 0)
            {
                Data.Progress.InitialGamesToCalibrate = CalibrationGamesLeft;
                Data.OnProgressChanged();
            }
            Data.NeedShowCalibration = State == TournamentState.Active;
        }
        ReportCalibrated(response);
    }

    /// <param name="hasLastGames">
    /// Whether the leaderboard contains the player's last games. A saved one may be too old.
    /// </param>
    private void RetrieveLeaderBoards(TournamentLeaderboardResponse?[]? scores, bool hasLastGames)
    {
        if (scores is null or [])
            return;
        if (hasLastGames)
        {
            Data.Progress.PendingScore = 0;
            Data.OnProgressChanged();
        }
        TournamentLeaderboardResponse[] rows = [.. scores.OfType<TournamentLeaderboardResponse>()];
        if (Array.Find(rows, static row => row.IsPlayer) is { } player)
        {
            TotalScore = player.TotalScore;
            HasPoints = player.TotalScore > 0;
        }
        Leaderboards = [LeaderboardData.Create(LeaderboardType.total_score, rows)];
        if (_hasMaxScoreLeaderboard)
            Leaderboards.Add(LeaderboardData.Create(LeaderboardType.max_score, rows));
        _playerData = new(Leaderboards, _playerData);
    }

    private void RetrieveAchievements(AchievementResponse?[]? achievements)
    {
        if (achievements is null or [])
            return;
        Achievements =
        [
            .. achievements
                .OfType<AchievementResponse>()
                .Select(AchievementInfo.Create)
                .OrderBy(static won => won.Type),
        ];
    }
}
