/*
 * Checks small chess helpers: the scripted opening, the comparison of pieces by value and the
 * mirroring of square indices.
 */
using KivoChess.Chess;
using KivoChess.Demo;

namespace KivoChess.Spares.Tests;

public sealed class ChessParts
{
    [Fact]
    public void A_script_has_a_move_for_every_other_number_until_it_ends()
    {
        var script = new ChessGameOpening13();

        Assert.Equal(
            ["A1A1", "C8C6", "A1A1", "E1C3", "A1A1", "A3C3", "A1A1", "A1A1"],
            Enumerable.Range(0, 8).Select(number => script.GetMove(number).ToString()));
    }

    [Theory]
    [InlineData(ChessPieceType.Knight, ChessPieceType.Rook, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.Knight, false)]
    [InlineData(ChessPieceType.Bishop, ChessPieceType.King, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.King, false)]
    [InlineData(ChessPieceType.Queen, ChessPieceType.King, false)]
    public void Pieces_are_compared_by_what_they_count(ChessPieceType left, ChessPieceType right, bool isLess) => Assert.Equal(isLess, left.Compare(right));

    /// <summary>
    /// Squares are numbered in rows of eight. The vertical flip keeps the column, so 0 becomes 56
    /// and 1 becomes 57; the horizontal flip keeps the row, so 0 becomes 7.
    /// </summary>
    [Fact]
    public void Indices_can_be_mirrored() =>
        Assert.Equal((56, 57, 7), (0.ComputeFlippedVerticalSquareIndex(), 1.ComputeFlippedVerticalSquareIndex(), 0.ComputeFlippedHorizontalSquareIndex()));
}
