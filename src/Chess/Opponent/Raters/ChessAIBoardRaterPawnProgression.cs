namespace KivoChess.Chess;

/// <summary>Rewards pawns that are close to promotion.</summary>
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

    // White's pawns count from row 3 on, Black's only from row 5, because the difficulty levels were balanced this way.
    private double ProgressionRatingForPawn(ChessSquare square, ChessColor color) =>
        Weight * Math.Max(0, color.IsWhite ? square.Row - ChessRow.Two : ChessRow.Six - square.Row);
}
