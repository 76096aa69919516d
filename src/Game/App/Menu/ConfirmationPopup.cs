using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Asks whether a new game may replace the saved match, which is deleted only when the new game starts. All other input
/// is locked while the popup opens, and again from the player's answer until the menu is visible.
/// </summary>
public sealed class ConfirmationPopup : AbstractWindowViewController, IOpen<InputLocker.InputLock>
{
    private const int FramesUntilNewGame = 2;

    [Authored]
    private KivoButton _newGameButton = null!;

    [Authored]
    private KivoButton _cancelButton = null!;

    [Authored]
    private LocalizedRichTextField _bodyText = null!;

    [Authored]
    private LocalizedRichTextField _restartButtonText = null!;

    private InputLocker _inputLocker = null!;
    private KivoChessAnalytics _analytics = null!;
    private StartNewModeGameCommand _startNewModeGameCommand = null!;
    private NewModesLevelsProvider _newModesLevelsProvider = null!;

    private InputLocker.InputLock? _openLock;
    private InputLocker.InputLock? _closeLock;
    private bool _newGame;

    public override string ScreenId => Constants.ScreenId.AreYouSurePopup;

    public void Open(InputLocker.InputLock openLock) => _openLock = openLock;

    protected override void OnInit()
    {
        base.OnInit();
        _inputLocker = Service<InputLocker>();
        _analytics = Service<KivoChessAnalytics>();
        _startNewModeGameCommand = Service<StartNewModeGameCommand>();
        _newModesLevelsProvider = Service<NewModesLevelsProvider>();
        (_bodyText.KeyProperty, _restartButtonText.KeyProperty) = _newModesLevelsProvider.IsNewLevelsFlow
            ? (KivoChessLocalKeys.ConfirmationRestartWindow.NewModesBodyKey, KivoChessLocalKeys.RestartButtonKey)
            : (KivoChessLocalKeys.ConfirmationRestartWindow.NormalBodyKey, KivoChessLocalKeys.NewGameButtonKey);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        _analytics.SendGScreen(ScreenId);
    }

    protected override void AfterShow() => ReleaseOpenLock();

    protected override void OnSubscribe()
    {
        _manager.OnEscape = OnCancel;
        _newGameButton.Subscribe(OnNewGame);
        _cancelButton.Subscribe(OnCancel);
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        _newGameButton.UnsubscribeAll();
        _cancelButton.UnsubscribeAll();
    }

    protected override void AfterHide()
    {
        ReleaseOpenLock(); // also releases the lock if the popup could not be shown
        // Waits until the menu is visible again before another window opens.
        Deferred.DoInFrames(FramesUntilNewGame, () =>
        {
            if (_newGame)
                _startNewModeGameCommand.StartNewGame(isMenu: true);
            _newGame = false;
            _closeLock?.Unlock();
            _closeLock = null;
        });
    }

    private void ReleaseOpenLock()
    {
        _openLock?.Unlock();
        _openLock = null;
    }

    private void OnNewGame()
    {
        _newGame = true;
        Answer(EventScreenActions.Yes);
    }

    private void OnCancel() => Answer(EventScreenActions.No);

    private void Answer(string action)
    {
        _closeLock = _inputLocker.LockInput(LockType.UI);
        _manager.Back();
        _analytics.SendGScreenAction(ScreenId, action);
    }
}
