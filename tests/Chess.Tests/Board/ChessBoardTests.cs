/*
 * Checks, through the text that Order builds, in which sequence Board.OccupiedSpaces lists the
 * pieces after moves, a capture, castling and Undo.
 */
namespace KivoChess.Chess.Tests;

public class ChessBoardTests
{
    [Fact]
    public void A_moved_piece_keeps_its_place_in_the_order_in_which_moves_are_tried()
    {
        var position = new ChessPosition();
        Assert.Equal(
            "A2 B2 C2 D2 E2 F2 G2 H2 B1 G1 C1 F1 A1 H1 D1 E1 A7 B7 C7 D7 E7 F7 G7 H7 B8 G8 C8 F8 A8 H8 D8 E8",
            Order(position)
        );

        position.Execute(new(ChessSquare.E2, ChessSquare.E4));
        position.Execute(new(ChessSquare.D7, ChessSquare.D5));
        // This captures the black pawn that came from D7, so its entry disappears, while the white
        // pawn keeps fifth place.
        position.Execute(new(ChessSquare.E4, ChessSquare.D5));

        Assert.Equal(
            "A2 B2 C2 D2 D5 F2 G2 H2 B1 G1 C1 F1 A1 H1 D1 E1 A7 B7 C7 E7 F7 G7 H7 B8 G8 C8 F8 A8 H8 D8 E8",
            Order(position)
        );
    }

    [Fact]
    public void A_castling_rook_gets_a_new_place_in_the_order_in_which_moves_are_tried()
    {
        var position = ChessPosition.FromFEN("4k3/8/8/8/8/8/8/4K2R w K - 0 1");
        var before = Order(position);

        // The result is kept because Undo needs it to take the castling back, with the old
        // sequence.
        var castling = position.Execute(new(ChessSquare.E1, ChessSquare.G1));
        Assert.Equal("F1 G1 E8", Order(position));

        position.Undo(castling);
        Assert.Equal(before, Order(position));
    }

    private static string Order(ChessPosition position) =>
        string.Join(' ', position.Board.OccupiedSpaces.Select(space => space.Square));
}
