using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Replaces a window at once. The windows' own animations are skipped too.</summary>
public sealed class EmptyTransition : IWindowTransition
{
    public void Transition(Box oldWindow, Box newWindow, Action onComplete) => onComplete();
}
