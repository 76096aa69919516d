using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Repeatedly shows where to click, with a finger on phones and a mouse pointer otherwise.</summary>
public sealed class TutorialFinger : Component
{
    /// <summary>
    /// Position of the finger relative to the middle of its target, so that the target stays visible.
    /// </summary>
    private static readonly Vector2 _restOffset = new(7, -9);

    [Authored]
    private Image _finger = null!;

    [Authored]
    private Image _pointer = null!;
    private Tween? _sequence;

    protected override void OnCreated()
    {
        if (!ScreenUtils.IsTablet)
            return;
        _finger.Node.Active = false;
        _pointer.Node.Active = true;
        _finger = _pointer;
    }

    public void ShowFingerAtStep(ChessSquare square, float travelMult = 1)
    {
        Node.Get<LessonPlace>()!.Follow(square);
        Show(travelMult);
    }

    public void ShowFingerAtStep(Box target, float travelMult = 1)
    {
        Node.Get<LessonPlace>()!.Follow(target);
        Show(travelMult);
    }

    public void Hide()
    {
        _sequence?.Stop();
        Node.Active = false;
    }

    /// <summary>
    /// Whether there is enough space below the target. Otherwise the finger comes from above, because the edge of a
    /// short phone would hide half of it.
    /// </summary>
    private bool HasRoomBelow =>
        Node.Position.Y + _restOffset.Y + _finger.Box.Rect.Bottom * TutorialConstants.FingerScale
        >= ((Box)Node.Parent!).Rect.Bottom;

    private void Show(float travelMult)
    {
        _sequence?.Stop();
        Node.Active = true;
        Node.Scale = new(1, HasRoomBelow ? 1 : -1);
        var travel = Service<CameraController>().TileScreenSize * travelMult;
        _sequence = new Sequence()
            .Then(
                _finger
                    .Box.OffsetTo(_restOffset, TutorialConstants.FingerMoveDuration)
                    .From(_restOffset + new Vector2(travel, -travel))
                    .Ease(AnimationConstants.DefaultCurve)
            )
            .With(
                _finger.FadeTo(1, TutorialConstants.FingerMoveDuration).From(0f).Ease(AnimationConstants.DefaultCurve)
            )
            .Then(Press(1).From(TutorialConstants.FingerScale))
            .Then(Press(TutorialConstants.FingerScale))
            .Then(_finger.FadeTo(0, TutorialConstants.FingerScaleDuration).Ease(AnimationConstants.DefaultCurve))
            .Repeat(-1)
            .Delay(TutorialConstants.FingerShowDelay)
            .EndWith(this);

        Tween Press(float scale) =>
            _finger.Node.ScaleTo(scale, TutorialConstants.FingerScaleDuration).Ease(AnimationConstants.DefaultCurve);
    }
}
