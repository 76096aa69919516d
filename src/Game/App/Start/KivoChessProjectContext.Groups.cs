using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>This part creates the services that depend on the configuration and on the player's test groups.</summary>
public sealed partial class KivoChessProjectContext
{
    private void OnAllAbTestsStarted(IKivoAbController abController) => StartFailure.RunStartStep(CreateGameServices);

    private void CreateGameServices()
    {
        _zendesk.SetCustomParameter(KivoZendesk.EuidKey, _appController.Euid);
        SetUpRateUs();
        _gameModes.Initialize();
        Bind(new GsInterDataProvider());
        var newModes = new NewModesLevelsProvider(Service<IConfigController>());
        Bind(newModes);
        var hints = new HintVisualDataProvider(_saves, new InitialHintVisualDataProvider(newModes));
        Bind(hints);
        var analytics = new KivoChessAnalytics(
            _windows,
            _gameProfile,
            _userProfile,
            hints,
            newModes,
            _difficultyProvider
        );
        Bind(analytics);
        Bind(new ProgressProvider(_saves, newModes));
        var balance = new NewModeRemoteBalanceProvider(_appController, _contentFiles);
        balance.Initialize();
        Bind(balance);
        var gameManager = new GameManager();
        Bind(gameManager);

        var undoes = new UndoCountProvider(_gameProfile, _inputLocker, _rewarded.Manager, analytics);
        Bind(undoes);
        if (!_settings.GetValue(DataKeys.StartUndoSet, false))
        {
            _settings.SetValue(DataKeys.StartUndoSet, true);
            undoes.SetStartValue();
        }
        Bind(new HintsReminder(_gameProfile, _saves, newModes, () => gameManager.Game));
        BindWithImplementation<StartNewGameCommand>(new StartNewModeGameCommand());

        SetUpAwards();
        SetUpDailyChallenge();
        SetUpLiveOps();
        SetUpTournaments();
        SetUpTesters();
    }

    // Each feature implements its method in its own folder below Adapters. The method returns at once if the player
    // does not have the feature. If a method is not implemented, its call is left out.
    partial void SetUpAwards();

    partial void SetUpDailyChallenge();

    partial void SetUpLiveOps();

    partial void SetUpTournaments();

    partial void SetUpTesters();
}
