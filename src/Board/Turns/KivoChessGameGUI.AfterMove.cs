namespace KivoChess.Board;

/// <summary>
/// This part handles the time after a move's animation: confirmation, announcement of a check, saving, and the next
/// turn.
/// </summary>
public partial class KivoChessGameGUI
{
    private void PostMoveActions()
    {
        ShowWarnings();
        UpdateSorting();
        if (!IsPlayerTurn || !_confirm.IsMoveConfirmActive || IfCheckmateKing)
            ExecutePostMoveActions();
        else if (Game.KingIsChecked && State.MovesWithShownCheck.Add(Game.LastMove!.Value.Move))
        {
            if (_confirm.IsConfirmedEarly)
                SaveGame(); // saved now, because the player may close the game while the check is announced
            Play(Animations.TryShowPlayerCheck, RequestConfirmation);
        }
        else
            RequestConfirmation();
    }

    private void RequestConfirmation()
    {
        // The player may have switched confirmations off while the move was shown.
        if (!_confirm.IsMoveConfirmActive)
        {
            ExecutePostMoveActions();
            return;
        }
        _confirm.SetMovePending();
        _confirm.AddConfirmCallback(ExecutePostMoveActions, dropOthers: false);
        _confirm.AddRejectedCallback(UndoRejectedMove, dropOthers: true);
        _confirm.PlayerActionRequest();
        Try(() => ConfirmationRequested?.Invoke());
        _confirm.ApplyEarlyAnswer();
    }

    /// <summary>
    /// Called when the settings are closed. Confirms a waiting move if the player has switched confirmations off.
    /// </summary>
    public void UpdateConfirm()
    {
        if (_confirm.IsMovePending && !_confirm.IsMoveConfirmActive)
            _confirm.ConfirmMove(ignoreConfirmActive: true);
    }

    private void ExecutePostMoveActions()
    {
        var check = Game.KingIsChecked;
        var byPlayer = IsPlayerTurn;
        Try(() => MovePlayed?.Invoke(new(Game.LastMove!.Value, byPlayer, check, IfCheckmateKing)));
        if (byPlayer)
            _input.ResetToIdle();

        if (Game.HasGameFinished)
        {
            AnnounceGameFinishResult();
            return;
        }
        if (check && !byPlayer)
            Play(Animations.TryShowOpponentCheck, ChangeTurn);
        Try(() => Animations.UpdateCheckCount(byPlayer, check));
        if (!check || byPlayer)
            ChangeTurn();
    }

    private void ChangeTurn()
    {
        State.Turn = Game.PlayerTurn;
        SaveGame();
        ShowTurn(isInstant: false);
        StartTurn();
    }

    private void StartTurn()
    {
        if (Game.HasGameFinished)
            AnnounceGameFinishResult();
        else if (IsPlayerTurn)
        {
            State.MovesWithShownCheck.Clear();
            _input.ResetToIdle();
        }
        else
            AITurnToMove();
    }

    /// <summary>
    /// Continues the round after an error in one of its steps. Such an error is assumed if nothing is running and
    /// neither side can move.
    /// </summary>
    private void ResumeInterruptedTurn()
    {
        if (
            State.Thinking is { Running: true }
            || State.AwaitedAnimation is { IsRunning: true }
            || State.Promotion is not null
            || _confirm.IsAnswerAwaited
        )
            return;
        var settled = State.Turn == Game.PlayerTurn && !Game.HasGameFinished && !IsAiMoving;
        if (settled && (IsPlayerTurn ? _input.State != GameInputState.PieceMovement : !Game.HasAI))
            return;

        World.Log.WarnOfRepairedFault("A step of the turn has failed. The round continues.");
        FinishMove();
        ReleaseOpponentTurnLock();
        if (State.Turn == Game.PlayerTurn)
            StartTurn();
        else
            PostMoveActions();
    }
}
