namespace KivoChess.Chess;

/// <summary>Pawns on their way to promotion.</summary>
internal sealed class ChessAIBoardRaterPawnProgression(double weight) : ChessAIBoardRater(weight)
{
    private const int MaxPiecesForUrgency = 3;

    public override double RatingFor(MoveTrial trial)
    {
        var (board, move) = (trial.Board, trial.Move.Move);
        var rating = 0.0;
        foreach (var pawn in board.Bitboard(ChessPieceType.Pawn, trial.Opponent))
            rating -= ProgressionRatingForPawn(pawn, trial.Opponent);

        var urgency = board.Bitboard(trial.Opponent).Count <= MaxPiecesForUrgency ? 3 : 1;
        foreach (var pawn in board.Bitboard(ChessPieceType.Pawn, trial.Mover))
            rating += ProgressionRatingForPawn(pawn, trial.Mover) * urgency;

        if (trial.Move.Type == ChessMoveType.Promotion)
            rating += Weight * (board.Attackers(move.End, trial.Opponent).IsEmpty ? 50 : -10);
        return rating;
    }

    // Black's pawns count from one row later than White's. That is how the levels were balanced.
    private double ProgressionRatingForPawn(ChessSquare square, ChessColor color) =>
        Weight * Math.Max(0, color.IsWhite ? square.Row - ChessRow.Two : ChessRow.Six - square.Row);
}
