namespace KivoChess.Chess;

/// <summary>More moves than the other side.</summary>
internal sealed class ChessAIBoardRaterMobilityDominance(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => (trial.NextMoves.Count - trial.Replies.Count) * Weight;
}
