/*
 * Mirrors squares of a board with eight in a row: vertically 0 moves up seven rows to 56 and 1 to
 * 57, horizontally 0 moves to the end of its row, 7.
 */
using KivoChess.Demo;

namespace KivoChess.Spares.Tests;

public sealed class IntExtensionTests
{
    [Fact]
    public void The_index_of_a_square_can_be_mirrored() =>
        Assert.Equal(
            (56, 57, 7),
            (
                0.ComputeFlippedVerticalSquareIndex(),
                1.ComputeFlippedVerticalSquareIndex(),
                0.ComputeFlippedHorizontalSquareIndex()
            )
        );
}
