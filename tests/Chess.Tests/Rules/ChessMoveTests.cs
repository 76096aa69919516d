/*
 * Checks the direction properties of a move against its column and row differences, which are
 * positive towards the east and north and change sign when the move is reversed.
 */
namespace KivoChess.Chess.Tests;

public class ChessMoveTests
{
    /// <summary>
    /// G1F3 is north and west but not diagonal, because 1 and 2 differ. C3C3 goes nowhere, so it
    /// counts as neither vertical nor horizontal.
    /// </summary>
    [Theory]
    [InlineData("E2E4", 0, 2, "north vertical")]
    [InlineData("H8A1", -7, -7, "south west diagonal")]
    [InlineData("B7D7", 2, 0, "east horizontal")]
    [InlineData("G1F3", -1, 2, "north west")]
    [InlineData("C3C3", 0, 0, "")]
    public void A_move_has_a_direction(string text, int columns, int rows, string expected)
    {
        var move = ChessMove.Parse(text);
        var direction = new[]
        {
            (move.IsNorth, "north"),
            (move.IsSouth, "south"),
            (move.IsEast, "east"),
            (move.IsWest, "west"),
            (move.IsVertical, "vertical"),
            (move.IsHorizontal, "horizontal"),
            (move.IsDiagonal, "diagonal"),
        };

        Assert.Equal((columns, rows), (move.ColumnDelta, move.RowDelta));
        Assert.Equal(expected, string.Join(' ', direction.Where(test => test.Item1).Select(test => test.Item2)));
        Assert.Equal((-columns, -rows), (move.Reversed.ColumnDelta, move.Reversed.RowDelta));
    }
}
