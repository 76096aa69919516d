namespace KivoChess.Chess;

/// <summary>Rewards having more material than the opponent.</summary>
internal sealed class ChessAIBoardRaterCountPieces(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial) => MaterialLead(trial) * Weight;

    /// <summary>Returns the total value of the mover's pieces minus that of the opponent's pieces.</summary>
    public static double MaterialLead(MoveTrial trial) =>
        Material(trial.Board, trial.Mover) - Material(trial.Board, trial.Opponent);

    private static double Material(ChessBoard board, ChessColor color)
    {
        var sum = 0.0;
        for (var type = ChessPieceType.Pawn; type <= ChessPieceType.King; type++)
            sum += board.Bitboard(type, color).Count * new ChessPiece(type, color).Valuation;
        return sum;
    }
}
