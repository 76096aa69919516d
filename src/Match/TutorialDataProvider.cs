using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Whether the player has been through the first game. Much of the app waits for that.</summary>
public sealed class TutorialDataProvider
{
    private const int LastStepOfOldTutorial = 6;

    private readonly IDataProvider _dataProvider;
    private readonly TutorialData _tutorialData;

    /// <param name="finishedRounds">In all games of this player.</param>
    public TutorialDataProvider(IDataProvider dataProvider, int finishedRounds = 0)
    {
        _dataProvider = dataProvider;
        Migrate();
        _tutorialData = dataProvider.GetValue(DataKeys.TutorialData, new TutorialData());
        // This record may be lost alone, and the lesson would take the place of the saved match.
        if (!TutorialCompleted && (finishedRounds > 0 || HasPlayed())) TutorialCompleted = true;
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
            if (_tutorialData.TutorialStep == value) return;
            _tutorialData.TutorialStep = value;
            Save();
        }
    }

    /// <summary>The lesson saves its match too, but neither a move nor a finished round.</summary>
    private bool HasPlayed() => _dataProvider.HasKey<GameSave>(DataKeys.GameSave)
        || _dataProvider.GetValue<MatchSave?>(DataKeys.MatchSave, null) is { } match && (match.GameMode != GameMode.Tutorial || match.PlayerWins + match.AIWins + match.DrawsCount > 0);

    /// <summary>Where both records are there, the game ended between the two steps, and the newer one holds.</summary>
    private void Migrate()
    {
        if (_dataProvider.GetValue<TutorialData?>(DataKeys.TutorialData_v1, null) is not { } old) return;
        if (!_dataProvider.HasKey<TutorialData>(DataKeys.TutorialData))
            _dataProvider.SetValue(DataKeys.TutorialData, new TutorialData
            {
                TutorialStep = old.TutorialStep,
                TutorialCompleted = old.TutorialStep > LastStepOfOldTutorial,
            });
        _dataProvider.Delete<TutorialData>(DataKeys.TutorialData_v1);
    }

    private void Save() => _dataProvider.SetValue(DataKeys.TutorialData, _tutorialData);
}
