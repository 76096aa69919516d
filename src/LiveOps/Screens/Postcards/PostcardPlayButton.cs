using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Plays the chosen level, or leads to the postcard on which there is one.</summary>
[PackSafe]
public sealed class PostcardPlayButton : Component
{
    [Authored] private Button _button = null!;
    [Authored] private LiveOpsMultiTextButtonThreeStates _localizedButton = null!;
    private int _playIndex;

    public event Action? OnClick;

    public Box ButtonBox => _button.Box;

    public void Subscribe() => _button.Clicked += RaiseClick;
    public void Unsubscribe() => _button.Clicked -= RaiseClick;

    /// <summary>The postcard that is being played.</summary>
    public void SetPlayIndex(int playIndex) => _playIndex = playIndex;

    /// <summary>The one in view.</summary>
    public void SetCurrentIndex(int currentIndex) => _localizedButton.SetState(
        currentIndex == _playIndex ? LiveOpsMultiTextButtonThreeStates.States.Current
        : currentIndex < _playIndex ? LiveOpsMultiTextButtonThreeStates.States.GoNext
        : LiveOpsMultiTextButtonThreeStates.States.GoBack);

    /// <summary>All is solved: the button leads through the postcards, and behind the last one there is nothing left to do.</summary>
    public void SetWon(bool isLast)
    {
        _button.Node.Active = !isLast;
        _localizedButton.SetState(LiveOpsMultiTextButtonThreeStates.States.GoNext);
    }

    private void RaiseClick() => OnClick?.Invoke();
}
