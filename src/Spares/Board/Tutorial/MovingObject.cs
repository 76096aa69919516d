using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Slides down to its position when it is first shown, in real time.</summary>
public sealed class MovingObject : Component
{
    [Authored]
    private float _delay = 0.3f;

    [Authored]
    private float _time = 1;

    [Authored]
    private float _offset = 300;

    [Authored]
    private Ease _curve = AnimationConstants.DefaultCurve;

    protected override void OnStarted()
    {
        var place = Node.Position.Y;
        Node.MoveYTo(place, _time).From(place + _offset).Ease(_curve).Delay(_delay).RealTime();
    }
}
