/*
 * Checks the counters of a single round: moves, time and captured material, before and after five
 * half-moves.
 */
using KivoChess.Chess;

namespace KivoChess.Game.Tests;

public sealed class KivoChessGameTests : SavesTest
{
    [Fact]
    public void A_round_counts_moves_time_and_captured_pieces()
    {
        var round = new KivoChessGame(40, new KivoChessMatch(), startFromFen: false) { ChessGame = new ChessGame() };
        var counted = 0;
        round.MovesCountChanged += () => counted++;
        Assert.Equal((40, 0, 1), (round.TimeInSeconds, round.PlayerMovesCount, round.PairedMovesCountAnalytics));
        for (var move = 0; move < 5; move++)
            round.AddSerializedMove(new());
        round.TimeInSeconds = 15;
        round.CapturedPieces.AddRange([
            (ChessPieceType.Rook, ChessColor.Black),
            (ChessPieceType.Pawn, ChessColor.Black),
            (ChessPieceType.Queen, ChessColor.White),
        ]);
        round.UpdateMaterial();
        // Five half-moves are three by the player and two by the opponent, hence two full pairs;
        // the analytics count is one higher. Setting the time adds to it: 40 + 15 = 55. The black
        // rook and pawn give 5 + 1 = 6, and the white queen changes nothing.
        Assert.Equal(
            (5, 3, 2, 3, 55, 6),
            (
                counted,
                round.PlayerMovesCount,
                round.PairedMovesCount,
                round.PairedMovesCountAnalytics,
                round.TimeInSeconds,
                round.Material
            )
        );
    }
}
