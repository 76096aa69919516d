namespace KivoChess.Engine;

/// <summary>
/// Tweens in a fixed order of time. A long frame is cut at every beginning, end and call, in nested sequences too, so
/// callbacks always come in order of time, and start values are read at the right moment. In later rounds, and on the way back,
/// the steps play again with all their callbacks. A step whose target is gone, that fails or was stopped leaves a silent gap.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Step> _steps = [];        // in order of time; equal ones as they were added
    private long _together;
    private long _played;                           // rounds that are over
    private long _time;                             // own time played so far, all rounds together
    private long _moment = -1;                      // how far the steps of this round are
    private bool _back;                             // this round runs back

    public Sequence() : base(World.Current.Tweens) => World.Current.Tweens.Add(this);

    private readonly record struct Step(Tween Tween, long Start, long End);

    /// <summary>After everything so far.</summary>
    public Sequence Then(Tween step) => Add(RoundLength, step);

    /// <summary>Together with the one added last.</summary>
    public Sequence With(Tween step) => Add(_together, step);

    /// <summary>At a time after the sequence's beginning.</summary>
    public Sequence At(float seconds, Tween step) => Add(Microseconds(seconds), step);

    public Sequence Do(Action action) => Then(After(0, action));
    public Sequence DoAt(float seconds, Action action) => At(seconds, After(0, action));

    /// <summary>Lets time pass after everything so far.</summary>
    public Sequence Idle(float seconds)
    {
        MustBeNew();
        _together = RoundLength;
        RoundLength += Microseconds(seconds);
        return this;
    }

    public override Tween Repeat(int rounds, Repeat how = Engine.Repeat.Restart) => how == Engine.Repeat.Add
        ? throw new ArgumentException("Only single tweens add up", nameof(how))
        : base.Repeat(rounds, how);

    private Sequence Add(long start, Tween step)
    {
        MustBeNew();
        var (delay, length) = step.BecomeStep();
        _together = start;
        start += delay;
        var place = _steps.Count;
        while (place > 0 && _steps[place - 1].Start > start) place--;
        _steps.Insert(place, new(step, start, start + length));
        RoundLength = Math.Max(RoundLength, start + length);
        return this;
    }

    private protected override void Show(long time)
    {
        while (Running)
        {
            var begun = _played * RoundLength;
            _time = Math.Min(time, begun + RoundLength);
            PlaySteps(Bend(_time - begun));
            if (time < begun + RoundLength || _played + 1 == Rounds || !Running) return;
            _played++;
            BeginRound();
            if (Mode == Engine.Repeat.Restart) ShowStart();
        }
    }

    private void PlaySteps(long until)
    {
        until = Math.Max(until, _moment);               // an easing that swings back does not turn time round
        do
        {
            var moment = _moment = Math.Min(until, NextStepMoment(until));
            for (var i = 0; i < _steps.Count; i++)
            {
                var step = InOrder(i);
                if (StartOf(step) > moment) continue;
                step.Tween.PlayTo(moment - StartOf(step));
                if (!Running) return;
            }
        }
        while (_moment < until);
    }

    /// <summary>The earliest beginning, end or call after the present moment, or one past the limit.</summary>
    private long NextStepMoment(long limit)
    {
        var next = limit + 1;
        foreach (var step in _steps)
        {
            if (!step.Tween.Active) continue;
            var start = StartOf(step);
            if (start > limit) continue;
            next = Math.Min(next, start > _moment ? start : start + step.Tween.NextMoment(limit - start));
        }
        return next;
    }

    internal override long NextMoment(long limit)
    {
        var begun = _played * RoundLength;
        var end = Math.Min(limit, begun + RoundLength);
        var reach = Bend(end - begun);
        var next = NextStepMoment(reach);
        if (next <= reach) return begun + Unbend(next, _time - begun, end - begun);
        return Math.Min(begun + RoundLength, limit + 1);
    }

    /// <summary>The sequence's easing turns time that passed into time of the steps.</summary>
    private long Bend(long time)
    {
        if (Bending is null || time <= 0 || time >= RoundLength) return time;
        var part = (float)((double)time / RoundLength);
        var bent = _back ? 1 - Bending(1 - part) : Bending(part);
        return (long)(Math.Clamp((double)bent, 0, 1) * RoundLength);
    }

    /// <summary>The first time in the range at which the steps have got as far as <paramref name="moment"/>.</summary>
    private long Unbend(long moment, long low, long high)
    {
        if (Bending is null) return moment;
        while (low + 1 < high)
        {
            var middle = (low + high) / 2;
            if (Bend(middle) >= moment) high = middle; else low = middle;
        }
        return high;
    }

    internal override void Again(bool backwards)
    {
        base.Again(backwards);
        (_played, _time) = (0, 0);
        BeginRound();
    }

    private void BeginRound()
    {
        _moment = -1;
        var round = Backwards ? Rounds - 1 - _played : _played;
        _back = Backwards != (Mode == Engine.Repeat.Yoyo && round % 2 != 0);
        foreach (var step in _steps) step.Tween.Again(_back);
    }

    /// <summary>The last step goes back first, because its start value is what those before it had left behind.</summary>
    internal override void ShowStart()
    {
        for (var i = _steps.Count - 1; i >= 0; i--) InOrder(i).Tween.ShowStart();
    }

    private protected override void EndSteps()
    {
        foreach (var step in _steps) step.Tween.EndWithSequence();
    }

    internal override bool Moves(object target) => Active && _steps.Exists(step => step.Tween.Moves(target));

    private Step InOrder(int index) => _steps[_back ? _steps.Count - 1 - index : index];
    private long StartOf(in Step step) => _back ? RoundLength - step.End : step.Start;
}
