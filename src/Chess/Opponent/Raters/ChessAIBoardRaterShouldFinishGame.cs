namespace KivoChess.Chess;

/// <summary>Mate above all; a draw only when behind.</summary>
internal sealed class ChessAIBoardRaterShouldFinishGame(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => trial.Finish switch
    {
        null => 0,
        { IsDraw: true } => -ChessAIBoardRaterCountPieces.MaterialLead(trial) * Weight,
        _ => 10000 * Weight,
    };
}
