using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The window that goes fades away over the one that takes its place.</summary>
public sealed class Dissolve : IWindowTransition
{
    private const float Seconds = 0.13f;

    public void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        oldWindow.Index = int.MaxValue;
        var group = oldWindow.Get<Group>() ?? oldWindow.Add<Group>();
        group.FadeTo(0, Seconds).Ease(Eases.Linear).RealTime().OnEnd(() =>
        {
            onComplete();
            if (group.Alive) group.Opacity = 1;      // as it begins when it is opened again
        });
    }
}
