/*
 * Checks that a set of squares can be mirrored both ways and printed, with its squares listed from
 * the lowest up, whatever order it was built in.
 */
namespace KivoChess.Chess.Tests;

public class ChessBitBoardTests
{
    [Fact]
    public void A_set_of_squares_can_be_mirrored_horizontally_and_vertically()
    {
        var squares =
            ChessBitBoard.Of(ChessSquare.A1) | ChessBitBoard.Of(ChessSquare.C2) | ChessBitBoard.Of(ChessSquare.H8);

        Assert.Equal([ChessSquare.H1, ChessSquare.F2, ChessSquare.A8], [.. squares.FlippedHorizontally]);
        Assert.Equal([ChessSquare.H1, ChessSquare.C7, ChessSquare.A8], [.. squares.FlippedVertically]);
    }

    [Fact]
    public void The_text_of_a_set_of_squares_lists_their_names()
    {
        var squares = ChessBitBoard.Of(ChessSquare.H8) | ChessBitBoard.Of(ChessSquare.A1);

        // The tuple supplies the brackets and the comma; the empty set adds no text.
        Assert.Equal("(a1 h8, )", $"{(squares, default(ChessBitBoard))}");
    }
}
