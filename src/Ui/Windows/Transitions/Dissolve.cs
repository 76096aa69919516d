using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Fades a new window in above the current one, and out again when it is closed. The window below stays opaque, because
/// otherwise the shadows behind its sheets would become visible.
/// </summary>
public sealed class Dissolve(KivoTransitionType type) : IWindowTransition
{
    private const float Seconds = 0.13f;

    public void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        var opens = type == KivoTransitionType.Forward;
        var above = opens ? newWindow : oldWindow;
        above.Index = int.MaxValue;
        var group = above.Get<Group>() ?? above.Add<Group>();
        group.Opacity = opens ? 0 : 1;
        group
            .FadeTo(opens ? 1 : 0, Seconds)
            .Ease(Eases.Linear)
            .RealTime()
            .Finally(() =>
            {
                onComplete();
                if (group.Alive)
                    group.Opacity = 1; // for the next time that the window is opened
            });
    }
}
