namespace KivoChess.Demo;

/// <summary>This part steps through the moves of the game, or of the variation while the board shows one.</summary>
public sealed partial class ChessGamePgnPlayerGUI
{
    private void NextMove()
    {
        if (IsViewingManualMove)
            NextPGNManualMove();
        else
            NextPGNMove();
    }

    private void PreviousMove()
    {
        if (!TryUndo())
            return;
        if (IsViewingManualMove)
            _pgnManualMoves.ScrollTo(_manualIndex + 1);
        else
            _pgnMoves.ScrollTo(_index);
    }

    /// <summary>Undoes a move like <see cref="PreviousMove"/>, but without scrolling.</summary>
    private void UndoWithoutScrolling() => TryUndo();

    private void NextPGNMove()
    {
        if (_index >= _notations.Count - 1)
            return;
        ExecuteNextMove();
        ShowPosition(_game!.LastMove, Motion.Played);
        _pgnMoves.ScrollTo(_index);
    }

    private void NextPGNManualMove()
    {
        if (_manualIndex >= _manualNotations.Count - 1)
            return;
        ExecuteNextManualMove();
        ShowPosition(_game!.LastMove, Motion.Played);
        _pgnManualMoves.ScrollTo(_manualIndex + 1);
    }

    /// <summary>Undoes the last move and returns true, unless it is the first move of the game.</summary>
    private bool TryUndo()
    {
        if (_game?.LastMove is not { } last || (!IsViewingManualMove && _index <= 0))
            return false;
        _game.UndoMove();
        if (IsViewingManualMove)
            _manualIndex--;
        else
            _index--;
        ShowPosition(last, Motion.Undone);
        return true;
    }

    private void OnClickedPGNMixedButton(int index)
    {
        GoTo(index);
        ShowPosition();
        _pgnMoves.ScrollTo(index);
    }

    /// <summary>
    /// Goes to a move of the variation. The first entry of the list is the game's move before the variation.
    /// </summary>
    private void OnClickedManualMove(int entry)
    {
        if (entry == 0)
        {
            OnClickedPGNMixedButton(_branchIndex);
            return;
        }
        GoTo(_branchIndex);
        while (_manualIndex < entry - 1)
            ExecuteNextManualMove();
        ShowPosition();
    }

    /// <summary>
    /// Leaves the variation and goes to a move of the game. Does not update the visible lists of moves.
    /// </summary>
    private void GoTo(int index)
    {
        for (; _manualIndex >= 0; _manualIndex--)
            _game!.UndoMove();
        for (; _index > index; _index--)
            _game!.UndoMove();
        while (_index < index)
            ExecuteNextMove();
    }

    private void ExecuteNextMove()
    {
        ExecuteAlgebraicNotationMove(_notations[++_index]);
        if (_index == _notations.Count - 1)
            _game!.CheckIfGameHasFinished();
    }

    private void ExecuteNextManualMove()
    {
        ExecuteAlgebraicNotationMove(_manualNotations[++_manualIndex]);
        _game!.CheckIfGameHasFinished();
    }
}
