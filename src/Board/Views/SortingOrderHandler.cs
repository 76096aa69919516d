/*
 * Derives the draw order of the pieces and their warnings from row and selected square, so it must
 * run again after either changes.
 */
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Sorts the pieces and their warnings, so that nearer pieces cover those behind them.</summary>
public sealed class SortingOrderHandler(
    IReadOnlyDictionary<ChessSquare, KivoChessPiece> pieces,
    SelectedTileShadowHandler selection,
    CurrentThreatsVisualizer warnings
)
{
    /// <summary>The highest sorting order of a piece, or -1 without pieces.</summary>
    public int MaxPieceSortingOrder
    {
        get
        {
            var most = -1;
            // Counts an override where one is set, but not the raised order of a dragged piece.
            foreach (var piece in pieces.Values)
                most = Math.Max(most, piece.SortingOrder);
            return most;
        }
    }

    public void UpdateSorting()
    {
        foreach (var (square, piece) in pieces)
        {
            var order = BoardSortingOrders.OfPieceInRow((int)square / 8);
            // With E4 (28) selected, E2 (12) is in front: lower number, same column.
            var isInFront = selection.Square is { } selected && square < selected && square.Column == selected.Column;
            if (square == selection.Square)
                order += BoardSortingOrders.SelectedPiece;
            else if (isInFront)
                order += BoardSortingOrders.InFrontOfSelected;
            // Changes only the normal order, so an override or a drag still decides what is drawn.
            piece.SetSortingOrder(order);
            warnings.SetWarningSortingOrderForTile(
                isInFront ? order + BoardSortingOrders.WarningInFrontOfSelected : order,
                square
            );
        }
    }
}
