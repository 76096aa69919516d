namespace KivoChess.Chess;

/// <summary>Pieces near the centre.</summary>
internal sealed class ChessAIBoardRaterCenterOwnership(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => (Owned(trial.Board, trial.Mover) - Owned(trial.Board, trial.Opponent)) * Weight;

    private static double Owned(ChessBoard board, ChessColor color)
    {
        var sum = 0.0;
        foreach (var square in board.Bitboard(color))
            sum += BoardCenter.DominanceValueFor(square);
        return sum;
    }
}
