using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>Calculates the progress of a level from the material that the opponent has lost since the start.</summary>
public static class LevelProgress
{
    /// <summary>Progress after the first move.</summary>
    private const float MinProgress = 0.05f;

    /// <summary>Highest progress before the win.</summary>
    private const float MaxProgress = 0.9f;

    /// <param name="round">The round with all moves that are on the board.</param>
    /// <param name="unconfirmedMove">
    /// The last of these moves if the player still has to confirm it. Its capture does not count.
    /// </param>
    public static float Calculate(KivoChessGame round, ChessMoveHistory? unconfirmedMove = null)
    {
        var before = GetOpponentMaterial(round.StartingFEN is { } fen ? ChessPosition.FromFEN(fen).Board : new());
        var now =
            GetOpponentMaterial(round.ChessGame.Board)
            + (unconfirmedMove?.Capture is { } captured ? ChessConstants.MaterialPrice[captured.Type] : 0);
        return before == 0 ? MinProgress : Math.Clamp((float)(before - now) / before, MinProgress, MaxProgress);
    }

    private static int GetOpponentMaterial(ChessBoard board) =>
        ChessConstants.MaterialPrice.Sum(price =>
            price.Key == ChessPieceType.King ? 0 : price.Value * board.Bitboard(price.Key, ChessColor.Black).Count
        );
}
