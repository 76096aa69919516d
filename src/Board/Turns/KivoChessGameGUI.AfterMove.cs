namespace KivoChess.Board;

/// <summary>What follows a move that has arrived: it is confirmed, a check is shown, the round is saved, and the turn passes.</summary>
public partial class KivoChessGameGUI
{
    private void PostMoveActions()
    {
        ShowWarnings();
        UpdateSorting();
        if (!IsPlayerTurn || !_confirm.IsMoveConfirmActive || IfCheckmateKing)
            ExecutePostMoveActions();
        else if (Game.KingIsChecked && State.MovesWithShownCheck.Add(Game.LastMoveHistory!.Value.Move))
        {
            if (_confirm.IsConfirmedEarly) SaveGame();      // the game may be closed at the word about the check
            Play(Animations.TryShowPlayerCheck, RequestConfirmation);
        }
        else
            RequestConfirmation();
    }

    private void RequestConfirmation()
    {
        // The setting may have changed while the move was shown.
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

    /// <summary>The settings were closed: a move that waits for a confirmation nobody wants any more counts.</summary>
    public void UpdateConfirm()
    {
        if (_confirm.IsMovePending && !_confirm.IsMoveConfirmActive) _confirm.ConfirmMove(ignoreConfirmActive: true);
    }

    private void ExecutePostMoveActions()
    {
        var check = Game.KingIsChecked;
        var byPlayer = IsPlayerTurn;
        Try(() => MovePlayed?.Invoke(new(Game.LastMoveHistory!.Value, byPlayer, check, IfCheckmateKing)));
        if (byPlayer) _input.ResetToIdle();

        if (Game.HasGameFinished)
        {
            AnnounceGameFinishResult();
            return;
        }
        if (check && !byPlayer) Play(Animations.TryShowOpponentCheck, ChangeTurn);
        Try(() => Animations.UpdateCheckCount(byPlayer, check));
        if (!check || byPlayer) ChangeTurn();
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
        if (Game.HasGameFinished) AnnounceGameFinishResult();
        else if (IsPlayerTurn)
        {
            State.MovesWithShownCheck.Clear();
            _input.ResetToIdle();
        }
        else AITurnToMove();
    }

    /// <summary>
    /// Between two frames either something is under way or somebody may act. If neither holds, a step has failed,
    /// and the round goes on from where the pieces stand.
    /// </summary>
    private void ResumeInterruptedTurn()
    {
        if (State.Thinking is { Running: true } || State.AwaitedAnimation is { IsRunning: true }
            || State.Promotion is not null || _confirm.IsAnswerAwaited)
            return;
        var settled = State.Turn == Game.PlayerTurn && !Game.HasGameFinished && !IsAiMoving;
        if (settled && (IsPlayerTurn ? _input.State != GameInputState.PieceMovement : !Game.HasAI)) return;

        World.Log.Warn("A turn was interrupted, and goes on");
        FinishMove();
        ReleaseOpponentTurnLock();
        if (State.Turn == Game.PlayerTurn) StartTurn();
        else PostMoveActions();
    }
}
