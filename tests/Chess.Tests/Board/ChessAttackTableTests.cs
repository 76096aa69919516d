/*
 * Checks the attack sets of white pieces as raw numbers, with bit 0 for A1 and eight bits to a
 * row, so 0x20400 is C2 and B3, the knight's targets from A1.
 */
namespace KivoChess.Chess.Tests;

public class ChessAttackTableTests
{
    [Theory]
    [InlineData(ChessPieceType.Knight, ChessSquare.A1, 0x20400UL)]
    [InlineData(ChessPieceType.King, ChessSquare.E1, 0x3828UL)]
    [InlineData(ChessPieceType.Pawn, ChessSquare.A2, 0x20000UL)]
    [InlineData(ChessPieceType.Pawn, ChessSquare.H2, 0x400000UL)]
    [InlineData(ChessPieceType.Rook, ChessSquare.A1, 0x10106UL)] // pieces on A3 and C1 end its rays
    [InlineData(ChessPieceType.Bishop, ChessSquare.H8, 0x40201008040200UL)]
    public void A_piece_attacks_up_to_the_first_piece_in_its_way(
        ChessPieceType type,
        ChessSquare square,
        ulong expected
    )
    {
        // The bishop's diagonal ends at B2, which is still in the result, while A1 behind it is
        // not.
        var stoppers =
            ChessBitBoard.Of(ChessSquare.A3) | ChessBitBoard.Of(ChessSquare.C1) | ChessBitBoard.Of(ChessSquare.B2);

        Assert.Equal(expected, ChessAttackTable.Attacks(new(type, ChessColor.White), square, stoppers).RawValue);
    }
}
