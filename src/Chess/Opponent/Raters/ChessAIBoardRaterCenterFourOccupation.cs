/*
 * Masks each side's pieces with the four squares and weights the difference in counts, whatever
 * the piece type: two own pieces against one at weight 0.3 give 0.3.
 */
namespace KivoChess.Chess;

/// <summary>Rewards pieces on the four central squares.</summary>
internal sealed class ChessAIBoardRaterCenterFourOccupation(double weight) : ChessAIBoardRater(weight)
{
    private static readonly ChessBitBoard _middle =
        ChessBitBoard.Of(ChessSquare.D4)
        | ChessBitBoard.Of(ChessSquare.E4)
        | ChessBitBoard.Of(ChessSquare.D5)
        | ChessBitBoard.Of(ChessSquare.E5);

    public override double RatingFor(MoveTrial trial) =>
        ((trial.Board.Bitboard(trial.Mover) & _middle).Count - (trial.Board.Bitboard(trial.Opponent) & _middle).Count)
        * Weight;
}
