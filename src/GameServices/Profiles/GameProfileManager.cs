using KivoChess.Core;

namespace KivoChess.GameServices;

/// <summary>Counts levels (whole matches), rounds and undoes over all games. Every change is saved at once.</summary>
public sealed class GameProfileManager
{
    private readonly IDataProvider _store;
    private readonly GameProfileData _profile;

    public GameProfileManager(IDataProvider store)
    {
        _store = store;
        var stored = store.HasKey<GameProfileData>(DataKeys.GameProfileSave)
            ? store.GetValue<GameProfileData?>(DataKeys.GameProfileSave, null)
            : MigrateFromV1();
        _profile = stored ?? new();
    }

    /// <summary>Number of the level that the player plays next.</summary>
    public int Level => TotalSuccessLevels + 1;

    public int TotalFinishedLevels
    {
        get => _profile.TotalFinishedLevels;
        set => Change(ref _profile.TotalFinishedLevels, value);
    }
    public int TotalSuccessLevels
    {
        get => _profile.TotalSuccessLevels;
        set => Change(ref _profile.TotalSuccessLevels, value);
    }
    public int TotalLevelAttempts
    {
        get => _profile.TotalLevelAttempts;
        set => Change(ref _profile.TotalLevelAttempts, value);
    }
    public bool IsTutorialCompleted =>
        ProjectContext.GetInstance<TutorialDataProvider>() is { TutorialCompleted: true };
    public int UndoCount
    {
        get => _profile.UndoCount;
        set => Change(ref _profile.UndoCount, value);
    }

    /// <summary>Index of the next emoji that praises the player during a game.</summary>
    public int EmojiAnimationIndex
    {
        get => _profile.EmojiAnimationIndex;
        set => Change(ref _profile.EmojiAnimationIndex, value);
    }

    public int TotalFinishedRounds => _profile.TotalFinishedGames;
    public int TotalSuccessRounds => _profile.TotalSuccessGames;

    /// <summary>Counts a round that the player has won.</summary>
    public void OnGameSuccess()
    {
        _profile.TotalSuccessGames++;
        OnGameFailed();
    }

    /// <summary>Counts a finished round that the player has not won.</summary>
    public void OnGameFailed()
    {
        _profile.TotalFinishedGames++;
        SaveData();
    }

    public void SaveData() => _store.SetValue(DataKeys.GameProfileSave, _profile);

    private void Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        SaveData();
    }

    /// <summary>Converts the data of the first version, which only counted matches. The old data stays.</summary>
    private GameProfileData? MigrateFromV1()
    {
        var profile = _store.GetValue<GameProfileData?>(DataKeys.GameProfileSave_v1, null);
        if (profile is null)
            return null;
        profile.TotalFinishedGames = profile.TotalFinishedLevels;
        profile.TotalSuccessGames = profile.TotalSuccessLevels;
        _store.SetValue(DataKeys.GameProfileSave, profile);
        return profile;
    }
}
