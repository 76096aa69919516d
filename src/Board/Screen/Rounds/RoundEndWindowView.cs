using System.Globalization;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

public sealed class RoundEndWindowView : AbstractWindowView
{
    [Authored] private LocalizedRichTextField _titleText = null!, _subtitleText = null!;
    [Authored] private Image _playerAvatar = null!, _botAvatar = null!;

    // Of each side, the badge or the plain icon is shown, and the point beside the score.
    [Authored] private Node _playerBadge = null!, _playerIcon = null!, _playerPoint = null!;
    [Authored] private Node _botBadge = null!, _botIcon = null!, _botPoint = null!;

    [Authored] private Label _playerScore = null!, _botScore = null!;
    [Authored] private ParametrizedLocalizedRichTextField _scoreToWin = null!;
    [Authored] private Box _chessBoardRoot = null!;
    private Node? _board;

    [Authored] public Button ContinueButton { get; private set; } = null!;

    public void SetFinish(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        (_titleText.KeyProperty, _subtitleText.KeyProperty) = KivoChessLocalKeys.Finish.GetTitleKey(finish, winner);
        var avatars = ProjectContext.Service<AvatarsProvider>();
        (_playerAvatar.Picture, _botAvatar.Picture) = (avatars.PlayerAvatar, avatars.BotAvatar);
        _playerBadge.Active = _playerPoint.Active = winner == KivoChessGameWinner.Player;
        _botBadge.Active = _botPoint.Active = winner == KivoChessGameWinner.Opponent;
        (_playerIcon.Active, _botIcon.Active) = (!_playerBadge.Active, !_botBadge.Active);
    }

    public void SetScore(GameScore score, int scoreToWin)
    {
        _playerScore.Text = Text(score.PlayerWins);
        _botScore.Text = Text(score.BotWins);
        _scoreToWin.SetParameters(Text(scoreToWin));

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The final position. The window has to be in its place by then.</summary>
    public void CopyBoard()
    {
        _board?.Destroy();
        _board = ProjectContext.Service<GameController>().CopyTilesAndToWinField(_chessBoardRoot, keepScale: false);
    }

    protected override void OnUnsubscribe() => ContinueButton.ClearClicked();
}
