using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The tutorial, which runs during a player's first game.</summary>
public interface IBoardTutorial
{
    /// <summary>The only square that the player may touch now, or null.</summary>
    ChessSquare? ClickableSquare { get; }

    /// <summary>Called when the player touches <see cref="ClickableSquare"/>.</summary>
    void ProcessTileClick();

    /// <summary>
    /// Called when the player touches any square. Continues the tutorial if it is only explaining this square.
    /// </summary>
    void ProcessExplainedTileClick(ChessSquare square);
}

/// <summary>
/// Handles touches on the tiles. Ignores them until the board is ready, and in the tutorial on all squares except the
/// expected one. Pressing on a piece and letting go on another square counts as a touch on each of the two.
/// </summary>
public sealed class BoardTouch(KivoChessGameGUI board, CameraController camera)
{
    /// <summary>A second press on the same square that follows within this time belongs to a double click.</summary>
    private const double DoubleClickSeconds = 0.5;

    /// <summary>
    /// A pointer that moves less than this between press and release is a click, not a drag. In units of the board.
    /// </summary>
    private const float MinDragDistance = BoardPlaces.TileSize / 2;

    private readonly GameInputManager _input = Service<GameInputManager>();
    private readonly MoveConfirmProvider _confirm = Service<MoveConfirmProvider>();
    private readonly TutorialDataProvider _tutorial = Service<TutorialDataProvider>();

    private (ChessSquare Square, double Time) _lastPress = (default, double.NegativeInfinity);
    private ChessSquare? _draggedFrom; // square of the player's piece on which the pointer is pressed
    private KivoChessTile? _hovered;

    public void Press(ChessSquare square)
    {
        _draggedFrom = board.TileHasPlayerPiece(square) ? square : null;
        var now = board.World.Clock.RealNow;
        var isDoubleClick = square == _lastPress.Square && now - _lastPress.Time < DoubleClickSeconds;
        _lastPress = (square, now);
        // The first click has already selected the piece or made the move. The second must neither end the selection
        // nor confirm the move.
        if (isDoubleClick && (IsSelected(square) || IsConfirmation(square)))
            return;
        if (IsConfirmation(square))
            _confirm.ConfirmMove();
        else
            ForwardTouch(square);
    }

    /// <summary>
    /// Moves the pressed piece if the pointer was dragged to one of its squares. Otherwise the piece stays selected.
    /// </summary>
    public void Release(Pointer pointer)
    {
        var dragged = _draggedFrom;
        _draggedFrom = null;
        if (dragged is not { } from || pointer.Lost || pointer.Over<KivoChessTile>() is not { } tile)
            return;
        if (
            Vector3.Distance(pointer.WorldPosition, board.World.Camera.FromPixels(pointer.PressPosition))
            < MinDragDistance
        )
            return;
        var to = (ChessSquare)tile.Index;
        if (!board.CanMove(from, to))
            return;
        if (!IsSelected(from))
            ForwardTouch(from); // the press has ended an earlier selection
        if (IsSelected(from))
            ForwardTouch(to);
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
    /// Shows whether a click on the tile under the mouse pointer does something now. Called in every frame.
    /// </summary>
    public void ShowHover()
    {
        if (_hovered is not { } tile)
            return;
        var square = (ChessSquare)tile.Index;
        tile.CanClick = CanClick(square);
        tile.IsHighlighted = tile.CanClick && !IsSelected(square) && square != _draggedFrom;
    }

    private void ForwardTouch(ChessSquare square)
    {
        if (!IsReady)
            return;
        if (!_tutorial.TutorialCompleted)
        {
            if (!ProjectContext.TryGetInstance<IBoardTutorial>(out var lesson))
                return;
            lesson.ProcessExplainedTileClick(square);
            if (lesson.ClickableSquare != square)
                return;
            lesson.ProcessTileClick();
        }
        _input.Tap(square);
    }

    private bool IsReady => board.HasGameStarted && camera.IsCameraSet;

    private bool IsSelected(ChessSquare square) =>
        _input.State == GameInputState.PieceSelection && board.SelectedPiece == square;

    /// <summary>
    /// Returns whether the player's last move waits for its confirmation and ended on this square. Always false in the
    /// tutorial, which requires the button.
    /// </summary>
    private bool IsConfirmation(ChessSquare square) =>
        IsReady
        && _tutorial.TutorialCompleted
        && _confirm.IsMoveConfirmRequested
        && board.UnconfirmedMove?.Move.End == square;

    private bool CanClick(ChessSquare square)
    {
        if (!IsReady)
            return false;
        if (!_tutorial.TutorialCompleted)
            return ProjectContext.TryGetInstance<IBoardTutorial>(out var lesson) && lesson.ClickableSquare == square;
        return _input.State switch
        {
            GameInputState.Idle => board.CanPlayerMove && board.TileHasPlayerPiece(square),
            GameInputState.PieceSelection => IsSelected(square) || board.IsDestination(square),
            _ => IsConfirmation(square),
        };
    }
}
