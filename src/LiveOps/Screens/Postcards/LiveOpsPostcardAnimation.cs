using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Base class of the animation on a finished postcard, which runs while the card is visible.</summary>
public abstract class LiveOpsPostcardAnimationBase : Component
{
    protected int Stage { get; private set; }
    protected LiveOpsController? LiveOpsController { get; private set; }

    public virtual void Initialize(LiveOpsController controller, int stage)
    {
        LiveOpsController = controller;
        Stage = stage;
    }

    public virtual void StartAnimation() { }

    public virtual void StopAnimation() { }
}

/// <summary>
/// A placeholder for postcards without an animation of their own. It fades the picture again and again.
/// </summary>
[PackSafe]
public sealed class LiveOpsPostcardAnimationMock : LiveOpsPostcardAnimationBase
{
    [Authored]
    private Image _postcard = null!;
    private Tween? _tween;
    private bool _isPlaying;

    public override void StartAnimation()
    {
        if (_isPlaying)
            return;
        _isPlaying = true;
        _tween = _postcard.FadeTo(0, 0.5f).Ease(Eases.InOutBack).Repeat(-1).RealTime().EndWith(this);
    }

    public override void StopAnimation()
    {
        if (!_isPlaying)
            return;
        _isPlaying = false;
        _tween.SafeKill();
        _postcard.Color = _postcard.Color.WithAlpha(1);
    }

    protected override void OnDestroyed() => _tween.SafeKill();
}
