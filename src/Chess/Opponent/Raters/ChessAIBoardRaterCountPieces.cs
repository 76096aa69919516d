namespace KivoChess.Chess;

/// <summary>Material.</summary>
internal sealed class ChessAIBoardRaterCountPieces(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => MaterialLead(trial) * Weight;

    /// <summary>The value of the mover's pieces less that of the opponent's.</summary>
    public static double MaterialLead(MoveTrial trial) => Material(trial.Board, trial.Mover) - Material(trial.Board, trial.Opponent);

    private static double Material(ChessBoard board, ChessColor color)
    {
        var sum = 0.0;
        for (var type = ChessPieceType.Pawn; type <= ChessPieceType.King; type++)
            sum += board.Bitboard(type, color).Count * new ChessPiece(type, color).Valuation;
        return sum;
    }
}
