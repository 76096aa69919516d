/*
 * Runs two animations side by side: a sequence that calls Tick once a second and a tween that
 * moves the ring smoothly. Play sets the numbers and starts both through Animate, and Tick stops
 * them when the total is reached. IsPlay tells whether a count is under way, even while the node
 * is hidden.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Counts seconds on a ring, up to a total. It pauses while it is hidden.</summary>
public sealed class ProgressBarAnimation : Component
{
    [Authored]
    private RoundedProgressBar _target = null!;
    private Tween? _animationSequence;
    private Tween? _subAnimationTweener;
    private int _currentSeconds;
    private int _totalSeconds;
    private float _currentSubAnimationValue;

    /// <summary>Called after each second.</summary>
    public Action<int>? OnCurrentSeconds { get; set; }
    public bool IsPlay { get; private set; }

    /// <summary>Starts to count. If it is already counting, only the numbers change.</summary>
    public void Play(int totalSeconds, int startSeconds)
    {
        _currentSeconds = startSeconds;
        _totalSeconds = totalSeconds;
        ShowSeconds();
        _target.SetProgressValue(Progress);
        if (!IsPlay && _target.Node.ActiveInTree)
            Animate();
    }

    public void Stop()
    {
        IsPlay = false;
        _animationSequence?.Stop();
        _subAnimationTweener?.Stop();
    }

    public void UpdateCurrentValue(int currentSeconds)
    {
        _currentSeconds = currentSeconds;
        if (IsPlay)
            MoveRing(Progress, _totalSeconds);
    }

    /// <summary>Sets a larger total. A smaller one is ignored.</summary>
    public void UpdateMaximumValue(int totalSeconds)
    {
        if (totalSeconds <= _totalSeconds)
            return;
        // The passed time must be worked out with the old total. If the ring is at 0.5 of 10
        // seconds, 5 have passed; with a new total of 20 it needs 15 seconds for the rest.
        var passed = _currentSubAnimationValue * _totalSeconds;
        _totalSeconds = totalSeconds;
        if (IsPlay)
            MoveRing(_currentSubAnimationValue, totalSeconds - passed);
    }

    protected override void OnActivated()
    {
        if (IsPlay)
            Animate();
    }

    /// <summary>
    /// Stops the animations but leaves IsPlay set, unlike Stop, so that OnActivated knows it has to
    /// continue from the current second.
    /// </summary>
    protected override void OnDeactivated()
    {
        _animationSequence?.Stop();
        _subAnimationTweener?.Stop();
    }

    /// <summary>
    /// 3 of 12 seconds give 0.25. A total of 0 or less gives a full ring and avoids the division.
    /// </summary>
    private float Progress => _totalSeconds > 0 ? Math.Clamp((float)_currentSeconds / _totalSeconds, 0, 1) : 1;

    private void Animate()
    {
        // Removes earlier animations, so that two sequences can't count at once.
        Stop();
        if (_currentSeconds >= _totalSeconds)
            return; // nothing is left to count
        IsPlay = true;
        _animationSequence = new Sequence().Idle(1).Do(Tick).Repeat(-1).RealTime();
        MoveRing(Progress, _totalSeconds);
    }

    private void MoveRing(float from, float seconds)
    {
        _subAnimationTweener?.Stop();
        _subAnimationTweener = Tween
            .Value(from, 1, seconds, value => _target.SetProgressValue(_currentSubAnimationValue = value))
            .Ease(Eases.Linear)
            .EndWith(this);
    }

    private void Tick()
    {
        _currentSeconds++;
        // The callback runs before the check for the end, so it can still raise the total and keep
        // the count going.
        OnCurrentSeconds?.Invoke(_currentSeconds);
        ShowSeconds();
        if (_currentSeconds >= _totalSeconds)
            Stop();
    }

    private void ShowSeconds() => _target.SetTextValue(_currentSeconds.ToString(CultureInfo.InvariantCulture));
}
