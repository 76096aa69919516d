/*
 * Adds up the BoardCenter values of the end squares, so a square that several moves reach counts
 * several times; a finished game leaves both lists empty and rates 0.
 */
namespace KivoChess.Chess;

/// <summary>Rewards having more moves towards the centre than the opponent.</summary>
internal sealed class BoardRaterCenterMobilityDominance(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) =>
        (SumOfDominance(trial.MoverNextMoves) - SumOfDominance(trial.Replies)) * Weight;

    private static double SumOfDominance(List<ChessMove> moves)
    {
        var sum = 0.0;
        foreach (var move in moves)
            sum += BoardCenter.DominanceValueFor(move.End);
        return sum;
    }
}
