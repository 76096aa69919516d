using System.Globalization;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The main menu. Starts a new game or continues the saved one, and opens the settings and the features' screens.
/// </summary>
public sealed class MainMenuWindowController : AbstractWindowController<MainMenuWindowView>, IMenu
{
    private readonly GameProfileManager _gameProfileManager = Service<GameProfileManager>();
    private readonly IKivoAppController _appController = Service<IKivoAppController>();
    private readonly MatchSaveProvider _matchSaveProvider = Service<MatchSaveProvider>();
    private readonly GameSaveProvider _gameSaveProvider = Service<GameSaveProvider>();
    private readonly InputLocker _inputLocker = Service<InputLocker>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private readonly StartNewModeGameCommand _startNewModeGameCommand = Service<StartNewModeGameCommand>();
    private readonly NewModesLevelsProvider _newModesLevelsProvider = Service<NewModesLevelsProvider>();
    private readonly ContinueGameCommand _continueGameCommand = new();
    private MenuEntries _entries = null!;

    /// <summary>The saved match. Read only once, because no match can be played while the menu exists.</summary>
    private MatchSave? _matchSave;

    public override string ScreenId => Constants.ScreenId.MainScreen;

    IWindowsManager IMenu.Windows => _manager;

    void IMenu.CloseMenu(Action? then)
    {
        Service<SceneFade>().CrossFade();
        (_manager as WindowsManager)?.CloseAll();
        then?.Invoke();
    }

    protected override void OnInit()
    {
        _matchSave = _matchSaveProvider.LoadMatch();
        if (_matchSave is null && _gameSaveProvider.LoadGame() is not null)
        {
            _matchSaveProvider.MigrateFromGameSave();
            _matchSave = _matchSaveProvider.LoadMatch();
        }
        _view.SetContinueButtonActive(_matchSave is not null);
        SetButtonTexts();
        _entries = new(this, _view.Node, _view.DissolveCurrentPicture, _view.Sheet.LayOut);
        base.OnInit();
    }

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        _entries.Show();
        base.OnShow(playAnimation, onComplete);
        _analytics.SendGScreen(ScreenId);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = OnEscape;
        _view.Subscribe(StartGame, ContinueGame, OnSettings);
        _entries.Subscribe();
        _appController.SessionStateChanged += OnSessionStateChanged;
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _entries.Unsubscribe();
        _appController.SessionStateChanged -= OnSessionStateChanged;
        base.OnUnsubscribe();
    }

    protected override void OnHide(bool playAnimation, Action onComplete) => base.OnHide(playAnimation, () =>
        {
            _entries.Hide();
            onComplete();
        });

    /// <summary>
    /// Also hides the entries of features when the scene is unloaded, because the entries listen to features that
    /// continue to exist.
    /// </summary>
    protected override void OnFinalize() => _entries.Hide();

    /// <summary>
    /// Sets the texts of the game buttons. Players with levels see the number of the level, all others the difficulty
    /// of the saved match.
    /// </summary>
    private void SetButtonTexts()
    {
        var level = _gameProfileManager.Level.ToString(CultureInfo.InvariantCulture);
        if (!_newModesLevelsProvider.IsNewLevelsFlow)
        {
            _view.SetNewGameText(KivoChessLocalKeys.NewGameButtonKey);
            _view.SetContinueDetail(
                KivoChessLocalKeys.Difficulties.GetKeyForDifficulty(_matchSave?.DifficultyType ?? DifficultyType.None)
            );
            return;
        }
        if (_matchSave is null)
            _view.SetNewGameText(KivoChessLocalKeys.DynamicLevelKey, level);
        else
            _view.SetNewGameText(KivoChessLocalKeys.RestartButtonKey);
        _view.SetContinueDetail(KivoChessLocalKeys.DynamicLevelKey, level);
    }

    private void StartGame()
    {
        // The confirmation popup gets an input lock, which it releases as soon as it is visible.
        if (_matchSave is not null)
            _manager.Open<ConfirmationPopup, InputLocker.InputLock>(_inputLocker.LockInput(LockType.UI), isPopup: true);
        else
            _startNewModeGameCommand.StartNewGame(isMenu: true);
        _analytics.SendGScreenAction(ScreenId, EventScreenActions.NewGame);
    }

    private void ContinueGame()
    {
        _continueGameCommand.Continue(_matchSave);
        _analytics.SendGScreenAction(ScreenId, EventScreenActions.ContinueGame);
    }

    /// <summary>
    /// Leaves full screen, which has no title bar with a button for that. On a phone, puts the game into the
    /// background. Does nothing for a repeated key press, with which the player only wanted to close several windows.
    /// </summary>
    private static void OnEscape()
    {
        if (World.Current.Input.BackPressedAgain)
            return;
        if (ScreenUtils.IsTablet)
            ApplicationUtils.LeaveFullScreen();
        else
            ApplicationUtils.GoToBackground();
    }

    private void OnSettings()
    {
        _analytics.SendAppSettingsClick();
        _manager.Open<SettingsScreenVc>(SheetOrPage.OpenTransition, SheetOrPage.IsSheet);
        _analytics.SendGScreenAction(ScreenId, EventScreenActions.Settings);
    }

    /// <summary>Opens the link with which the player may have returned to the game.</summary>
    private static void OnSessionStateChanged(KivoSessionState state)
    {
        if (state is KivoSessionState.started or KivoSessionState.merged)
            DeepLinkHelper.ProcessDeepLink(DeepLinkHelper.GetDeepLink());
    }
}
