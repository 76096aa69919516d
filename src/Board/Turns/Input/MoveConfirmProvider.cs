namespace KivoChess.Board;

/// <summary>
/// Lets the player confirm or reject a move after it is shown on the board. The move counts only after the
/// confirmation.
/// </summary>
/// <param name="isActive">
/// Returns whether moves have to be confirmed. This is the player's setting, and always true in the tutorial.
/// </param>
public sealed class MoveConfirmProvider(Func<bool> isActive)
{
    private Action? _confirmCallbacks;
    private Action? _rejectCallbacks;
    private bool? _earlyAnswer; // answer during the move's animation: true to confirm, false to reject

    public event Action? MoveConfirmed;
    public event Action? MoveRejected;
    public event Action? ActionRequested;

    public bool IsMoveConfirmActive => isActive();

    /// <summary>Whether there is a move that the player has not confirmed or rejected yet.</summary>
    public bool IsMovePending { get; private set; }

    /// <summary>
    /// Whether the move has been shown on the board and now waits for the player to confirm or reject it.
    /// </summary>
    public bool IsAnswerAwaited => IsMovePending && _rejectCallbacks is not null;

    /// <summary>
    /// Whether the player has confirmed the move before the end of its animation. The move is then final, but the next
    /// turn starts only after the animation.
    /// </summary>
    public bool IsConfirmedEarly => _earlyAnswer is true;

    /// <summary>Whether the confirm and cancel buttons should be visible.</summary>
    public bool IsMoveConfirmRequested { get; private set; }

    /// <summary>
    /// Whether the cancel button is disabled, because the tutorial cannot continue without this move.
    /// </summary>
    public bool IsMoveRejectingDisabled { get; set; }

    public void SetMovePending() => IsMovePending |= IsMoveConfirmActive;

    /// <summary>Ends the confirmation of the current move without an answer.</summary>
    public void DropMovePending()
    {
        IsMovePending = IsMoveConfirmRequested = false;
        _confirmCallbacks = _rejectCallbacks = null;
        _earlyAnswer = null;
    }

    /// <summary>
    /// Shows the confirm and cancel buttons. If the player answers during the animation, the answer is saved for <see
    /// cref="ApplyEarlyAnswer"/>.
    /// </summary>
    public void PlayerActionRequest()
    {
        if (!IsMoveConfirmActive)
            return;
        IsMoveConfirmRequested = true;
        ActionRequested?.Invoke();
    }

    /// <summary>Adds a callback for the confirmation of the current move. Later moves do not call it.</summary>
    public void AddConfirmCallback(Action action, bool dropOthers) =>
        _confirmCallbacks = dropOthers ? action : _confirmCallbacks + action;

    /// <summary>Adds a callback for the rejection of the current move. Later moves do not call it.</summary>
    public void AddRejectedCallback(Action action, bool dropOthers) =>
        _rejectCallbacks = dropOthers ? action : _rejectCallbacks + action;

    /// <param name="ignoreConfirmActive">
    /// Whether to confirm the move even if the player has switched confirmations off in the meantime.
    /// </param>
    public void ConfirmMove(bool ignoreConfirmActive = false)
    {
        if (IsMoveConfirmActive || ignoreConfirmActive)
            Answer(isYes: true);
    }

    public void RejectMove()
    {
        if (IsMoveConfirmActive)
            Answer(isYes: false);
    }

    /// <summary>
    /// Applies an answer that the player gave before the end of the animation. Called as soon as the board waits for an
    /// answer.
    /// </summary>
    public void ApplyEarlyAnswer()
    {
        if (_earlyAnswer is { } isYes)
            Answer(isYes);
    }

    private void Answer(bool isYes)
    {
        if (!IsAnswerAwaited)
        {
            if (IsMovePending)
                _earlyAnswer ??= isYes;
            return;
        }
        var (answered, actions) = isYes ? (MoveConfirmed, _confirmCallbacks) : (MoveRejected, _rejectCallbacks);
        DropMovePending();
        answered?.Invoke();
        actions?.Invoke();
    }
}
