using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Turns taps on squares into moves: the first tap selects a piece, the second its destination.</summary>
public sealed class GameInputManager(KivoChessGameGUI board, MoveConfirmProvider confirm) : IGameInputState
{
    private GameInputState? _cachedState;

    public event Action<GameInputState>? GameInputStateChanged;

    public GameInputState State
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            GameInputStateChanged?.Invoke(value);
        }
    } = GameInputState.Idle;

    /// <summary>Handles a tap on a square. Taps are ignored during a move and while the board is locked.</summary>
    public void Tap(ChessSquare square)
    {
        if (State == GameInputState.Idle)
            SelectPiece(square);
        else if (State == GameInputState.PieceSelection)
            TryMovePiece(square);
    }

    public void SelectPiece(ChessSquare square)
    {
        if (!board.TileHasPlayerPiece(square))
            return;
        if (board.SetSelectedPiece(square))
            State = GameInputState.PieceSelection;
        else
            ResetToIdle();
    }

    /// <summary>
    /// Moves the selected piece. If the move is impossible, the selection ends, also after a tap on another of the
    /// player's pieces.
    /// </summary>
    public void TryMovePiece(ChessSquare square)
    {
        if (board.SelectedPiece is not { } selected || selected == square)
        {
            EndSelection();
            return;
        }
        State = GameInputState.PieceMovement;
        confirm.SetMovePending();
        board.ValidatePieceMoveAndExecute(square);
    }

    /// <summary>Ends the selection. Returns false if no piece is selected.</summary>
    public bool EndSelection()
    {
        if (State != GameInputState.PieceSelection)
            return false;
        board.ReturnPieceToOriginalPosition();
        ResetToIdle();
        return true;
    }

    /// <summary>
    /// Ends a selection or move. Also works while the board is blocked. <see cref="Unblock"/> then does not restore the
    /// selection.
    /// </summary>
    public void ResetToIdle()
    {
        ClearCachedState();
        confirm.DropMovePending();
        State = GameInputState.Idle;
    }

    public void Block()
    {
        if (State == GameInputState.Blocked)
            return;
        _cachedState = State;
        State = GameInputState.Blocked;
    }

    public void Unblock()
    {
        if (State != GameInputState.Blocked)
            return;
        var before = _cachedState ?? GameInputState.Idle;
        ClearCachedState();
        State = before;
    }

    public void ClearCachedState() => _cachedState = null;
}
