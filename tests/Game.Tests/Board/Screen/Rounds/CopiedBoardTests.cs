/*
 * Copies the board while a pawn is selected, compares the copy with the board, and then moves the
 * pawn to show that the tiles of the copy stay as they were. Look gathers the visible values of a
 * tile, so that one comparison covers them all.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class CopiedBoardTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void A_copy_of_the_board_looks_the_same_and_does_not_change_with_it()
    {
        Start("r3k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        Tap(ChessSquare.E2);
        var (copy, pawn) = (View.CopyBoard(), Board.Pieces[ChessSquare.E2]);
        var (tiles, pieces) = (copy.AllBelow<KivoChessTile>().ToList(), copy.AllBelow<KivoChessPiece>().ToList());
        Assert.Equal(View.Tiles.Select(Look), tiles.Select(Look));
        // The copied pieces are expected in drawing order, each 4 steps higher than its model.
        Assert.Equal(
            Board
                .Pieces.Values.OrderBy(piece => piece.SortingOrder)
                .Select(piece => (piece.Picture, piece.Node.WorldPosition, piece.SortingOrder + 4)),
            pieces.Select(piece => (piece.Picture, piece.Node.WorldPosition, piece.SortingOrder))
        );
        Assert.All(pieces, piece => Assert.Equal(DrawLayer.UI, piece.Order!.Value.Layer));

        // ToList reads the values now. A deferred query would read them after the move and compare
        // the copy with itself.
        var before = tiles.Select(Look).ToList();
        Touch(ChessSquare.E4);
        Run.Seconds(0.5);
        Assert.Equal(before, tiles.Select(Look));
        Assert.Equal(BoardPlaces.ForPiece(ChessSquare.E4, ChessPieceType.Pawn), pawn.Node.WorldPosition);

        static (Color, Color, DrawOrder?, int, Vector3) Look(KivoChessTile tile) =>
            (tile.Color, tile.BorderColor, tile.Order, tile.Index, tile.Node.WorldPosition);
    }
}
