namespace KivoChess.Chess;

/// <summary>A castled king.</summary>
internal sealed class ChessAIBoardRaterCastle(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => trial.Move.Type == ChessMoveType.Castle ? Weight : 0;
}
