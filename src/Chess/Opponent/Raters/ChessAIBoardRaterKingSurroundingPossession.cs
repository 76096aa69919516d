/*
 * Combines occupation and attacker counts of the squares next to each king into one sum, which is
 * weighted at the end.
 */
namespace KivoChess.Chess;

/// <summary>Rewards control over the squares around both kings.</summary>
internal sealed class ChessAIBoardRaterKingSurroundingPossession(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial)
    {
        var (board, mover, opponent) = (trial.Board, trial.Mover, trial.Opponent);
        if (board.SquareForKing(mover) is not { } ownKing || board.SquareForKing(opponent) is not { } otherKing)
            return 0;

        var aroundOwn = ChessAttackTable.KingAttacks(ownKing);
        // Fewer neighbouring squares give a better start: 3 in a corner make 8 - 9 = -1, while 8
        // make 8 - 24 = -16. The 1 subtracted in the loop offsets the king's own attack on each
        // square.
        var rating = 8 - 3 * aroundOwn.Count;
        foreach (var square in aroundOwn)
            rating +=
                Holds(mover, square)
                - Holds(opponent, square)
                + Attackers(mover, square)
                - 1
                - Attackers(opponent, square);
        foreach (var square in ChessAttackTable.KingAttacks(otherKing))
        {
            // An empty square adds 1 and an opposing piece subtracts 1. The opponent's attackers
            // are reduced by 1 to leave out the king itself.
            var free = board[square] is null ? 1 : 0;
            rating += free - Holds(opponent, square) + Attackers(mover, square) - (Attackers(opponent, square) - 1);
        }
        return rating * Weight;

        int Holds(ChessColor color, ChessSquare square) => board.Bitboard(color)[square] ? 1 : 0;
        int Attackers(ChessColor color, ChessSquare square) => board.Attackers(square, color).Count;
    }
}
