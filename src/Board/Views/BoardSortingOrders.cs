namespace KivoChess.Board;

/// <summary>
/// What lies over what on the board. Things with the same order lie as their nodes follow each other: tiles, labels, rings,
/// pieces. Marks have the order of the pieces in their row and are nearer to the eye.
/// </summary>
public static class BoardSortingOrders
{
    public const int Tile = 0;
    public const int TileShadow = 1;
    public const int LiftedTile = 2;

    /// <summary>Pieces nearer to the player overlap those behind them: 2 on the last row, 16 on the first.</summary>
    public const int RowStep = 2;

    /// <summary>The selected piece stands on a lifted tile, so it and those in front of it rise a little.</summary>
    public const int SelectedPiece = 3, InFrontOfSelected = 4, WarningInFrontOfSelected = 5;

    public static int OfPieceInRow(int row) => (8 - row) * RowStep;
}
