namespace KivoChess.Board;

/// <summary>
/// The step between a move and its consequences, for players who want it: the move is shown on the board, and counts
/// once it is confirmed.
/// </summary>
/// <param name="isActive">The player's setting. In the first lesson it counts as on.</param>
public sealed class MoveConfirmProvider(Func<bool> isActive)
{
    private Action? _confirmCallbacks, _rejectCallbacks;
    private bool? _earlyAnswer;         // whether it was a yes

    public event Action? MoveConfirmed;
    public event Action? MoveRejected;
    public event Action? ActionRequested;

    public bool IsMoveConfirmActive => isActive();

    /// <summary>The player has begun a move that will have to be confirmed, and has not answered yet.</summary>
    public bool IsMovePending { get; private set; }

    /// <summary>The board has shown the move, and goes on with the answer.</summary>
    public bool IsAnswerAwaited => IsMovePending && _rejectCallbacks is not null;

    /// <summary>The player has said yes while the piece was on its way. The move counts, and only its consequences have to wait.</summary>
    public bool IsConfirmedEarly => _earlyAnswer is true;

    /// <summary>The confirm and cancel buttons are to be seen.</summary>
    public bool IsMoveConfirmRequested { get; private set; }

    /// <summary>The cancel button is shown, but the lesson wants the move.</summary>
    public bool IsMoveRejectingDisabled { get; set; }

    public void SetMovePending() => IsMovePending |= IsMoveConfirmActive;

    /// <summary>There is nothing to confirm any more.</summary>
    public void DropMovePending()
    {
        IsMovePending = IsMoveConfirmRequested = false;
        _confirmCallbacks = _rejectCallbacks = null;
        _earlyAnswer = null;
    }

    /// <summary>Shows the buttons. They may be there before the board waits for an answer: see <see cref="ApplyEarlyAnswer"/>.</summary>
    public void PlayerActionRequest()
    {
        if (!IsMoveConfirmActive) return;
        IsMoveConfirmRequested = true;
        ActionRequested?.Invoke();
    }

    /// <summary>For the present move only.</summary>
    public void AddConfirmCallback(Action action, bool dropOthers) => _confirmCallbacks = dropOthers ? action : _confirmCallbacks + action;

    /// <inheritdoc cref="AddConfirmCallback"/>
    public void AddRejectedCallback(Action action, bool dropOthers) => _rejectCallbacks = dropOthers ? action : _rejectCallbacks + action;

    /// <param name="ignoreConfirmActive">Also when the setting was switched off while the move waited.</param>
    public void ConfirmMove(bool ignoreConfirmActive = false)
    {
        if (IsMoveConfirmActive || ignoreConfirmActive) Answer(isYes: true);
    }

    public void RejectMove()
    {
        if (IsMoveConfirmActive) Answer(isYes: false);
    }

    /// <summary>The board waits from now on. An answer that was given while the piece was still on its way counts at once.</summary>
    public void ApplyEarlyAnswer()
    {
        if (_earlyAnswer is { } isYes) Answer(isYes);
    }

    private void Answer(bool isYes)
    {
        if (!IsAnswerAwaited)
        {
            if (IsMovePending) _earlyAnswer ??= isYes;
            return;
        }
        var (answered, actions) = isYes ? (MoveConfirmed, _confirmCallbacks) : (MoveRejected, _rejectCallbacks);
        DropMovePending();
        answered?.Invoke();
        actions?.Invoke();
    }
}
