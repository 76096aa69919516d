namespace KivoChess.Chess;

/// <summary>Rewards having more possible moves than the opponent.</summary>
internal sealed class ChessAIBoardRaterMobilityDominance(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => (trial.MoverNextMoves.Count - trial.Replies.Count) * Weight;
}
