using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The third wave: what depends on the test groups, and on the configuration that came before them.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored] private Asset<RateUsConfig> _rateUs;
    [Authored] private Asset<RichFontsControllerSettings> _rateUsFonts;

    private void OnAllAbTestsStarted(IKivoAbController abController)
    {
        _zendesk.SetCustomParameter("360012974318", _appController.Euid);
        var rateUs = new RateUsController(_rateUs.Value, new RateUsUiAdapter(), _settings, GetInstance<IConfigController>()!, _kivoUtils, _contentFiles,
            new LanguageDetector(_kivoUtils), LocalizationControllerBase.Instance!, RichFontsControllerBase.Instance, _numbers.Value, _rateUsFonts.Value);
        rateUs.Initialize();
        Bind(rateUs);
        Bind(rateUs.Controller);
        _gameModes.Initialize();
        Bind(new GsInterDataProvider());
        var newModes = new NewModesLevelsProvider(GetInstance<IConfigController>()!);
        Bind(newModes);
        var hints = new HintVisualDataProvider(_saves, new InitialHintVisualDataProvider(newModes));
        Bind(hints);
        var analytics = new KivoChessAnalytics(_windows, _gameProfile, _userProfile, hints, newModes, _difficultyProvider);
        Bind(analytics);
        Bind(new ProgressProvider(_saves, newModes));
        var balance = new NewModeRemoteBalanceProvider(_appController, _contentFiles);
        balance.Initialize();
        Bind(balance);
        var gameManager = new GameManager();
        Bind(gameManager);

        var undoes = new UndoCountProvider(_gameProfile, _inputLocker, _rewarded, analytics);
        Bind(undoes);
        if (!_settings.GetValue("start_undo_set", false))
        {
            _settings.SetValue("start_undo_set", true);
            undoes.SetStartValue();
        }
        Bind(new HintsReminder(_gameProfile, _saves, newModes, () => gameManager.Game));
        BindWithImplementation<StartNewGameCommand>(new StartNewModeGameCommand());

        // There is no guided first game yet. Earlier, the progress would take a new player for an old one, with everything open.
        if (GetInstance<TutorialDataProvider>() is { TutorialCompleted: false } tutorial) tutorial.TutorialCompleted = true;
    }
}
