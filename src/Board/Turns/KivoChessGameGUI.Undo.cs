using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>This part undoes moves, after a click on the undo button or when the player rejects a move.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>
    /// Undoes the last half-move and returns it. Returns null if there is none, or while the opponent thinks or a piece
    /// moves.
    /// </summary>
    public ChessMove? UndoButton()
    {
        if (!HasGameStarted || IsAiMoving || _pieces.AreMoving || State.Promotion is not null)
            return null;
        if (Game.LastMove is not { } last)
            return null;

        State.AwaitedAnimation?.Cancel();
        State.Selected = null;
        Game.UndoMove();
        State.Score.UndoMove();
        State.Turn = Game.PlayerTurn;
        _pieces.TakeBack(last);
        if (last.Capture is { } captured)
        {
            State.Round.CapturedPieces.RemoveAt(State.Round.CapturedPieces.Count - 1);
            State.Round.UpdateMaterial();
            Try(() => OnUndoCapture?.Invoke(captured.Type, captured.Color));
        }
        return last.Move;
    }

    private void UndoRejectedMove()
    {
        UndoButton();
        SaveGame();
        _input.ResetToIdle();
        ChangeTilesColorToOriginal();
        UpdateSorting();
        ShowWarnings();
    }
}
