using System.Globalization;
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Shows the result of a round. The game screen dissolves around the board, and the board moves into its frame.
/// </summary>
public sealed class RoundEndWindowView : AbstractWindowView, IShowAnimation
{
    private const float DissolveSeconds = 0.15f;
    private const float MoveSeconds = 0.3f;

    [Authored]
    private LocalizedRichTextField _titleText = null!;

    [Authored]
    private LocalizedRichTextField _subtitleText = null!;

    [Authored]
    private Image _playerAvatar = null!;

    [Authored]
    private Image _botAvatar = null!;

    // The winner's avatar has a badge, and the winner's score a point. The other player has a plain icon.
    [Authored]
    private Node _playerBadge = null!;

    [Authored]
    private Node _playerIcon = null!;

    [Authored]
    private Node _playerPoint = null!;

    [Authored]
    private Node _botBadge = null!;

    [Authored]
    private Node _botIcon = null!;

    [Authored]
    private Node _botPoint = null!;

    [Authored]
    private Label _playerScore = null!;

    [Authored]
    private Label _botScore = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField _scoreToWin = null!;

    [Authored]
    private Box _chessBoardRoot = null!;

    /// <summary>Picture of the game screen at the end of the round.</summary>
    [Authored]
    private Afterimage _gameScreen = null!;

    [Authored]
    private Box _level = null!;

    [Authored]
    private Group[] _fading = [];
    private Sequence? _sequence;

    [Authored]
    public Button ContinueButton { get; private set; } = null!;

    public void SetFinish(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        (_titleText.KeyProperty, _subtitleText.KeyProperty) = KivoChessLocalKeys.Finish.GetTitleKey(finish, winner);
        var avatars = Service<AvatarsProvider>();
        _playerAvatar.Picture = avatars.PlayerAvatar;
        _botAvatar.Picture = avatars.BotAvatar;
        _playerBadge.Active = _playerPoint.Active = winner == KivoChessGameWinner.Player;
        _botBadge.Active = _botPoint.Active = winner == KivoChessGameWinner.Opponent;
        _playerIcon.Active = !_playerBadge.Active;
        _botIcon.Active = !_botBadge.Active;
        _gameScreen.Capture();
    }

    public void SetScore(GameScore score, int scoreToWin)
    {
        _playerScore.Text = Text(score.PlayerWins);
        _botScore.Text = Text(score.BotWins);
        _scoreToWin.SetParameters(Text(scoreToWin));

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        GameController.PlaceOverBoard(_level, _chessBoardRoot);
        foreach (var group in _fading)
            group.Opacity = 0;
        var sequence = _sequence = new Sequence().Then(_gameScreen.Dissolve(DissolveSeconds));
        sequence.Then(Eased(_level.ScaleTo(1, MoveSeconds))).With(Eased(_level.OffsetTo(Vector2.Zero, MoveSeconds)));
        foreach (var group in _fading)
            sequence.With(Eased(group.FadeTo(1, MoveSeconds)));
        sequence.EndWith(this).OnDone(onComplete);

        static Tween Eased(Tween tween) => tween.Ease(AnimationUtils.DefaultCurve);
    }

    /// <summary>Also copies the final position. The window must have its final layout before that.</summary>
    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        _chessBoardRoot.Get<CopiedBoard>()!.Copy();
        onComplete?.Invoke();
    }

    /// <summary>Ends a running animation, because its positions are wrong after the screen was rotated.</summary>
    public void FinishAnimation()
    {
        if (_sequence is { Active: true })
            _sequence.Finish();
    }

    protected override void OnUnsubscribe() => ContinueButton.RemoveClickListeners();
}
