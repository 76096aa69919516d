namespace KivoChess.Board;

/// <summary>
/// Sorting orders on the board. Things with the same order are drawn in the order of their nodes: tiles first, then
/// labels, rings and pieces. Symbols of the board aids have the order of the pieces in their row, but are closer to the
/// camera.
/// </summary>
public static class BoardSortingOrders
{
    public const int Tile = 0;
    public const int TileShadow = 1;
    public const int LiftedTile = 2;

    /// <summary>
    /// The difference between two rows, so that pieces nearer to the player cover those behind them. The orders go from
    /// 2 on the last row to 16 on the first.
    /// </summary>
    public const int RowStep = 2;

    /// <summary>Added to the sorting order of the selected piece, whose tile is lifted.</summary>
    public const int SelectedPiece = 3;

    /// <summary>Added to the sorting order of the pieces in front of the selected piece.</summary>
    public const int InFrontOfSelected = 4;

    /// <summary>Added to the sorting order of the warnings on the pieces in front of the selected piece.</summary>
    public const int WarningInFrontOfSelected = 5;

    /// <summary>Sorting order of a dragged piece, above all other pieces, symbols and warnings.</summary>
    public const int DraggedPiece = 32;

    public static int OfPieceInRow(int row) => (8 - row) * RowStep;
}
