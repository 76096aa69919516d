/*
 * Builds one endless sequence of pauses and quarter turns at each activation and stops it at
 * deactivation, so the hand begins at 0 again whenever the node is shown.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Turns the hand of a clock by a quarter again and again, with pauses.</summary>
public sealed class DynamicTimer : Component
{
    [Authored]
    private Node _arrowDynamic = null!;

    [Authored]
    private float _quarterDuration = 0.3f;

    [Authored]
    private float _quarterDelay = 0.7f;

    [Authored]
    private Ease _quarterEase = Eases.OutSine;

    [Authored]
    private bool _isIndependentUpdate = true;
    private Tween? _animationSequence;

    protected override void OnActivated()
    {
        _animationSequence?.Stop();
        _arrowDynamic.Turn = 0;
        var sequence = new Sequence();
        // The targets are -90, -180, -270 and -360. The last one looks like 0, so the repeat shows
        // no jump.
        for (var quarter = 1; quarter <= 4; quarter++)
            sequence.Idle(_quarterDelay).Then(_arrowDynamic.TurnTo(-90 * quarter, _quarterDuration).Ease(_quarterEase));
        _animationSequence = sequence.Repeat(-1);
        if (_isIndependentUpdate)
            _animationSequence.RealTime();
    }

    protected override void OnDeactivated() => _animationSequence?.Stop();
}
