/*
 * Checks that pieces on nearer ranks are drawn over those behind them, while a piece is selected
 * and after it is deselected.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class SortingOrderHandlerTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void Nearer_pieces_cover_those_behind_them_also_next_to_a_selected_piece()
    {
        Start("4k3/4p3/8/8/8/P7/P7/R3K3 w - - 0 1");
        // With nothing selected, the order is 18 minus twice the rank: 16 on rank 1, 4 on rank 7.
        Assert.Equal(
            (16, 14, 12, 4),
            (Order(ChessSquare.A1), Order(ChessSquare.A2), Order(ChessSquare.A3), Order(ChessSquare.E7))
        );
        Tap(ChessSquare.A3);
        // Selecting A3 lifts it from 12 to 15. A1 and A2 stand nearer on the same file and rise by
        // 4, so they still cover it, while E1 keeps its 16.
        Assert.Equal(
            (20, 18, 15, 16),
            (Order(ChessSquare.A1), Order(ChessSquare.A2), Order(ChessSquare.A3), Order(ChessSquare.E1))
        );
        Tap(ChessSquare.A3);
        Assert.Equal((16, 14, 12), (Order(ChessSquare.A1), Order(ChessSquare.A2), Order(ChessSquare.A3)));
        Assert.Equal(16, View.Marks.Sorting.MaxPieceSortingOrder);

        int Order(ChessSquare square) => Board.Pieces[square].SortingOrder;
    }
}
