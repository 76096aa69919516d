namespace KivoChess.Tournaments;

/// <summary>Progress in a tournament, which is saved after each change.</summary>
public sealed class TournamentEventData
{
    private const string BannerShowed = "BannerShowed";
    private const string Participant = "IsParticipant";
    private const string RewardsApplied = "RewardsApplied";
    private const string Calibration = "NeedShowCalibration";

    private readonly ITournamentsProgressCollection _collection;
    private readonly string _id;

    public TournamentEventData(ITournamentsProgressCollection collection, string id)
    {
        _collection = collection;
        _id = id;
        Progress = collection.GetProgress<TournamentsEventProgress>(id) ?? new();
        Progress.TryPopulateSeen();
    }

    public TournamentsEventProgress Progress { get; }

    // The next three values never become false again.
    public bool IsBannerShown
    {
        get => IsCustomValue(BannerShowed);
        set => SetCustomValue(BannerShowed, "");
    }
    public bool IsParticipant
    {
        get => IsCustomValue(Participant);
        set => SetCustomValue(Participant, "");
    }
    public bool AchievementsApplied
    {
        get => IsCustomValue(RewardsApplied);
        set => SetCustomValue(RewardsApplied, "");
    }

    /// <summary>Whether the player has to be told that he has joined the leaderboard.</summary>
    public bool NeedShowCalibration
    {
        get => GetCustomValue(Calibration, out var value) && value.Length > 0;
        set => SetCustomValue(Calibration, value ? _id : "");
    }

    public bool VisitedTournamentScreen
    {
        get => Progress.VisitedTournamentScreen;
        set => Set(ref Progress.VisitedTournamentScreen, value);
    }
    public bool VisitedLeaderboards
    {
        get => Progress.VisitedLeaderboards;
        set => Set(ref Progress.VisitedLeaderboards, value);
    }

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);

    public bool GetCustomValue(string key, out string value) => Progress.GetCustomValue(key, out value);

    public void SetCustomValue(string key, string value)
    {
        if (Progress.SetCustomValue(key, value))
            OnProgressChanged();
    }

    public void OnProgressChanged() => _collection.SetProgress(_id, Progress);

    private void Set(ref bool stored, bool value)
    {
        if (stored == value)
            return;
        stored = value;
        OnProgressChanged();
    }
}
