using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Animation on a tutorial page about postcards: a hand moves to a square and taps it, again and again.
/// </summary>
[PackSafe]
public sealed class LiveOpsTutorialPostcardStep1 : Component
{
    [Authored]
    private Image _hand = null!;

    [Authored]
    private Image _cell = null!;

    [Authored]
    private Vector2 _handPos0;

    [Authored]
    private Vector2 _handPos1;

    [Authored]
    private Vector2 _handPos2;

    [Authored]
    private Vector2 _handPos3;

    /// <summary>Scale of the hand during the tap.</summary>
    [Authored]
    private Vector2 _handScale = new(0.825f);

    [Authored]
    private float _durationFadeOn = 0.4f;

    [Authored]
    private float _durationMove = 0.5f;

    [Authored]
    private float _durationScaleClick = 0.3f;

    [Authored]
    private float _durationCellFadeOn = 0.1f;

    [Authored]
    private float _delayCellFadeOn = 0.2f;

    [Authored]
    private float _durationFadeOff = 0.3f;

    /// <summary>
    /// Whether to mirror the hand for Arabic. The page is mirrored then too, so that it stays a right hand.
    /// </summary>
    [Authored]
    private bool _fixHandOnArabic;

    [Authored]
    private Ease _ease = Eases.InOutCubic;

    private Tween? _animation;

    protected override void OnActivated()
    {
        var side = new Vector2(_fixHandOnArabic && LiveOpsLocalization.IsArabic ? -1 : 1, 1);
        _hand.Box.Scale = side;
        _hand.Box.Offset = _handPos0;
        _hand.Color = Color.White.WithAlpha(0);
        _cell.Color = Color.White.WithAlpha(0);
        _animation = new Sequence()
            .Then(_hand.FadeTo(1, _durationFadeOn).Ease(_ease))
            .Then(MoveHandTo(_handPos1))
            .Then(MoveHandTo(_handPos2))
            .Then(MoveHandTo(_handPos3))
            .Then(_hand.Box.ScaleTo(_handScale * side, _durationScaleClick).Ease(_ease))
            .With(_cell.FadeTo(1, _durationCellFadeOn).Delay(_delayCellFadeOn).Ease(_ease))
            .Then(_hand.Box.ScaleTo(side, _durationScaleClick).Ease(_ease))
            .Then(_hand.FadeTo(0, _durationFadeOff).Ease(_ease))
            .With(_cell.FadeTo(0, _durationFadeOff).Ease(_ease))
            .Repeat(-1)
            .RealTime()
            .EndWith(this);
    }

    protected override void OnDeactivated()
    {
        _animation.SafeKill();
        _animation = null;
    }

    private Tween MoveHandTo(Vector2 place) => _hand.Box.OffsetTo(place, _durationMove).Ease(_ease);
}
