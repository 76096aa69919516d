/*
 * Calculates the highest points that TournamentPoints gives for a round and sends a round with
 * exactly this value to the service. If the maximum is raised in the game alone, this test shows
 * whether the service still accepts it.
 */
using KivoChess.Chess;
using KivoChess.Game;

namespace KivoChess.Tournaments.Tests;

/// <summary>The game and the service each define the maximum points of a round. Both must fit together.</summary>
public sealed class TournamentPointsTests
{
    [Fact]
    public void The_service_accepts_the_highest_possible_points_of_a_round()
    {
        using var player = new CupPlayer();
        for (var i = 0; i < 3; i++)
            player.FinishRound(150); // the trial games
        // Range(6, 5) yields the opponents 6 to 10. With and without a level this makes ten wins
        // by checkmate in two moves without undo, and the best one counts.
        var most = Enumerable
            .Range(6, 5)
            .SelectMany(opponent =>
                new[] { false, true }.Select(isLevel =>
                    TournamentPoints.ForRound(
                        new(
                            GameMode.Default,
                            IsTutorial: false,
                            opponent,
                            KivoChessGameWinner.Player,
                            ChessGameFinishType.Checkmate,
                            PlayerMovesCount: 2,
                            UndoCount: 0,
                            isLevel
                        )
                    )
                )
            )
            .Max();
        player.FinishRound(most);
        // The total equals this one round, because the 450 points of the three trial games are not
        // part of it.
        Assert.Equal(most, CupPlayer.Tournament!.TotalScore);
    }
}
