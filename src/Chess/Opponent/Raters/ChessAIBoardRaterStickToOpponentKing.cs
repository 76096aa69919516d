/*
 * Compares the king's straight-line distance to the opposing king before and after its move, so a
 * retreat is penalised as much as an equal approach is rewarded.
 */
namespace KivoChess.Chess;

/// <summary>
/// Rewards moving the king closer to the opponent's king when the opponent has almost no pieces left.
/// </summary>
internal sealed class ChessAIBoardRaterStickToOpponentKing(double weight) : ChessAIBoardRater(weight)
{
    /// <summary>
    /// Counts the king too, so at most two other pieces may remain.
    /// </summary>
    private const int MaxOpponentPieces = 3;

    public override double RatingFor(MoveTrial trial)
    {
        var board = trial.Board;
        if (
            !trial.Move.Piece.IsKing
            || !board.HasMajorPiece(trial.Mover)
            || board.HasMajorPiece(trial.Opponent)
            || board.Bitboard(trial.Opponent).Count > MaxOpponentPieces
            || board.SquareForKing(trial.Opponent) is not { } target
        )
            return 0;
        var (before, after) = (trial.Move.Move.Start, trial.Move.Move.End);
        // From E1 to E2 with the target on E8, this is 7 - 6 = 1, which rates 30 at weight 3.
        double approach = Distance(before, target) - Distance(after, target);
        return approach * 10 * Weight;
    }

    private static float Distance(ChessSquare from, ChessSquare to)
    {
        var (columns, rows) = (from.Column - to.Column, from.Row - to.Row);
        return MathF.Sqrt(columns * columns + rows * rows);
    }
}
