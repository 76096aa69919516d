/*
 * Chooses moves by a fixed-depth negamax search with alpha-beta pruning. BestMove tries each legal
 * move on a copy of the position and passes it to Search, which calls itself for the other side
 * with the score negated. Score rates the positions at the end by material, advanced pawns and,
 * when few enemy pieces are left, the places of the kings.
 */
using KivoChess.Chess;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>
/// Simple chess engine that wins the levels of the daily challenge. It searches a few moves ahead, counts pieces, and
/// drives the other king to the edge.
/// </summary>
internal static class Thinker
{
    /// <summary>
    /// Counts single moves of either side, including the one that BestMove makes itself.
    /// </summary>
    private const int Depth = 4;
    /// <summary>
    /// Far above any sum of pieces, so mate outweighs material. The search starts with bounds of
    /// twice this value, which leaves room for the depth added to a mate.
    /// </summary>
    private const int Mate = 100_000;
    private static readonly (ChessPieceType Type, int Value)[] _values =
    [
        (ChessPieceType.Pawn, 100),
        (ChessPieceType.Knight, 300),
        (ChessPieceType.Bishop, 310),
        (ChessPieceType.Rook, 500),
        (ChessPieceType.Queen, 900),
    ];

    public static ChessMove BestMove(ChessPosition position)
    {
        // The search executes and undoes moves in place, so it works on a copy and leaves the
        // caller's position alone.
        var copy = position.Clone();
        var (best, alpha) = (default(ChessMove), -Mate * 2);
        foreach (var move in Moves(copy))
        {
            var done = copy.Execute(move);
            var score = -Search(copy, Depth - 1, -Mate * 2, -alpha);
            copy.Undo(done);
            // Equal scores keep the earlier move. Without any legal move the result is the default
            // move.
            if (score > alpha)
            {
                best = move;
                alpha = score;
            }
        }
        return best;
    }

    private static int Search(ChessPosition position, int depth, int alpha, int beta)
    {
        if (!position.HasLegalMove())
            return position.KingIsChecked ? -Mate - depth : 0;
        if (depth == 0)
            return Score(position, position.PlayerTurn) - Score(position, position.PlayerTurn.Inverse());
        foreach (var move in Moves(position))
        {
            var done = position.Execute(move);
            // What is good for one side is bad for the other, so the bounds swap places and change
            // sign along with the score.
            alpha = Math.Max(alpha, -Search(position, depth - 1, -beta, -alpha));
            position.Undo(done);
            if (alpha >= beta)
                break;
        }
        return alpha;
    }

    /// <summary>Returns the legal moves, captures first, so that the search can skip most of the others.</summary>
    private static ChessMove[] Moves(ChessPosition position)
    {
        List<ChessMove> moves = [];
        position.AddLegalMoves(moves);
        return [.. moves.OrderByDescending(move => position.Board[move.End] is not null)];
    }

    private static int Score(ChessPosition position, ChessColor side)
    {
        var score = _values.Sum(piece => piece.Value * position.Board.Bitboard(piece.Type, side).Count);
        // Rows count from 0, so a white pawn on row 1 and a black one on row 6 both get 4 points,
        // and each step forward adds 4.
        foreach (var pawn in position.Board.Bitboard(ChessPieceType.Pawn, side))
            score += 4 * (side == ChessColor.White ? (int)pawn.Row : 7 - (int)pawn.Row);
        var king = position.Board.SquareForKing(side)!.Value;
        var other = position.Board.SquareForKing(side.Inverse())!.Value;
        // With at most four enemy pieces left, the score rewards a king driven to the edge and the
        // own king coming closer, which leads to mate when no capture is in reach.
        var isEndgame = position.Board.Bitboard(side.Inverse()).Count < 5;
        return score
            + (
                isEndgame
                    ? 10 * FromMiddle(other)
                        - 4
                            * (
                                Math.Abs((int)king.Row - (int)other.Row)
                                + Math.Abs((int)king.Column - (int)other.Column)
                            )
                    : 0
            );
    }

    /// <summary>
    /// Adds the distances from the four middle squares by row and column: 0 for d4, 6 for a corner
    /// such as a1, where both parts are 3.
    /// </summary>
    private static int FromMiddle(ChessSquare square) =>
        Math.Max(3 - (int)square.Row, (int)square.Row - 4) + Math.Max(3 - (int)square.Column, (int)square.Column - 4);
}
