using KivoChess.Chess;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Shows the result after the last round of a match, until the player chooses what to do next.</summary>
public sealed class WinScreenController : AbstractWindowController<WinScreenView>, IOpen<WinScreenSettings>
{
    /// <summary>Seconds before a popup may cover the result.</summary>
    private const float SecondsBeforePopups = 2;

    private readonly GameModeController _gameModeController = Service<GameModeController>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private readonly StartNewModeGameCommand _startNewGameCommand = Service<StartNewModeGameCommand>();
    private readonly InterstitialPlacementStartGame _startGameInterstitial = new();
    private WinScreenSettings _settings = null!;

    /// <summary>
    /// Whether the result has been animated. This happens only once, also when the player returns from another window.
    /// </summary>
    private bool _wasResultShown;
    private bool _isLeaving;

    public override string ScreenId =>
        _settings.IsTutorial ? Constants.ScreenId.TutorialCompletedScreen
        : _settings.IsWon ? Constants.ScreenId.WinScreen
        : _settings.IsLost ? Constants.ScreenId.LoseScreen
        : Constants.ScreenId.DrawScreen;

    public void Open(WinScreenSettings value)
    {
        if (value.WinScreenMode is not (GameMode.Default or GameMode.DailyChallenge or GameMode.LiveOps))
            throw new ArgumentOutOfRangeException(nameof(value), value.WinScreenMode, "This mode has no result screen");
        _settings = value;
        _wasResultShown = false;
        _view.CustomizeView(value);
        _view.SetButtons(_gameModeController.GetWinScreenConfig(value, NextLevel, Main));
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => { };
        _view.OnSubscribe();
    }

    protected override void OnUnsubscribe()
    {
        _isLeaving = false; // the player may come back from the window for the next game
        _manager.OnEscape = null;
    }

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        base.OnShow(
            playAnimation && !_wasResultShown,
            _wasResultShown
                ? onComplete
                : () =>
                {
                    _wasResultShown = true;
                    onComplete();
                    _view.HasPendingPopups = true;
                    Deferred.DoInSeconds(SecondsBeforePopups, ShowPopups, _view);
                }
        );
        _analytics.SendGScreen(ScreenId);
    }

    protected override void OnHide(bool playAnimation, Action onComplete)
    {
        _manager.OnEscape = null;
        base.OnHide(playAnimation, onComplete);
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => _view.OnOrientationChanged();

    /// <summary>
    /// Starts the next match or level. Ignores the second click of a double click, which would start another one.
    /// </summary>
    private void NextLevel()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        if (_settings.Match.Level is null || _gameModeController.GameData is not { } level)
            _startNewGameCommand.StartNewGame(isMenu: false);
        else
            _startGameInterstitial.ShowInterstitial(() => _gameModeController.RequestGameStart(level), null);
        _analytics.SendGScreenAction(
            ScreenId,
            _settings.IsLost ? EventScreenActions.Restart : EventScreenActions.NewGame
        );
    }

    private void Main()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        _analytics.SendGScreenAction(ScreenId, EventScreenActions.MainScreen);
        SceneHelper.LoadSceneAsync(ProjectScenes.Menu);
    }

    /// <summary>
    /// Shows the popups one after another, each when no other window covers the result. Stops if the player leaves the
    /// result.
    /// </summary>
    private void ShowPopups() =>
        RunWhenInFront(() =>
        {
            if (!_isLeaving)
                ShowUnlockedPopup();
            RunWhenInFront(AskForRating);
        });

    private void RunWhenInFront(Action action) =>
        Deferred.WaitFor(() => _isLeaving || _manager.GetTop() == this, action, _view);

    private void AskForRating()
    {
        if (!_isLeaving)
            Service<RateUsController>().ShowRateDialog(_gameModeController.RateUsPlacement);
        _view.HasPendingPopups = false;
    }

    private void ShowUnlockedPopup()
    {
        if (_settings.UnlockedDifficulty is var unlocked and not DifficultyType.None)
            _manager.Open<DifficultyUnlockedWindowController, DifficultyUnlockedSettings>(
                new() { UnlockedDifficulty = unlocked },
                isPopup: true
            );
    }
}
