using KivoChess.Chess;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>The result of a round and the score of the match.</summary>
public sealed class RoundEndSettings(KivoChessMatch match, ChessGameFinishType finishType, KivoChessGameWinner winner)
{
    public GameScore GameScore => match.GameScore;
    public int ScoreToWin => match.ScoreToWin;
    public ChessGameFinishType FinishType => finishType;
    public KivoChessGameWinner Winner => winner;
}

/// <summary>Shows the result between two rounds of a match. The player can only continue with the next round.</summary>
public sealed class RoundEndWindowController : AbstractWindowController<RoundEndWindowView>, IOpen<RoundEndSettings>
{
    private readonly IGameModes _gameModeController = Service<IGameModes>();
    private readonly InterstitialPlacementStartGame _startGameInterstitial = new();
    private bool _isLeaving;

    public override string ScreenId => Constants.ScreenId.RoundEnd;

    public void Open(RoundEndSettings value)
    {
        _isLeaving = false;
        _view.SetFinish(value.FinishType, value.Winner);
        _view.SetScore(value.GameScore, value.ScoreToWin);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => { };
        _view.ContinueButton.Clicked += ContinueGame;
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => _view.FinishAnimation();

    /// <summary>Starts the next round of the same match or level.</summary>
    private void ContinueGame()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        _startGameInterstitial.ShowInterstitial(
            () =>
                _gameModeController.RequestGameStart(
                    _gameModeController.GameData ?? new DefaultGameData(GameMode.Default, null)
                ),
            null
        );
    }
}
