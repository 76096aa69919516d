using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>How far a level has got: what the opponent has lost of its pieces' worth since it began.</summary>
public static class LevelProgress
{
    /// <summary>Whoever has made a move has begun; and while a king stands, nothing is won.</summary>
    private const float Least = 0.05f, Most = 0.9f;

    public static float Of(KivoChessGame round)
    {
        var before = Worth(round.StartingFEN is { } fen ? ChessPosition.FromFEN(fen).Board : new());
        return before == 0 ? Least : Math.Clamp((float)(before - Worth(round.ChessGame.Board)) / before, Least, Most);
    }

    private static int Worth(ChessBoard board) => ChessConstants.MaterialPrice.Sum(price =>
        price.Key == ChessPieceType.King ? 0 : price.Value * board.Bitboard(price.Key, ChessColor.Black).Count);
}
