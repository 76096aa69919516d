namespace KivoChess.Chess;

/// <summary>Rewards checkmate most, and a draw only if the opponent has more material.</summary>
internal sealed class ChessAIBoardRaterShouldFinishGame(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) =>
        trial.Finish switch
        {
            null => 0,
            { IsDraw: true } => -ChessAIBoardRaterCountPieces.MaterialLead(trial) * Weight,
            _ => 10000 * Weight,
        };
}
