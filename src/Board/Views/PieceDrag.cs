using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Lets the player drag a piece. It follows the pressed pointer and moves to the square on which it is dropped, or
/// returns if it cannot go there.
/// </summary>
public sealed class PieceDrag(KivoChessGameGUI board, BoardClicks clicks, BoardMarks marks)
{
    /// <summary>
    /// Distance, in units of the screen, up to which a movement of the pressed pointer still belongs to a click.
    /// </summary>
    private const float MaxClickDistance = 4;

    /// <summary>
    /// Time in which the piece reaches the pointer, which may have pressed it near the edge of its square. From then on
    /// it follows without a delay.
    /// </summary>
    private const float CatchUpSeconds = 0.08f;

    private ChessSquare? _square; // square of the pressed piece
    private KivoChessPiece? _piece; // the pressed piece, once it follows the pointer
    private Vector2 _catchUpDistance;
    private float _catchUpSeconds; // seconds until the piece has reached the pointer
    private bool _hasLeftSquare;
    private bool _hasSelected; // whether the drag has selected the piece, because the press did not

    public bool IsActive => _piece is not null;

    /// <summary>Called when the pointer is pressed on one of the player's pieces.</summary>
    public void Press(ChessSquare square) => _square = square;

    /// <summary>Moves the pressed piece to the pointer. Called in every frame.</summary>
    public void Follow(Pointer pointer)
    {
        if (_piece is null)
            PickUpIfMoved(pointer);
        if (_square is not { } square || _piece is not { } piece)
            return;
        if (!clicks.IsSelected(square))
        {
            End(); // something else has ended the selection or blocked the board
            return;
        }
        _hasLeftSquare |= HasLeft(square, pointer);
        _catchUpSeconds = MathF.Max(0, _catchUpSeconds - board.World.Clock.Delta);
        piece.DragTo(PositionAt(pointer, piece, square) + _catchUpDistance * (_catchUpSeconds / CatchUpSeconds));
    }

    /// <summary>
    /// Drops the piece because the pointer was released. Returns false if this was only a click, because the piece has
    /// not left its square.
    /// </summary>
    public bool Release(Pointer pointer)
    {
        if (pointer.Lost)
        {
            End();
            return true;
        }
        Follow(pointer); // a fast movement can end before the next frame
        var isDrag = _hasLeftSquare;
        if (isDrag && SquareUnder(pointer) is { } to)
            Drop(to);
        else if (!isDrag && _hasSelected)
            clicks.Click(_square!.Value); // a click on another piece only ends the selection, which the press has done
        End();
        return isDrag;
    }

    /// <summary>
    /// Returns the pressed piece to its square and ends its selection. Its release then has no effect. Returns false if
    /// no piece is pressed.
    /// </summary>
    public bool Cancel()
    {
        if (_square is not { } square)
            return false;
        End();
        if (clicks.IsSelected(square))
            clicks.Click(square);
        return true;
    }

    /// <summary>
    /// Starts the drag when the pointer has moved far enough. First selects the piece, unless the press has done this.
    /// </summary>
    private void PickUpIfMoved(Pointer pointer)
    {
        if (_square is not { } square || !HasMoved(pointer))
            return;
        if (clicks.IsConfirmation(square))
        {
            // Until the pointer has left the square, the press is still a click, which confirms the move. Then the drag
            // takes the move back.
            if (!HasLeft(square, pointer) || clicks.TakeBackUnconfirmedMove() is not { } start)
                return;
            _square = square = start;
            _hasLeftSquare = true;
        }
        if (!clicks.IsSelected(square) && !TrySelect(square))
            return;
        _piece = board.Pieces[square];
        _catchUpDistance = _piece.VisiblePosition - PositionAt(pointer, _piece, square);
        _catchUpSeconds = CatchUpSeconds;
        marks.HideWarning(square);
        marks.UpdateSorting();
    }

    private bool TrySelect(ChessSquare square)
    {
        if (!clicks.CanSelect)
            return false; // tries again later, because the pointer may stay pressed until the player's turn
        clicks.Click(square);
        _hasSelected = clicks.IsSelected(square);
        if (!_hasSelected)
            End();
        return _hasSelected;
    }

    private void Drop(ChessSquare to)
    {
        // The board also gets a move that only the king prevents, because it explains this to the player.
        if (board.IsDestination(to) || board.Game.IsMoveLegalForCheckTooltip(new(_square!.Value, to)))
            clicks.Click(to);
    }

    /// <summary>Ends the drag. The piece returns to its square if it has made no move.</summary>
    private void End()
    {
        var piece = _piece;
        _square = null;
        _piece = null;
        _hasLeftSquare = _hasSelected = false;
        if (piece is not { IsDragged: true })
            return;
        piece.ReturnToSquare();
        marks.ShowWarnings();
        marks.UpdateSorting();
    }

    private bool HasMoved(Pointer pointer) =>
        Vector2.Distance(pointer.Position, pointer.PressPosition) > MaxClickDistance * board.World.Screen.Scale;

    /// <summary>
    /// Returns whether the pointer is on another square and a quarter of a tile from where it was pressed. A click near
    /// the edge of a square often slips over it, but is no drag.
    /// </summary>
    private bool HasLeft(ChessSquare square, Pointer pointer) =>
        SquareUnder(pointer) != square
        && Vector3.Distance(pointer.WorldPosition, board.World.Camera.FromPixels(pointer.PressPosition))
            >= BoardPlaces.TileSize / 4;

    /// <summary>
    /// Returns the position of a dragged piece. Its distance from the pointer is the same as from the middle of its
    /// square when it stands there.
    /// </summary>
    private static Vector2 PositionAt(Pointer pointer, KivoChessPiece piece, ChessSquare square)
    {
        var at = pointer.WorldPosition + piece.Node.Position - BoardPlaces.Centre(square);
        return new(at.X, at.Y);
    }

    private static ChessSquare? SquareUnder(Pointer pointer) =>
        pointer.Over<KivoChessTile>() is { } tile ? (ChessSquare)tile.Index : null;
}
