using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>This part shows either the undo button, or the buttons that confirm or cancel a move.</summary>
public sealed partial class GameScreenVc
{
    /// <summary>
    /// Shows or hides the confirm and cancel buttons after a change of the move that waits for confirmation.
    /// </summary>
    public void OnGameStateChanged() => UpdateConfirmButtons(isInstant: false);

    /// <summary>
    /// Returns a dragged piece, or cancels the move that waits for confirmation. Undoes the last move only if there is
    /// neither, because undos are limited.
    /// </summary>
    private void Undo()
    {
        if (!_boardView.CancelDrag() && !World.Input.Click(_cancelButton))
            World.Input.Click(_undoButton.Button);
    }

    private void OnSubmitButton() => _moveApprove.ConfirmMove();

    private void OnGameInputChanged(GameInputState state) => UpdateConfirmButtons(isInstant: false);

    private void UpdateConfirmButtons(bool isInstant)
    {
        var asks = _moveApprove is { IsMoveConfirmActive: true, IsMoveConfirmRequested: true };
        if (asks)
            _cancelButton.Interactable = !_moveApprove.IsMoveRejectingDisabled;
        var (hide, show) = asks ? (_undoCanvasGroup, _submitCanvasGroup) : (_submitCanvasGroup, _undoCanvasGroup);
        if (isInstant)
        {
            _sequence?.Stop();
            _buttonsCanvasGroup.TakesTouches = true;
            SetShown(hide, isShown: false);
            SetShown(show, isShown: true);
        }
        else if (!show.Node.Active)
        {
            _sequence?.Stop();
            _sequence = GetButtonChangeSequence(hide, show, upDirection: asks);
        }
    }

    private Tween GetButtonChangeSequence(Group hide, Group show, bool upDirection)
    {
        var distance = upDirection ? ButtonChangeDistance : -ButtonChangeDistance;
        // While the undo button replaces the cancel button, both ignore clicks. Otherwise a late click on the cancel
        // button could undo another move.
        _buttonsCanvasGroup.TakesTouches = upDirection;
        SetShown(hide, isShown: true);
        SetShown(show, isShown: true);
        show.Opacity = 0;
        return new Sequence()
            .Then(hide.Box.OffsetYTo(distance, ButtonChangeSeconds))
            .With(hide.FadeTo(0, ButtonChangeSeconds))
            .With(show.Box.OffsetYTo(0, ButtonChangeSeconds).From(-distance))
            .With(show.FadeTo(1, ButtonChangeSeconds))
            .Do(() => SetShown(hide, isShown: false))
            .Idle(ButtonChangeSeconds / 2)
            .EndWith(this)
            .OnDone(() =>
            {
                _buttonsCanvasGroup.TakesTouches = true;
                // The player may have confirmed or rejected a move during the animation.
                UpdateConfirmButtons(isInstant: false);
            });
    }

    private static void SetShown(Group group, bool isShown)
    {
        group.Box.Offset = group.Box.Offset with { Y = 0 };
        group.Opacity = 1;
        group.Node.Active = isShown;
    }
}
