using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>This part counts finished rounds and adapts the difficulty.</summary>
public sealed partial class KivoChessMatch
{
    private static NewModesLevelsProvider NewModesLevels => Service<NewModesLevelsProvider>();

    /// <summary>
    /// Whether the match is finished. Draws can finish only a level. An ordinary match continues with the next round.
    /// </summary>
    public bool IsMatchOver =>
        GameScore.PlayerWins >= ScoreToWin
        || GameScore.BotWins >= ScoreToWin
        || (Level is not null || NewModesLevels.IsNewLevelsFlow) && GameScore.DrawsCount >= ScoreToWin;

    /// <summary>Counts a finished round. Only a checkmate gives a point.</summary>
    public void FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        if (finish != ChessGameFinishType.Checkmate)
            winner = KivoChessGameWinner.None;
        switch (winner)
        {
            case KivoChessGameWinner.Player:
                GameScore.GivePointToPlayer();
                break;
            case KivoChessGameWinner.Opponent:
                GameScore.GivePointToBot();
                break;
            default:
                GameScore.Draw();
                break;
        }
        // Levels of the daily challenge and of live events do not change the difficulty of ordinary matches.
        if (Level is null)
            AdaptDifficulty(winner);
    }

    private void AdaptDifficulty(KivoChessGameWinner winner)
    {
        switch (NewModesLevels.CurrentNewModesType)
        {
            case NewModesType.Challenges when winner == KivoChessGameWinner.Opponent:
                _difficultyProvider.DecreaseGameDifficulty();
                break;
            case NewModesType.Challenges:
                _difficultyProvider.HaveDifficultyConfigurationForChallenge = false;
                break;
            case NewModesType.Off or NewModesType.NoHints when winner != KivoChessGameWinner.None:
                _difficultyProvider.ChangeOffset(winner == KivoChessGameWinner.Player ? 1 : -1);
                UseSelectedDifficulty();
                break;
        }
    }
}
