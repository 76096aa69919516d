namespace KivoChess.Chess.Tests;

/// <summary>
/// Counts the positions that can be reached in a number of half-moves. Published counts for well-known positions reveal
/// any wrong rule.
/// </summary>
internal static class Perft
{
    private static readonly ChessPieceType[] _promotions =
    [
        ChessPieceType.Queen,
        ChessPieceType.Rook,
        ChessPieceType.Bishop,
        ChessPieceType.Knight,
    ];

    public static long Count(ChessPosition position, int depth)
    {
        if (depth == 0)
            return 1;

        var count = 0L;
        var lastRow = ChessRow.PromotionRowFor(position.PlayerTurn);
        foreach (var from in position.Board.Bitboard(position.PlayerTurn))
        {
            var isPawn = position.Board[from]!.Value.IsPawn;
            foreach (var to in position.LegalDestinations(from))
            {
                foreach (var promotion in isPawn && to.Row == lastRow ? _promotions : _promotions.AsSpan(0, 1))
                {
                    var done = position.Execute(new ChessMove(from, to), promotion);
                    count += Count(position, depth - 1);
                    position.Undo(done);
                }
            }
        }
        return count;
    }
}
