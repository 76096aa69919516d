/*
 * Runs a small state machine for a padlock that is switched at once or with an animation. Setup
 * and later callers go through SetState, which either writes the end values directly or lets
 * Animate build a sequence of tweens. Both ways finish in Done, which records the final state and
 * reports to the caller. The two callbacks are kept in fields for the length of one change,
 * because the steps of the sequence read them later.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The padlock on a bridge. To open, its arc moves up, then sideways, and then the whole padlock fades.
/// </summary>
[PackSafe]
public sealed class LockerController : Component
{
    public enum LockerState
    {
        /// <summary>
        /// State before the first Setup. It equals neither target state, so the first SetState is
        /// not skipped and writes the opacity and the arc position.
        /// </summary>
        None = 0,
        Locked = 1,
        Unlocked = 2,
        Animation = 3,
    }

    public enum LockerAnimationState
    {
        None = 0,
        Start = 1,
        ArcY = 2,
        ArcX = 3,
        Alpha = 4,
    }

    [Authored]
    private Label _lockerText = null!;

    [Authored]
    private Group _lockerCG = null!;

    [Authored]
    private Box _lockerArc = null!;

    [Authored]
    private float _lockerArcStartPosY;

    [Authored]
    private float _lockerArcFinishPosY;

    [Authored]
    private float _lockerArcDurationY = 0.2f;

    [Authored]
    private float _lockerArcStartPosX;

    [Authored]
    private float _lockerArcFinishPosX;

    [Authored]
    private float _lockerArcDurationX = 0.2f;

    [Authored]
    private float _lockerDurationAlpha = 0.3f;

    [Authored]
    private Ease _easeMove = Eases.InOutQuad;

    [Authored]
    private Ease _easeAlpha = Eases.InOutQuad;

    private Action? _onAnimationDone;
    private Action<LockerAnimationState>? _onAnimationStep;
    private LockerState _state;
    private Sequence? _sequence;

    public bool IsOnAnimation => _state == LockerState.Animation;

    public void Setup(bool isUnlocked, string text)
    {
        _lockerText.Text = text;
        SetState(isUnlocked, isAnimated: false, null, null);
    }

    /// <summary>
    /// Locks or unlocks the padlock. Does nothing during an animation. If the state is already right, only <paramref
    /// name="onAnimationDone"/> is called.
    /// </summary>
    public void SetState(
        bool isUnlocked,
        bool isAnimated,
        Action<LockerAnimationState>? onAnimationStep,
        Action? onAnimationDone
    )
    {
        // The callbacks of a request that is dropped here are not stored or called, so a caller
        // that waits for onAnimationDone has to check IsOnAnimation first.
        if (IsOnAnimation)
            return;
        if (_state == (isUnlocked ? LockerState.Unlocked : LockerState.Locked))
        {
            onAnimationDone?.Invoke();
            return;
        }
        // Stored before either branch, because Step and Done read the fields and not the
        // parameters.
        _onAnimationStep = onAnimationStep;
        _onAnimationDone = onAnimationDone;
        if (isAnimated)
            Animate(isUnlocked);
        else
        {
            _lockerCG.Opacity = isUnlocked ? 0 : 1;
            _lockerArc.Offset = isUnlocked
                ? new Vector2(_lockerArcFinishPosX, _lockerArcFinishPosY)
                : new(_lockerArcStartPosX, _lockerArcStartPosY);
            Done(isUnlocked);
        }
    }

    public void CloseLogic() => _sequence.SafeKill();

    private void Animate(bool isUnlocked)
    {
        _state = LockerState.Animation;
        _sequence = new Sequence().Do(() => Step(LockerAnimationState.Start));
        // With the default durations, unlocking takes 0.2 + 0.2 + 0.3 = 0.7 seconds. Locking plays
        // the parts in reverse order, so the padlock fades in with its arc still open and then
        // closes. Each step is reported after the tween it names.
        if (isUnlocked)
            _sequence
                .Then(ArcY(_lockerArcFinishPosY))
                .Do(() => Step(LockerAnimationState.ArcY))
                .Then(ArcX(_lockerArcFinishPosX))
                .Do(() => Step(LockerAnimationState.ArcX))
                .Then(Fade(0))
                .Do(() => Step(LockerAnimationState.Alpha));
        else
            _sequence
                .Then(Fade(1))
                .Do(() => Step(LockerAnimationState.Alpha))
                .Then(ArcX(_lockerArcStartPosX))
                .Do(() => Step(LockerAnimationState.ArcX))
                .Then(ArcY(_lockerArcStartPosY))
                .Do(() => Step(LockerAnimationState.ArcY));
        _sequence.RealTime().EndWith(this).OnDone(() => Done(isUnlocked));
    }

    private Tween ArcY(float y) => _lockerArc.OffsetYTo(y, _lockerArcDurationY).Ease(_easeMove);

    private Tween ArcX(float x) => _lockerArc.OffsetXTo(x, _lockerArcDurationX).Ease(_easeMove);

    private Tween Fade(float opacity) => _lockerCG.FadeTo(opacity, _lockerDurationAlpha).Ease(_easeAlpha);

    private void Step(LockerAnimationState step) => _onAnimationStep?.Invoke(step);

    private void Done(bool isUnlocked)
    {
        _onAnimationStep = null;
        _state = isUnlocked ? LockerState.Unlocked : LockerState.Locked;
        var done = _onAnimationDone;
        // Cleared before the call, so that the callback can start another SetState: the state is
        // no longer Animation by then, and the callback stored by the new request is not wiped.
        _onAnimationDone = null;
        done?.Invoke();
    }
}
