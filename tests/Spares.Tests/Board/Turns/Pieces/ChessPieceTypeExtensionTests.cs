/*
 * Checks that Compare returns true if the left piece counts less than the right one; here a king
 * counts more than a bishop but no more than a rook.
 */
using KivoChess.Chess;

namespace KivoChess.Spares.Tests;

public sealed class ChessPieceTypeExtensionTests
{
    [Theory]
    [InlineData(ChessPieceType.Knight, ChessPieceType.Rook, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.Knight, false)]
    [InlineData(ChessPieceType.Bishop, ChessPieceType.King, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.King, false)]
    [InlineData(ChessPieceType.Queen, ChessPieceType.King, false)]
    public void Pieces_are_compared_by_value(ChessPieceType left, ChessPieceType right, bool isLess) =>
        Assert.Equal(isLess, left.Compare(right));
}
