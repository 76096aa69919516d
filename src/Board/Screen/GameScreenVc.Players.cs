using System.Globalization;
using KivoChess.Chess;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>This part shows the two players, their score or the title of a level, and the pieces that they have captured.</summary>
public sealed partial class GameScreenVc
{
    public void OnCapture(ChessPieceType type, ChessColor color) => GetCapturedPieces(color).Capture(type, color);

    public void OnUndoCapture(ChessPieceType type, ChessColor color) => GetCapturedPieces(color).UndoCapture(type);

    private void ShowPlayers()
    {
        var avatars = Service<AvatarsProvider>();
        _playerAvatar.Picture = avatars.PlayerAvatar;
        _botAvatar.Picture = avatars.BotAvatar;

        if (Service<GameManager>() is not { Match: { } match, Game: { } game })
            return;
        _playerScore.Text = Text(match.GameScore.PlayerWins);
        _botScore.Text = Text(match.GameScore.BotWins);
        _needWins.SetParameters(Text(match.ScoreToWin));
        _vsContainer.Active = Service<NewModesLevelsProvider>().IsNewLevelsFlow;
        _scoreContainer.Active = !_vsContainer.Active;
        if (match.Level is not null)
            ShowLevelTitle(isAlone: match.ScoreToWin == 1);

        if (_hasShownCapturedPieces)
            return;
        _hasShownCapturedPieces = true;
        foreach (var (type, color) in game.CapturedPieces)
            OnCapture(type, color);

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Shows the title of a daily or event level in place of "First to 5". If the level has only one round, replaces
    /// the score by a text that says that only checkmate wins the level.
    /// </summary>
    private void ShowLevelTitle(bool isAlone)
    {
        if (Service<IGameModes>() is var modes && modes.GetLevelTitle().Length == 0)
            return;
        _vsContainer.Active = isAlone;
        _scoreContainer.Active = !isAlone;
        _levelTitle.Node.Active = isAlone;
        if (isAlone)
            _levelTitle.SetText(() =>
                string.Format(
                    CultureInfo.InvariantCulture,
                    Service<ILocalizationController>().GetValueByKey("game_screen_mate_wins"),
                    modes.GetLevelTitle()
                )
            );
        else
            _needWins.SetText(modes.GetLevelTitle);
    }

    /// <summary>Returns the row with the pieces that the side with this colour has captured.</summary>
    private DestroyedPiecesView GetCapturedPieces(ChessColor color) =>
        color == KivoChessGameGUI.PlayerColor ? _player : _opponent;
}
