using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Handles the pointer on the tiles. A press on a piece selects it at once, and can then become a drag.
/// </summary>
public sealed class BoardTouch(KivoChessGameGUI board, BoardClicks clicks, PieceDrag drag)
{
    /// <summary>A second press on the same square that follows within this time belongs to a double click.</summary>
    private const double DoubleClickSeconds = 0.5;

    private (ChessSquare Square, double Time) _lastPress = (default, double.NegativeInfinity);
    private KivoChessTile? _hovered;

    /// <summary>The pressed square, if it is clicked only on release. Null if the press was the click.</summary>
    private ChessSquare? _clickedOnRelease;

    public void Press(ChessSquare square)
    {
        var now = board.World.Clock.RealNow;
        var isDoubleClick = square == _lastPress.Square && now - _lastPress.Time < DoubleClickSeconds;
        _lastPress = (square, now);
        _clickedOnRelease = null;
        if (board.TileHasPlayerPiece(square))
            drag.Press(square);
        // A click would end the selection or confirm the move. It waits for the release, because the player may drag
        // the piece instead. The second half of a double click does neither: it belongs to the click that has selected
        // the piece or made the move.
        if (clicks.IsSelected(square) || clicks.IsConfirmation(square))
            _clickedOnRelease = isDoubleClick ? null : square;
        else
            clicks.Click(square);
    }

    public void Release(Pointer pointer)
    {
        var isDrag = drag.Release(pointer);
        if (!isDrag && _clickedOnRelease is { } square)
            clicks.Click(square);
        _clickedOnRelease = null;
    }

    /// <summary>
    /// Returns the pressed piece to its square, and ignores the release of the pointer. Returns false if no piece is
    /// pressed.
    /// </summary>
    public bool CancelDrag()
    {
        _clickedOnRelease = null;
        return drag.Cancel();
    }

    public void Hover(KivoChessTile tile, bool isOver)
    {
        tile.CanClick = tile.IsHighlighted = false;
        if (isOver)
            _hovered = tile;
        else if (_hovered == tile)
            _hovered = null;
    }

    /// <summary>
    /// Moves a dragged piece, and shows whether a click on the tile under the mouse pointer does something now. Called
    /// in every frame.
    /// </summary>
    public void Update(Pointer pointer)
    {
        drag.Follow(pointer);
        if (_hovered is not { } tile)
            return;
        var square = (ChessSquare)tile.Index;
        var hasEffect = clicks.HasEffect(square);
        tile.CanClick = hasEffect || drag.IsActive; // the hand holds the piece, wherever it is
        tile.IsHighlighted = hasEffect && !clicks.IsSelected(square);
    }
}
