/*
 * Turns the end of a round into a score and a new strength for the opponent. FinishGame adds the
 * point or draw first, then hands the same winner to AdaptDifficulty. IsMatchOver only reads the
 * score, so it must be asked after FinishGame, as GameManager does.
 */
using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Game;

/// <summary>How rounds count, and what they do to the opponent's strength.</summary>
public sealed partial class KivoChessMatch
{
    private readonly NewModesLevelsProvider _newModes = ProjectContext.GetInstance<NewModesLevelsProvider>()!;

    /// <summary>Draws end a match only where levels follow each other.</summary>
    public bool IsMatchOver =>
        GameScore.PlayerWins >= ScoreToWin || GameScore.BotWins >= ScoreToWin
        || _newModes.IsNewLevelsFlow && GameScore.DrawsCount >= ScoreToWin;

    /// <summary>Counts a finished round. Only a checkmate gives a point.</summary>
    public void FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        // A win by any other finish counts as a draw, and AdaptDifficulty sees it as one too.
        if (finish != ChessGameFinishType.Checkmate) winner = KivoChessGameWinner.None;
        switch (winner)
        {
            case KivoChessGameWinner.Player: GameScore.GivePointToPlayer(); break;
            case KivoChessGameWinner.Opponent: GameScore.GivePointToBot(); break;
            default: GameScore.Draw(); break;
        }
        AdaptDifficulty(winner);
    }

    private void AdaptDifficulty(KivoChessGameWinner winner)
    {
        switch (_newModes.CurrentNewModesType)
        {
            case NewModesType.Challenges when winner == KivoChessGameWinner.Opponent:
                _difficultyProvider.DecreaseGameDifficulty();
                break;
            // Takes the player's wins and the draws, since the guarded case above has caught the
            // losses.
            case NewModesType.Challenges:
                _difficultyProvider.HaveDifficultyConfigurationForChallenge = false;
                break;
            // The guard covers both modes: a draw leaves the offset alone, a win adds 1, a loss
            // takes 1.
            case NewModesType.Off or NewModesType.NoHints when winner != KivoChessGameWinner.None:
                _difficultyProvider.ChangeOffset(winner == KivoChessGameWinner.Player ? 1 : -1);
                break;
        }
    }
}
