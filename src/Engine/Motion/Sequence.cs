namespace KivoChess.Engine;

/// <summary>
/// Plays tweens at fixed times, also backwards or in several rounds. Callbacks are called in order of time, even if
/// many of them belong to one long frame. A step that fails, was stopped or has lost its target is left out, but its
/// time passes.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Step> _steps = []; // sorted by start; equal ones in the order in which they were added
    private long _lastStepStart;
    private long _finishedRounds; // number of rounds that have ended
    private long _playedTime; // microseconds of all rounds together
    private long _timeInRound = -1; // time within this round that the steps have reached
    private bool _isRoundBackwards; // whether this round runs backwards

    public Sequence()
        : base(World.Current.Tweens) => World.Current.Tweens.Add(this);

    private readonly record struct Step(Tween Tween, long Start, long End);

    /// <summary>Adds a tween after all previous steps.</summary>
    public Sequence Then(Tween step) => AddStep(RoundLength, step);

    /// <summary>Adds a tween that starts with the step added last.</summary>
    public Sequence With(Tween step) => AddStep(_lastStepStart, step);

    /// <summary>Adds a tween at a time after the sequence's start.</summary>
    public Sequence At(float seconds, Tween step) => AddStep(ToMicroseconds(seconds), step);

    public Sequence Do(Action action) => Then(After(0, action));

    public Sequence DoAt(float seconds, Action action) => At(seconds, After(0, action));

    /// <summary>Adds a pause after all previous steps.</summary>
    public Sequence Idle(float seconds)
    {
        ThrowIfStarted();
        _lastStepStart = RoundLength;
        RoundLength += ToMicroseconds(seconds);
        return this;
    }

    public override Tween Repeat(int rounds, Repeat how = Engine.Repeat.Restart) =>
        how == Engine.Repeat.Add
            ? throw new ArgumentException("Only single tweens add up", nameof(how))
            : base.Repeat(rounds, how);

    private Sequence AddStep(long start, Tween step)
    {
        ThrowIfStarted();
        var (delay, length) = step.BecomeStep();
        _lastStepStart = start;
        start += delay;
        var place = _steps.Count;
        while (place > 0 && _steps[place - 1].Start > start)
            place--;
        _steps.Insert(place, new(step, start, start + length));
        RoundLength = Math.Max(RoundLength, start + length);
        return this;
    }

    private protected override void Show(long time)
    {
        while (Running)
        {
            var begun = _finishedRounds * RoundLength;
            _playedTime = Math.Min(time, begun + RoundLength);
            PlaySteps(ApplyEase(_playedTime - begun));
            if (time < begun + RoundLength || _finishedRounds + 1 == Rounds || !Running)
                return;
            _finishedRounds++;
            BeginRound();
            if (Mode == Engine.Repeat.Restart)
                ShowStart();
        }
    }

    private void PlaySteps(long until)
    {
        until = Math.Max(until, _timeInRound); // an ease can move backwards for a moment, but the steps must not
        do
        {
            var moment = _timeInRound = Math.Min(until, FindNextStepEvent(until));
            for (var i = 0; i < _steps.Count; i++)
            {
                var step = GetStep(i);
                if (GetStart(step) > moment)
                    continue;
                step.Tween.PlayTo(moment - GetStart(step));
                if (!Running)
                    return;
            }
        } while (_timeInRound < until);
    }

    /// <summary>
    /// Returns the next time at which a step starts, ends or calls a callback. If there is none up to the limit,
    /// returns the limit plus one.
    /// </summary>
    private long FindNextStepEvent(long limit)
    {
        var next = limit + 1;
        foreach (var step in _steps)
        {
            if (!step.Tween.Active)
                continue;
            var start = GetStart(step);
            if (start > limit)
                continue;
            next = Math.Min(next, start > _timeInRound ? start : start + step.Tween.FindNextEvent(limit - start));
        }
        return next;
    }

    internal override long FindNextEvent(long limit)
    {
        var begun = _finishedRounds * RoundLength;
        var end = Math.Min(limit, begun + RoundLength);
        var reach = ApplyEase(end - begun);
        var next = FindNextStepEvent(reach);
        if (next <= reach)
            return begun + InvertEase(next, _playedTime - begun, end - begun);
        return Math.Min(begun + RoundLength, limit + 1);
    }

    /// <summary>Applies the ease: converts the time of the sequence into the time of its steps.</summary>
    private long ApplyEase(long time)
    {
        if (Easing is null || time <= 0 || time >= RoundLength)
            return time;
        var part = (float)((double)time / RoundLength);
        var bent = _isRoundBackwards ? 1 - Easing(1 - part) : Easing(part);
        return (long)(Math.Clamp((double)bent, 0, 1) * RoundLength);
    }

    /// <summary>
    /// Returns the first time in the range at which the steps have reached <paramref name="moment"/>.
    /// </summary>
    private long InvertEase(long moment, long low, long high)
    {
        if (Easing is null)
            return moment;
        while (low + 1 < high)
        {
            var middle = (low + high) / 2;
            if (ApplyEase(middle) >= moment)
                high = middle;
            else
                low = middle;
        }
        return high;
    }

    internal override void PrepareRound(bool backwards)
    {
        base.PrepareRound(backwards);
        _finishedRounds = 0;
        _playedTime = 0;
        BeginRound();
    }

    private void BeginRound()
    {
        _timeInRound = -1;
        var round = IsBackwards ? Rounds - 1 - _finishedRounds : _finishedRounds;
        _isRoundBackwards = IsBackwards != (Mode == Engine.Repeat.Yoyo && round % 2 != 0);
        foreach (var step in _steps)
            step.Tween.PrepareRound(_isRoundBackwards);
    }

    /// <summary>
    /// Shows the start of all steps. The last one goes first, so that earlier steps decide about values that several
    /// steps change.
    /// </summary>
    internal override void ShowStart()
    {
        for (var i = _steps.Count - 1; i >= 0; i--)
            GetStep(i).Tween.ShowStart();
    }

    private protected override void EndSteps()
    {
        foreach (var step in _steps)
            step.Tween.EndWithSequence();
    }

    internal override bool IsAnimating(object target) =>
        Active && _steps.Exists(step => step.Tween.IsAnimating(target));

    private Step GetStep(int index) => _steps[_isRoundBackwards ? _steps.Count - 1 - index : index];

    private long GetStart(in Step step) => _isRoundBackwards ? RoundLength - step.End : step.Start;
}
