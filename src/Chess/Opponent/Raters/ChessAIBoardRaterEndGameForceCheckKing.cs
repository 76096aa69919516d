/*
 * Gives either 0 or a penalty for each square the opponent's king can legally go to: four such
 * squares at weight 3 give -12.
 */
namespace KivoChess.Chess;

/// <summary>In the endgame, rewards leaving the opponent's king fewer moves.</summary>
internal sealed class ChessAIBoardRaterEndGameForceCheckKing(double weight) : ChessAIBoardRater(weight)
{
    /// <summary>
    /// Includes the king.
    /// </summary>
    private const int MaxEndGamePieces = 6;

    public override double RatingFor(MoveTrial trial)
    {
        if (trial.Finish is not null || trial.Board.Bitboard(trial.Opponent).Count > MaxEndGamePieces)
            return 0;
        return trial.Board.SquareForKing(trial.Opponent) is { } king
            ? -trial.Position.LegalDestinations(king).Count * Weight
            : 0;
    }
}
