using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>How far a level has got: what the opponent has lost of its pieces' worth since it began.</summary>
public static class LevelProgress
{
    /// <summary>Whoever has made a move has begun; and while a king stands, nothing is won.</summary>
    private const float Least = 0.05f, Most = 0.9f;

    /// <param name="round">With all moves that are on the board.</param>
    /// <param name="open">One of them that does not count yet.</param>
    public static float Of(KivoChessGame round, ChessMoveHistory? open = null)
    {
        var before = Worth(round.StartingFEN is { } fen ? ChessPosition.FromFEN(fen).Board : new());
        var now = Worth(round.ChessGame.Board) + (open?.Capture is { } captured ? ChessConstants.MaterialPrice[captured.Type] : 0);
        return before == 0 ? Least : Math.Clamp((float)(before - now) / before, Least, Most);
    }

    private static int Worth(ChessBoard board) => ChessConstants.MaterialPrice.Sum(price =>
        price.Key == ChessPieceType.King ? 0 : price.Value * board.Bitboard(price.Key, ChessColor.Black).Count);
}
