using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Connects the board with the rest of the app while a game scene exists. Starts or continues the player's round, opens
/// windows for the board, and shows how a round has ended.
/// </summary>
public sealed class GameController : IRoundHost, IApplicationFocusListener, IDisposable
{
    /// <summary>Radius of the corners of a copied board, in units of its window.</summary>
    private const float CopiedBoardCornerRadius = 12;

    private readonly KivoChessGameGUI _board;
    private readonly IWindowsManager _windowsManager;
    private readonly GameSaveProvider _gameSaveProvider = Service<GameSaveProvider>();
    private readonly MatchSaveProvider _matchSaveProvider = Service<MatchSaveProvider>();
    private readonly GameManager _gameManager = Service<GameManager>();
    private readonly IGameModes _gameModeController = Service<IGameModes>();
    private readonly KivoChessAdsManager _adsManager = Service<KivoChessAdsManager>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private readonly AppStateObserver _appStateObserver = Service<AppStateObserver>();
    private readonly TutorialDataProvider _tutorialDataProvider = Service<TutorialDataProvider>();
    private readonly InputLocker _inputLocker = Service<InputLocker>();
    private readonly HintsReminder _hintsReminder = Service<HintsReminder>();
    private readonly GsInterDataProvider _interstitialData = Service<GsInterDataProvider>();
    private readonly RateUsController _rateUsController = Service<RateUsController>();
    private readonly InterstitialPlacementGameProgress _adDuringGame = new();
    private readonly IGameData? _gameData;
    private readonly Action _openSettings;
    private bool _isInBackground;

    /// <param name="openSettings">Opens the settings, which belong to the app and not to the board.</param>
    public GameController(KivoChessGameGUI board, IWindowsManager windowsManager, Action openSettings)
    {
        _board = board;
        _windowsManager = windowsManager;
        _openSettings = openSettings;
        _gameData = _gameModeController.GameData;
        _appStateObserver.AddListener(this);
    }

    private GameMode Mode => _gameData?.GameMode ?? GameMode.Default;
    private GameScreenVc? Screen => ((IControllersFactory)_windowsManager).GetController<GameScreenVc>();

    /// <summary>Continues the saved match or starts a new one. New players start with the tutorial.</summary>
    public void StartGame()
    {
        // Clears the cached decision whether to ask for a rating. It remains from the last match if the player left
        // before the question.
        _rateUsController.Controller.ClearCachedResponse();
        _board.Initialize();
        _board.OnWin += ShowWin;
        _board.OnLose += ShowResultAfterAd;
        _board.OnDraw += ShowResultAfterAd;
        _board.OnPromotion += OnPromotion;
        _board.OnCapture += OnCapture;
        _board.OnUndoCapture += OnUndoCapture;
        _board.MovePlayed += OnMovePlayed;
        _board.OpponentMoved += OnOpponentMoved;
        _gameManager.RoundStarted += _board.StartGame;

        if (Mode == GameMode.Tutorial && !_tutorialDataProvider.TutorialCompleted)
            StartTutorial();
        else if (Mode != GameMode.FENDebug)
            StartMatch();
        UpdateProgress();
        _gameModeController.OnLevelStarted(_gameData);
    }

    /// <summary>Saves the game when the player leaves it, and reports this to analytics.</summary>
    public void OnBack()
    {
        _board.SaveGame();
        UpdateProgress(); // the player may have undone moves since the last update
        _gameModeController.OnGameScreenBackClick(_gameData);
        if (_gameManager is { Game: { } game, Match: { } match })
            _analytics.SendGGameQuit(game, match);
    }

    public void OnAppFocusChanged(bool hasFocus)
    {
        if (_gameManager is not { Game: { } game, Match: { } match })
            return;
        // Ignores the focus that the app gets after an ad before the game, because the game was not in the background.
        if (hasFocus == !_isInBackground)
            return;
        _isInBackground = !hasFocus;
        if (hasFocus)
            _analytics.SendGGameContinue(game, match, "");
        else
            _analytics.SendGGameQuit(game, match);
    }

    public void OpenSettings() => _openSettings();

    /// <summary>
    /// Updates the round after the settings were closed, because the player may have switched confirmations on or off.
    /// </summary>
    public void UpdateConfirm()
    {
        _board.UpdateConfirm();
        Screen?.OnGameStateChanged();
    }

    /// <summary>Copies the final position into a window.</summary>
    /// <param name="keepScale">
    /// Whether the copy stays exactly over the game's board, so that it can be animated from there. Otherwise it fills
    /// the box.
    /// </param>
    public Node CopyTilesAndToWinField(Box fieldRoot, bool keepScale)
    {
        var root = Service<BoardView>().CopyBoard();
        if (keepScale)
            return root;
        foreach (var tile in root.AllBelow<KivoChessTile>())
        {
            tile.Order = null;
            tile.Radius = CopiedBoardCornerRadius / fieldRoot.Size.X * 8 * BoardPlaces.TileSize;
        }
        // The pieces become part of the window, so that other windows can cover them.
        foreach (var piece in root.AllBelow<KivoChessPiece>())
            piece.Order = null;
        root.Scale = new(GetWorldToUIChessBoardMultiplier(fieldRoot));
        root.WorldPosition = new(
            System.Numerics.Vector2.Transform(fieldRoot.Rect.Center, fieldRoot.ToWorld),
            fieldRoot.WorldDepth
        );
        root.SetParent(fieldRoot, keepPlace: true);
        return root;
    }

    /// <summary>
    /// Moves and scales a part of a window, so that the copy of the board in it exactly covers the board of the game.
    /// </summary>
    /// <param name="part">The part to move. Its centre is also the centre of the copy.</param>
    public static void PlaceOverBoard(Box part, Box fieldRoot)
    {
        part.Scale = System.Numerics.Vector2.One;
        part.Scale = new(1 / GetWorldToUIChessBoardMultiplier(fieldRoot));
        part.WorldPosition = GetChessBoardWorldPosition() with { Z = part.WorldDepth };
    }

    /// <summary>Returns the scale with which the board fills a box.</summary>
    public static float GetWorldToUIChessBoardMultiplier(Box target) =>
        MathF.Abs(target.WorldScale.X) * target.Size.X / (8 * BoardPlaces.TileSize);

    /// <summary>Returns the centre of the board, which never moves.</summary>
    public static System.Numerics.Vector3 GetChessBoardWorldPosition() => default;

    public void Dispose()
    {
        _gameManager.RoundStarted -= _board.StartGame;
        _board.StopRound();
        _appStateObserver.RemoveListener(this);
    }

    IDisposable IRoundHost.LockInput() => _inputLocker.LockInput(LockType.All);

    void IRoundHost.UnlockInput() => _inputLocker.UnlockInput();

    bool IRoundHost.IsBoardOnTop => !SceneHelper.IsSceneLoading && _windowsManager.GetTop() is null or GameScreenVc;

    void IRoundHost.SaveGame() => _gameManager.SaveGame();

    KivoChessGameResult IRoundHost.FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner) =>
        _gameManager.FinishGame(finish, winner);

    bool IRoundHost.IsAdDue => _adDuringGame.ShouldShowInterstitial;
    bool IRoundHost.ShouldAnnounceAd => _interstitialData.GsInterEmojiEnabled && _adDuringGame.IsReady;

    void IRoundHost.ShowAd(Action onComplete)
    {
        if (_adDuringGame.IsReady)
            _analytics.SendGInterAdsShowGameInProgress(
                _interstitialData.GsInterEmojiEnabled,
                _gameManager.Match!.GameScore.TotalGames
            );
        _adDuringGame.ShowInterstitial(onComplete, null);
    }

    private void StartTutorial() =>
        _gameManager.StartTutorialGame(
            Service<NewModesLevelsProvider>().CurrentNewModesType == NewModesType.Challenges
                ? new(ChessConstants.NoLevel, ChessConstants.EmptyBalance, null)
                : _gameData?.GameConfiguration
        );

    private void StartMatch()
    {
        if (_gameData?.Rules is { } level)
        {
            if (_matchSaveProvider.LoadMatch(level.SaveSlot) is { } begun)
                _gameManager.StartGameFromSave(begun, _gameSaveProvider.LoadGame(level.SaveSlot), level);
            else
                _gameManager.StartNewLevel(level);
            return;
        }
        if (_matchSaveProvider.LoadMatch() is null)
            _matchSaveProvider.MigrateFromGameSave();
        var match = _matchSaveProvider.LoadMatch();
        // A level of the daily challenge or of an event must not continue a match of another mode.
        if (match is not null && (Mode is GameMode.Default or GameMode.Tutorial || match.GameMode == Mode))
        {
            _gameManager.StartGameFromSave(match, _gameSaveProvider.LoadGame());
            return;
        }
        var (difficulty, progress) = (Service<DifficultyProvider>(), Service<ProgressProvider>());
        // The difficulty of the last match may be locked again if the saved progress was lost.
        if (!progress.IsDifficultyUnlocked(difficulty.SelectedType))
            difficulty.SetType(progress.HighestDifficultyUnlocked, 0);
        _gameManager.StartNewGame(
            difficulty.SelectedType,
            Service<GameOptionsProvider>().WinToFinish,
            _gameData?.GameConfiguration
        );
    }

    private void OnPromotion(ChessColor color) =>
        _windowsManager.Open<PromotionPopup, PromotionPopupSettings>(new(color), isPopup: true);

    private void OnCapture(ChessPieceType type, ChessColor color) => Screen?.OnCapture(type, color);

    private void OnUndoCapture(ChessPieceType type, ChessColor color) => Screen?.OnUndoCapture(type, color);

    private void OnMovePlayed(PlayedMove played)
    {
        UpdateProgress();
        _gameModeController.OnLevelProgressChanged(_gameData);
        if (_analytics.NeedSendGMove)
            _analytics.SendGMove(_gameManager.Game!, _gameManager.Match!, _board.State.Score, played);
    }

    private void UpdateProgress()
    {
        if (_gameData is null || _gameManager.Game is not { } round || round is { Moves.Count: 0, UndoCount: 0 })
            return; // no level is being played, or no move has been made yet
        _gameData.LevelProgress = LevelProgress.Calculate(round, _board.UnconfirmedMove);
        _gameData.LevelTime1S = round.TimeInSeconds;
    }

    /// <summary>
    /// Shows the result of a won round. An ad is shown before the result, unless the player will be asked for a rating.
    /// </summary>
    private void ShowWin(KivoChessGameResult result)
    {
        if (result.Match.IsMatchOver && _rateUsController.Controller.NeedShowRateUs().Result)
            ShowResult(result);
        else
            ShowResultAfterAd(result);
    }

    private void OnOpponentMoved() =>
        Deferred.WaitFor(
            () => !_inputLocker.IsLocked,
            () =>
            {
                if (_board.IsPlayerTurn && Screen is { CanShowHintsReminder: true })
                    _hintsReminder.TryShowTooltipOnCapture();
            },
            _board
        );

    /// <summary>
    /// Shows the result once: after an ad, or at once if there is none. All input has been locked since the end of the
    /// round.
    /// </summary>
    private void ShowResultAfterAd(KivoChessGameResult result)
    {
        var isShown = false;
        _adsManager.ShowInterstitial(AdsPlacements.GameOverInterstitial, state =>
        {
            if (isShown || state is not (AdState.closed or AdState.noads))
                return;
            isShown = true;
            if (_board.Alive)
                ShowResult(result);
        });
    }

    private void ShowResult(KivoChessGameResult result)
    {
        _inputLocker.UnlockInput();
        _board.ChangeTilesColorToOriginal(); // removes the selection, because the result shows copies of the board
        if (result.Match.IsMatchOver)
            _gameModeController.OpenResultScreen(_windowsManager, _gameData, result);
        else
            _windowsManager.Open<RoundEndWindowController, RoundEndSettings>(
                new(result.Match, result.FinishType, result.Winner)
            );
    }
}
