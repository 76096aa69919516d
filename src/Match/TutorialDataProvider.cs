using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Whether the player has been through the first game. Much of the app waits for that.</summary>
public sealed class TutorialDataProvider
{
    private const int LastStepOfOldTutorial = 6;

    private readonly IDataProvider _dataProvider;
    private readonly TutorialData _tutorialData;

    public TutorialDataProvider(IDataProvider dataProvider)
    {
        _dataProvider = dataProvider;
        Migrate();
        _tutorialData = dataProvider.GetValue(DataKeys.TutorialData, new TutorialData());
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
