using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>How far a level has got: what the opponent has lost of its pieces' worth since it began.</summary>
public static class LevelProgress
{
    /// <summary>Whoever has made a move has begun; and while a king stands, nothing is won.</summary>
    private const float MinProgress = 0.05f, MaxProgress = 0.9f;

    /// <param name="round">With all moves that are on the board.</param>
    /// <param name="unconfirmedMove">One of them that does not count yet.</param>
    public static float Calculate(KivoChessGame round, ChessMoveHistory? unconfirmedMove = null)
    {
        var before = GetOpponentMaterial(round.StartingFEN is { } fen ? ChessPosition.FromFEN(fen).Board : new());
        var now = GetOpponentMaterial(round.ChessGame.Board) + (unconfirmedMove?.Capture is { } captured ? ChessConstants.MaterialPrice[captured.Type] : 0);
        return before == 0 ? MinProgress : Math.Clamp((float)(before - now) / before, MinProgress, MaxProgress);
    }

    private static int GetOpponentMaterial(ChessBoard board) => ChessConstants.MaterialPrice.Sum(price =>
        price.Key == ChessPieceType.King ? 0 : price.Value * board.Bitboard(price.Key, ChessColor.Black).Count);
}
