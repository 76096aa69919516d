namespace KivoChess.Chess;

/// <summary>A castled king. It has nothing to say as long as the opponent leaves castling out of the moves it tries.</summary>
internal sealed class ChessAIBoardRaterCastle(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => trial.Move.Type == ChessMoveType.Castle ? Weight : 0;
}
