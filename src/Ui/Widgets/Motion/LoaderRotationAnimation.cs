using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Rotates a loading icon clockwise while it is visible.</summary>
[PackSafe]
public sealed class LoaderRotationAnimation : Component
{
    /// <summary>Seconds for a full rotation.</summary>
    [Authored]
    private float _cycleTime = 1.2f;
    private Tween? _sequence;

    protected override void OnActivated()
    {
        _sequence?.Stop();
        Node.Turn = 0;
        _sequence = Node.TurnBy(-360, _cycleTime).Ease(Eases.Linear).Repeat(-1).RealTime();
    }

    protected override void OnDeactivated() => _sequence?.Stop();
}
