/*
 * Sums the BoardCenter values of the squares each side occupies, whatever the piece, and weights
 * the difference; a piece on H8 lowers its side's sum, by about 1.66.
 */
namespace KivoChess.Chess;

/// <summary>Rewards pieces near the centre.</summary>
internal sealed class ChessAIBoardRaterCenterOwnership(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) =>
        (SumOfDominance(trial.Board, trial.Mover) - SumOfDominance(trial.Board, trial.Opponent)) * Weight;

    private static double SumOfDominance(ChessBoard board, ChessColor color)
    {
        var sum = 0.0;
        foreach (var square in board.Bitboard(color))
            sum += BoardCenter.DominanceValueFor(square);
        return sum;
    }
}
