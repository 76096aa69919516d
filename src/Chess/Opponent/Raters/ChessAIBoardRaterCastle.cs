namespace KivoChess.Chess;

/// <summary>Rewards castling. Currently has no effect, because the opponent does not consider castling moves.</summary>
internal sealed class ChessAIBoardRaterCastle(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => trial.Move.Type == ChessMoveType.Castle ? Weight : 0;
}
