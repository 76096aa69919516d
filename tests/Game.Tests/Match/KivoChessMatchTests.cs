/*
 * Checks how the result of one round ends a match and moves the difficulty of the next opponent.
 * Each case starts shortly before the end, with a score to win of 3, and calls FinishGame once.
 */
using KivoChess.Chess;

namespace KivoChess.Game.Tests;

public sealed class KivoChessMatchTests
{
    [Theory]
    [InlineData(NewModesType.Off, KivoChessGameWinner.Player, 1, false, DifficultyType.Easy, 1)]
    [InlineData(NewModesType.Off, KivoChessGameWinner.Opponent, 0, true, DifficultyType.Easy, 0)]
    [InlineData(NewModesType.Off, KivoChessGameWinner.None, 0, false, DifficultyType.Easy, 0)]
    [InlineData(NewModesType.Levels, KivoChessGameWinner.None, 0, true, DifficultyType.Easy, 0)]
    [InlineData(NewModesType.Challenges, KivoChessGameWinner.Opponent, 2, true, DifficultyType.Hard, 0)]
    public void Results_change_the_strength_of_the_next_opponent(
        NewModesType type,
        KivoChessGameWinner winner,
        int won,
        bool isOver,
        DifficultyType difficulty,
        int offset
    )
    {
        using var run = MatchPlayer.Start(type);
        var provider = MatchPlayer.Service<DifficultyProvider>();
        // Challenges start at Expert, so that a loss has a lower level to fall to; the other cases
        // start at the bottom, where a loss leaves Easy with offset 0.
        provider.SetType(type == NewModesType.Challenges ? DifficultyType.Expert : DifficultyType.Easy, 0);
        // The opponent has 2 wins, so one more reaches 3 and ends the match. A third draw does not
        // end it with modes off, but in Levels a single draw does.
        KivoChessMatch match = new()
        {
            ScoreToWin = 3,
            GameScore = new(
                new MatchSave
                {
                    PlayerWins = won,
                    AIWins = 2,
                    DrawsCount = 2,
                }
            ),
        };
        match.FinishGame(
            winner == KivoChessGameWinner.None ? ChessGameFinishType.Stalemate : ChessGameFinishType.Checkmate,
            winner
        );
        Assert.Equal(isOver, match.IsMatchOver);
        Assert.Equal((difficulty, offset), (provider.SelectedType, provider.DifficultyOffset));
    }
}
