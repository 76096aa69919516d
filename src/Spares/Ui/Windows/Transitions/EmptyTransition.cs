using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The windows change places at once, without the animations that they play where there is no transition.</summary>
public sealed class EmptyTransition : IWindowTransition
{
    public void Transition(Box oldWindow, Box newWindow, Action onComplete) => onComplete();
}
