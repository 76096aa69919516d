using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// A bar that moves through its parent again and again, because the remaining time of the download is unknown.
/// </summary>
public sealed class LoadingBar : Component
{
    private const float Seconds = 1.2f;
    private Tween? _animation;

    protected override void OnActivated() =>
        _animation = Box.OffsetXTo(((Box)Box.Parent!).Size.X + Box.Size.X, Seconds)
            .From(-Box.Size.X)
            .Ease(Eases.InOutSine)
            .Repeat(-1)
            .RealTime();

    protected override void OnDeactivated() => _animation?.Stop();
}
