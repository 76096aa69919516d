/*
 * Pins down the basics of the board: the order in which pieces are listed, the squares a piece
 * attacks, mirrored and printed sets of squares, and the direction of a move. Order turns
 * Board.OccupiedSpaces into text, so a test can compare the whole sequence before and after
 * Execute and Undo. Attack sets are compared as raw 64-bit numbers in which bit 0 is A1, bit 7 is
 * H1 and bit 8 is A2.
 */
namespace KivoChess.Chess.Tests;

public class BoardTests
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
        position.Execute(new(ChessSquare.E4, ChessSquare.D5));

        // The pawn from E2 is fifth in the list and still fifth on D5 after two moves, while the
        // entry of the captured pawn from D7 is gone: 32 entries become 31.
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

        var castling = position.Execute(new(ChessSquare.E1, ChessSquare.G1));
        Assert.Equal("F1 G1 E8", Order(position));

        // Undo has to restore the sequence as well as the squares, or moves would be tried in
        // another order after one is taken back.
        position.Undo(castling);
        Assert.Equal(before, Order(position));
    }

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
        // An occupied square still counts as attacked; only what lies behind it is cut off. The
        // bishop on H8 reaches B2 but not A1, and the rook's 0x10106 is B1, C1, A2 and A3.
        var stoppers =
            ChessBitBoard.Of(ChessSquare.A3) | ChessBitBoard.Of(ChessSquare.C1) | ChessBitBoard.Of(ChessSquare.B2);

        Assert.Equal(expected, ChessAttackTable.Attacks(new(type, ChessColor.White), square, stoppers).RawValue);
    }

    [Fact]
    public void A_set_of_squares_can_be_mirrored_horizontally_and_vertically()
    {
        var squares =
            ChessBitBoard.Of(ChessSquare.A1) | ChessBitBoard.Of(ChessSquare.C2) | ChessBitBoard.Of(ChessSquare.H8);

        // The squares come out from the lowest bit up, not in the order of the input: A1, C2 and
        // H8 become H1, F2 and A8.
        Assert.Equal([ChessSquare.H1, ChessSquare.F2, ChessSquare.A8], [.. squares.FlippedHorizontally]);
        Assert.Equal([ChessSquare.H1, ChessSquare.C7, ChessSquare.A8], [.. squares.FlippedVertically]);
    }

    [Fact]
    public void The_text_of_a_set_of_squares_lists_their_names()
    {
        var squares = ChessBitBoard.Of(ChessSquare.H8) | ChessBitBoard.Of(ChessSquare.A1);

        Assert.Equal("(a1 h8, )", $"{(squares, default(ChessBitBoard))}");
    }

    [Theory]
    [InlineData("E2E4", 0, 2, "north vertical")]
    [InlineData("H8A1", -7, -7, "south west diagonal")]
    [InlineData("B7D7", 2, 0, "east horizontal")]
    [InlineData("G1F3", -1, 2, "north west")]
    [InlineData("C3C3", 0, 0, "")]
    public void A_move_has_a_direction(string text, int columns, int rows, string expected)
    {
        var move = ChessMove.Parse(text);
        // A knight's move such as G1F3 is north and west but not diagonal, since its column and
        // row steps differ in size; C3C3 has no direction at all.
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

    private static string Order(ChessPosition position) =>
        string.Join(' ', position.Board.OccupiedSpaces.Select(space => space.Square));
}
