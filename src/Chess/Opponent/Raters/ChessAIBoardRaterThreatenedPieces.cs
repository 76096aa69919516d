namespace KivoChess.Chess;

/// <summary>
/// Penalises own pieces that can be captured next, unless the move has captured something of equal value.
/// </summary>
internal sealed class ChessAIBoardRaterThreatenedPieces(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial)
    {
        var sum = 0.0;
        foreach (var square in trial.Board.Bitboard(trial.Mover))
            sum += ThreatValuation(trial, square);
        return sum * Weight;
    }

    private static double ThreatValuation(MoveTrial trial, ChessSquare square)
    {
        var board = trial.Board;
        var value = board[square]!.Value.Valuation;
        var gain = trial.Move.Capture?.Valuation ?? 0;
        if (trial.Move.Capture is { } capture && (capture.IsQueen || trial.Move.Piece.IsPawn))
            return gain - value + 0.1;

        var attackers = board.Attackers(square, trial.Opponent);
        if (attackers.IsEmpty)
            return 0;
        if (board.Attackers(square, trial.Mover).IsEmpty)
            return gain - value;

        // A defended piece is in danger only from an attacker of lower value. The king counts as such an attacker too,
        // because its value is 0.
        foreach (var attacker in attackers)
        {
            if (board[attacker]!.Value.Valuation < value)
                return -value;
        }
        return 0;
    }
}
