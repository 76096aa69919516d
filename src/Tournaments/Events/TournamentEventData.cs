/*
 * Wraps the saved progress of one tournament and hands it to the collection whenever a setter
 * changes something. Some flags are plain fields of the progress, which Set compares and stores,
 * and others are custom entries found by key. Code that changes Progress directly has to call
 * OnProgressChanged itself, as AddPendingScore does.
 */
namespace KivoChess.Tournaments;

/// <summary>Progress in a tournament, which is saved after each change.</summary>
public sealed class TournamentEventData
{
    private const string BannerShowedKey = "BannerShowed";
    private const string ParticipantKey = "IsParticipant";
    private const string RewardsAppliedKey = "RewardsApplied";
    private const string NeedShowCalibrationKey = "NeedShowCalibration";

    private readonly ITournamentsProgressCollection _collection;
    private readonly string _id;

    public TournamentEventData(ITournamentsProgressCollection collection, string id)
    {
        _collection = collection;
        _id = id;
        // Without saved progress a new object is used, which reaches the collection only with the
        // first change.
        Progress = collection.GetProgress<TournamentsEventProgress>(id) ?? new();
        Progress.TryPopulateSeen();
    }

    public TournamentsEventProgress Progress { get; }

    // The next three values never become false again.
    public bool IsBannerShown
    {
        get => IsCustomValue(BannerShowedKey);
        set => SetCustomValue(BannerShowedKey, "");
    }
    public bool IsParticipant
    {
        get => IsCustomValue(ParticipantKey);
        set => SetCustomValue(ParticipantKey, "");
    }
    public bool AchievementsApplied
    {
        get => IsCustomValue(RewardsAppliedKey);
        set => SetCustomValue(RewardsAppliedKey, "");
    }

    /// <summary>Whether the player has to be told that he has joined the leaderboard.</summary>
    public bool NeedShowCalibration
    {
        // Can be cleared, unlike the three flags above: the key remains after the first
        // assignment, so the getter also tests the length of the value.
        get => GetCustomValue(NeedShowCalibrationKey, out var value) && value.Length > 0;
        set => SetCustomValue(NeedShowCalibrationKey, value ? _id : "");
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
        // Assigning the value that is already stored returns false here and saves nothing.
        if (Progress.SetCustomValue(key, value))
            OnProgressChanged();
    }

    public void OnProgressChanged() => _collection.SetProgress(_id, Progress);

    /// <summary>
    /// Takes the field by reference, so that one method can compare, store and save for each of the
    /// plain flags.
    /// </summary>
    private void Set(ref bool stored, bool value)
    {
        if (stored == value)
            return;
        stored = value;
        OnProgressChanged();
    }
}
