using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Turns taps on squares into moves: the first picks a piece, the second says where it goes.</summary>
public sealed class GameInputManager(KivoChessGameGUI board, MoveConfirmProvider confirm) : IGameInputState
{
    private GameInputState? _cachedState;

    public event Action<GameInputState>? GameInputStateChanged;

    public GameInputState State
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            GameInputStateChanged?.Invoke(value);
        }
    } = GameInputState.Idle;

    /// <summary>A touched square. While a move runs or the board is locked, touches mean nothing.</summary>
    public void Tap(ChessSquare square)
    {
        if (State == GameInputState.Idle) SelectPiece(square);
        else if (State == GameInputState.PieceSelection) TryMovePiece(square);
    }

    public void SelectPiece(ChessSquare square)
    {
        if (!board.TileHasPlayerPiece(square)) return;
        if (board.SetSelectedPiece(square)) State = GameInputState.PieceSelection;
        else ResetToIdle();
    }

    /// <summary>Another piece of the player's is no target: it ends the selection like any other impossible move.</summary>
    public void TryMovePiece(ChessSquare square)
    {
        if (board.SelectedPiece is not { } selected || selected == square)
        {
            board.ReturnPieceToOriginalPosition();
            ResetToIdle();
            return;
        }
        State = GameInputState.PieceMovement;
        confirm.SetMovePending();
        board.ValidatePieceMoveAndExecute(square);
    }

    /// <summary>Works while the board is blocked too; the lock's release then finds nothing to give back.</summary>
    public void ResetToIdle()
    {
        ClearCachedState();
        confirm.DropMovePending();
        State = GameInputState.Idle;
    }

    public void Block()
    {
        if (State == GameInputState.Blocked) return;
        _cachedState = State;
        State = GameInputState.Blocked;
    }

    public void Unblock()
    {
        if (State != GameInputState.Blocked) return;
        var before = _cachedState ?? GameInputState.Idle;
        ClearCachedState();
        State = before;
    }

    public void ClearCachedState() => _cachedState = null;
}
