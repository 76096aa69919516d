using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Starts the selected level. If another postcard is shown, the button leads back to the current one.
/// </summary>
[PackSafe]
public sealed class PostcardPlayButton : Component
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private LiveOpsMultiTextButtonThreeStates _localizedButton = null!;
    private int _playIndex;

    public event Action? OnClick;

    public Box ButtonBox => _button.Box;

    public void Subscribe() => _button.Clicked += RaiseClick;

    public void Unsubscribe() => _button.Clicked -= RaiseClick;

    public void SetPlayIndex(int playIndex) => _playIndex = playIndex;

    /// <summary>Sets the index of the visible postcard.</summary>
    public void SetCurrentIndex(int currentIndex) =>
        _localizedButton.SetState(
            currentIndex == _playIndex ? LiveOpsMultiTextButtonThreeStates.States.Current
            : currentIndex < _playIndex ? LiveOpsMultiTextButtonThreeStates.States.GoNext
            : LiveOpsMultiTextButtonThreeStates.States.GoBack
        );

    /// <summary>
    /// Changes the button when all postcards are finished. It then only shows the next postcard, and is hidden on the
    /// last one.
    /// </summary>
    public void SetWon(bool isLast)
    {
        _button.Node.Active = !isLast;
        _localizedButton.SetState(LiveOpsMultiTextButtonThreeStates.States.GoNext);
    }

    private void RaiseClick() => OnClick?.Invoke();
}
