using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The medal on a level that has not been won yet. When the level is done, the medal rises and disappears, because the
/// player has it now.
/// </summary>
[PackSafe]
public sealed class BadgeController : Component
{
    [Authored]
    private Node _badgeGO = null!;

    [Authored]
    private Box _badgeRT = null!;

    [Authored]
    private Image? _badgeImage;

    [Authored]
    private float _animationBadgeUpDuration = 0.3f;

    [Authored]
    private float _animationBadgeUpPositionStart = 0.3f;

    [Authored]
    private float _animationBadgeUpPositionFinish = 0.3f;

    [Authored]
    private Ease _animationBadgeUpEase = Eases.InOutQuad;

    [Authored]
    private float _animationBadgeScaleDuration = 0.3f;

    [Authored]
    private Ease _animationBadgeScaleEase = Eases.InOutQuad;

    private Sequence? _sequence;

    public void Setup(Picture? sprite, bool isShow)
    {
        if (sprite is not null)
        {
            _badgeImage ??= _badgeRT.Add<Image>();
            _badgeImage.Picture = sprite;
            _badgeImage.KeepAspect = true;
        }
        SetState(isShow && sprite is not null, isAnimated: false, null);
    }

    public void SetState(bool isShow, bool isAnimated, Action? onDone)
    {
        if (isShow || !isAnimated)
        {
            _badgeGO.Active = isShow;
            onDone?.Invoke();
            return;
        }
        _sequence.SafeKill(complete: true);
        _sequence = new Sequence()
            .Then(
                _badgeRT
                    .OffsetYTo(_animationBadgeUpPositionFinish, _animationBadgeUpDuration)
                    .Ease(_animationBadgeUpEase)
            )
            .Then(_badgeRT.ScaleTo(0, _animationBadgeScaleDuration).Ease(_animationBadgeScaleEase))
            .Do(Hide);
        _sequence.RealTime().EndWith(this).OnDone(onDone);
    }

    public void CloseLogic() => _sequence.SafeKill(complete: true);

    /// <summary>Hides the medal and resets its position and size for the next use.</summary>
    private void Hide()
    {
        _badgeGO.Active = false;
        _badgeRT.SetAnchoredPositionY(_animationBadgeUpPositionStart);
        _badgeRT.Scale = new(1);
    }
}
