using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Lets pieces overlap as they would on a table: the nearer one covers the one behind it.</summary>
public sealed class SortingOrderHandler(
    IReadOnlyDictionary<ChessSquare, KivoChessPiece> pieces, SelectedTileShadowHandler selection, CurrentThreatsVisualizer warnings)
{
    /// <summary>-1 without pieces. A window that opens over the board lies one above it.</summary>
    public int MaxPieceSortingOrder
    {
        get
        {
            var most = -1;
            foreach (var piece in pieces.Values) most = Math.Max(most, piece.SortingOrder);
            return most;
        }
    }

    public void UpdateSorting()
    {
        foreach (var (square, piece) in pieces)
        {
            var order = BoardSortingOrders.OfPieceInRow((int)square / 8);
            var isInFront = selection.Square is { } selected && square < selected && square.Column == selected.Column;
            if (square == selection.Square) order += BoardSortingOrders.SelectedPiece;
            else if (isInFront) order += BoardSortingOrders.InFrontOfSelected;
            piece.SetSortingOrder(order);
            warnings.SetWarningSortingOrderForTile(isInFront ? order + BoardSortingOrders.WarningInFrontOfSelected : order, square);
        }
    }
}
