namespace KivoChess.Game;

/// <summary>
/// The step between a move and its consequences, for players who want it: the move is shown on the board, and counts
/// once it is confirmed.
/// </summary>
/// <param name="isActive">The player's setting. In the first lesson it counts as on.</param>
public sealed class MoveConfirmProvider(Func<bool> isActive)
{
    private Action? _confirmed, _rejected;

    public event Action? MoveConfirmed;
    public event Action? MoveRejected;
    public event Action? ActionRequested;

    public bool IsMoveConfirmActive => isActive();

    /// <summary>The player has begun a move that will have to be confirmed, and has not answered yet.</summary>
    public bool IsMovePending { get; private set; }

    /// <summary>The board has shown the move, and goes on with the answer.</summary>
    public bool IsAnswerAwaited => IsMovePending && _rejected is not null;

    /// <summary>The confirm and cancel buttons are to be seen.</summary>
    public bool IsMoveConfirmRequested { get; private set; }

    /// <summary>The cancel button is shown, but the lesson wants the move.</summary>
    public bool IsMoveRejectingDisabled { get; set; }

    public void SetMovePending() => IsMovePending |= IsMoveConfirmActive;

    /// <summary>There is nothing to confirm any more.</summary>
    public void DropMovePending()
    {
        IsMovePending = IsMoveConfirmRequested = false;
        _confirmed = _rejected = null;
    }

    /// <summary>Shows the buttons. An answer counts from the moment at which the board waits for it.</summary>
    public void PlayerActionRequest()
    {
        if (!IsMoveConfirmActive) return;
        IsMoveConfirmRequested = true;
        ActionRequested?.Invoke();
    }

    /// <summary>For the present move only.</summary>
    public void AddConfirmCallback(Action action, bool dropOthers) => _confirmed = dropOthers ? action : _confirmed + action;

    /// <inheritdoc cref="AddConfirmCallback"/>
    public void AddRejectedCallback(Action action, bool dropOthers) => _rejected = dropOthers ? action : _rejected + action;

    /// <param name="ignoreConfirmActive">Also when the setting was switched off while the move waited.</param>
    public void ConfirmMove(bool ignoreConfirmActive = false)
    {
        if (IsMoveConfirmActive || ignoreConfirmActive) Answer(MoveConfirmed, _confirmed);
    }

    public void RejectMove()
    {
        if (IsMoveConfirmActive) Answer(MoveRejected, _rejected);
    }

    // The lesson shows the buttons while the piece still slides. An answer given then would be lost, and the board would wait for ever.
    private void Answer(Action? answered, Action? actions)
    {
        if (!IsAnswerAwaited) return;
        DropMovePending();
        answered?.Invoke();
        actions?.Invoke();
    }
}
