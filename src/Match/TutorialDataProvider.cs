using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Saves whether the player has finished the tutorial. Many features start only after that.</summary>
public sealed class TutorialDataProvider
{
    private const int LastStepOfOldTutorial = 6;

    private readonly IDataProvider _dataProvider;
    private readonly TutorialData _tutorialData;

    /// <param name="finishedRounds">Number of rounds that the player has finished in all games.</param>
    public TutorialDataProvider(IDataProvider dataProvider, int finishedRounds = 0)
    {
        _dataProvider = dataProvider;
        Migrate();
        _tutorialData = dataProvider.GetValue(DataKeys.TutorialData, new TutorialData());
        // If only the tutorial's record was lost, the tutorial must not start again, because it would overwrite the
        // saved match.
        if (!TutorialCompleted && (finishedRounds > 0 || HasPlayed()))
            TutorialCompleted = true;
    }

    public bool TutorialCompleted
    {
        get => _tutorialData.TutorialCompleted;
        set
        {
            _tutorialData.TutorialCompleted = value;
            Save();
        }
    }

    public byte TutorialStep
    {
        set
        {
            if (_tutorialData.TutorialStep == value)
                return;
            _tutorialData.TutorialStep = value;
            Save();
        }
    }

    /// <summary>
    /// Returns whether there is an ordinary saved game. The tutorial saves its match too, but no moves and no finished
    /// rounds.
    /// </summary>
    private bool HasPlayed() =>
        _dataProvider.HasKey<GameSave>(DataKeys.GameSave)
        || _dataProvider.GetValue<MatchSave?>(DataKeys.MatchSave, null) is { } match
            && (match.GameMode != GameMode.Tutorial || match.PlayerWins + match.AIWins + match.DrawsCount > 0);

    /// <summary>
    /// Converts the tutorial's progress from the old format. If both formats exist, the game was closed during the
    /// conversion, and the newer one is used.
    /// </summary>
    private void Migrate()
    {
        if (_dataProvider.GetValue<TutorialData?>(DataKeys.TutorialData_v1, null) is not { } old)
            return;
        if (!_dataProvider.HasKey<TutorialData>(DataKeys.TutorialData))
            _dataProvider.SetValue(
                DataKeys.TutorialData,
                new TutorialData
                {
                    TutorialStep = old.TutorialStep,
                    TutorialCompleted = old.TutorialStep > LastStepOfOldTutorial,
                }
            );
        _dataProvider.Delete<TutorialData>(DataKeys.TutorialData_v1);
    }

    private void Save() => _dataProvider.SetValue(DataKeys.TutorialData, _tutorialData);
}
