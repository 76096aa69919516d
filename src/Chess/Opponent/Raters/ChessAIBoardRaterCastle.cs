namespace KivoChess.Chess;

/// <summary>Rewards castling. Has no effect at present, because the opponent does not consider castling moves.</summary>
internal sealed class ChessAIBoardRaterCastle(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => trial.Move.Type == ChessMoveType.Castle ? Weight : 0;
}
