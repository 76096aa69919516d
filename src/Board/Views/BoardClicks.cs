using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Board;

/// <summary>The tutorial, which runs during a player's first game.</summary>
public interface IBoardTutorial
{
    /// <summary>The only square that the player may touch now, or null.</summary>
    ChessSquare? ClickableSquare { get; }

    /// <summary>Called when the player touches <see cref="ClickableSquare"/>.</summary>
    void ProcessTileClick();

    /// <summary>
    /// Called when the player touches any square. If the tutorial is only explaining something about this square, it
    /// continues with the next step.
    /// </summary>
    void ProcessExplainedTileClick(ChessSquare square);
}

/// <summary>
/// Decides what a click on a square does: select a piece, move it, or confirm its move. Ignores clicks until the board
/// is ready, and in the tutorial on all squares except the expected one.
/// </summary>
public sealed class BoardClicks(KivoChessGameGUI board, CameraController camera)
{
    private readonly GameInputManager _input = Service<GameInputManager>();
    private readonly MoveConfirmProvider _confirm = Service<MoveConfirmProvider>();
    private readonly TutorialDataProvider _tutorial = Service<TutorialDataProvider>();

    /// <summary>Whether a click can select a piece now.</summary>
    public bool CanSelect => IsReady && _input.State == GameInputState.Idle && board.CanPlayerMove;

    private bool IsReady => board.HasGameStarted && camera.IsCameraSet;

    public void Click(ChessSquare square)
    {
        if (!IsReady)
            return;
        if (IsConfirmation(square))
        {
            _confirm.ConfirmMove();
            return;
        }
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

    /// <summary>Returns whether the piece on this square is selected, and a click can move it.</summary>
    public bool IsSelected(ChessSquare square) =>
        _input.State == GameInputState.PieceSelection && board.SelectedPiece == square;

    /// <summary>
    /// Returns whether the player's last move waits for its confirmation and ended on this square. Always false in the
    /// tutorial, where the player has to use the confirm button.
    /// </summary>
    public bool IsConfirmation(ChessSquare square) =>
        IsReady
        && _tutorial.TutorialCompleted
        && _confirm.IsMoveConfirmRequested
        && board.UnconfirmedMove?.Move.End == square;

    /// <summary>
    /// Takes back the move that waits for its confirmation. Returns the square on which its piece stands again, or null
    /// while the move is still being shown.
    /// </summary>
    public ChessSquare? TakeBackUnconfirmedMove()
    {
        if (!_confirm.IsAnswerAwaited || board.UnconfirmedMove is not { } done)
            return null;
        _confirm.RejectMove();
        return done.Move.Start;
    }

    /// <summary>Returns whether a click on this square does something now.</summary>
    public bool HasEffect(ChessSquare square)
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
