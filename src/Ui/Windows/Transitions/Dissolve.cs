using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// The window that opens appears over the present one, and fades away over it again. The one below stays whole: of a menu's sheets
/// that became transparent, the shadows behind them would be seen.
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
        group.FadeTo(opens ? 1 : 0, Seconds).Ease(Eases.Linear).RealTime().OnEnd(() =>
        {
            onComplete();
            if (group.Alive) group.Opacity = 1;      // as it begins when it is opened again
        });
    }
}
