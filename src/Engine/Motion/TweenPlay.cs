using System.Numerics;

namespace KivoChess.Engine;

/// <summary>This part plays the tween: by its own clock, or as a step by the clock of its sequence.</summary>
public partial class Tween
{
    private const long LowFrameRateStep = 50_000;
    private long _ownTime = -1;
    private Phase _phase;
    private bool _isStartRead;
    private bool _isFinishing;
    private bool _isEndReported;

    private enum Phase : byte
    {
        Waiting,
        Running,
        Done,
        Stopped,
    }

    internal bool IsListed { get; set; }
    internal bool IsStep { get; private set; }

    private protected long RoundLength { get; set; }
    private protected int Rounds { get; private set; } = 1;
    private protected Repeat Mode { get; private set; }
    private protected Ease? Easing => _ease;
    private protected bool Running => _phase == Phase.Running;

    /// <summary>
    /// Whether the tween is a step of a sequence that runs backwards. Its time still increases, but it shows the
    /// mirrored moment.
    /// </summary>
    private protected bool IsBackwards { get; private set; }

    private protected long Length => Rounds < 0 ? long.MaxValue : Rounds * RoundLength;

    private bool IsTargetDestroyed => _target is IDestroyable { Alive: false } || _owner is { Alive: false };

    /// <summary>
    /// Advances the tween by one frame. The first call shows the start, however long the previous frame took.
    /// </summary>
    internal void Advance(long game, long real)
    {
        if (_paused)
        {
            if (IsTargetDestroyed)
                Stop();
            return;
        }
        _ownTime = _ownTime < 0 ? 0 : _ownTime + (_realTime ? real : game);
        PlayTo(_ownTime - _delay);
    }

    /// <summary>
    /// Plays up to a time, counted from the start of the first round. Checks the state after each callback, because a
    /// callback may stop the tween or destroy its target.
    /// </summary>
    internal void PlayTo(long time)
    {
        if (!Active)
            return;
        if (IsTargetDestroyed)
        {
            Stop();
            return;
        }
        if (time < 0)
            return;
        if (_phase == Phase.Waiting)
            Begin();
        if (!Running)
            return;
        Show(Math.Min(time, Length));
        if (!Running)
            return;
        Call(_onUpdate);
        if (!Running || time < Length)
            return;
        if (IsTargetDestroyed)
            Stop();
        else
            End(Phase.Done);
    }

    private void Begin()
    {
        if (Rounds < 0 && RoundLength == 0)
            Rounds = 1; // plays one round, because endless rounds without length would never return
        _phase = Phase.Running;
        _isEndReported = false;
        Call(_onStart);
    }

    private void End(Phase how)
    {
        _phase = how;
        if (how == Phase.Done)
            Call(_onDone);
        else
            EndSteps();
        if (_phase == how)
            ReportEnd();
    }

    private void ReportEnd()
    {
        if (_isEndReported)
            return;
        _isEndReported = true;
        Call(_finally);
    }

    /// <summary>
    /// Ends the step because its sequence was stopped. The step plays again if the sequence is restarted.
    /// </summary>
    internal void EndWithSequence()
    {
        if (Active)
        {
            _phase = Phase.Done;
            EndSteps();
        }
        ReportEnd();
    }

    private protected virtual void EndSteps() { }

    /// <summary>Shows the value at a time, counted over all rounds.</summary>
    private protected virtual void Show(long time)
    {
        if (_property is null)
            return;
        if (!_isStartRead)
            ReadStart();
        if (!Running)
            return;
        if (_hasLowFrameRate && time < Length)
            time -= time % LowFrameRateStep;
        if (IsBackwards)
            time = Length - time;
        var round = RoundLength == 0 ? Rounds - 1 : time / RoundLength;
        if (round == Rounds)
            round--;
        var part =
            RoundLength == 0 ? (IsBackwards ? 0 : 1) : (float)((double)(time - round * RoundLength) / RoundLength);
        if (Mode == Engine.Repeat.Yoyo && round % 2 != 0)
            part = 1 - part;
        var way = part is > 0 and < 1 ? _ease!(part) : part;
        if (Mode == Engine.Repeat.Add)
            way += round;
        Write(
            way == 0 ? _from
            : way == 1 ? To
            : _from + (To - _from) * way
        );
    }

    private Vector4 To => _relative ? _from + _to : _to;

    private void ReadStart()
    {
        _isStartRead = true;
        try
        {
            if (!_hasStartValue)
                _from = _property!.Read(_target!);
            if (_property!.TakesShortWay && !_relative)
                _from.X = _to.X - MathF.IEEERemainder(_to.X - _from.X, 360);
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
    }

    private void Write(Vector4 value)
    {
        try
        {
            _property?.Write(_target!, value);
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
    }

    /// <summary>
    /// Calls each callback separately, so that an exception in one does not keep the others from being called.
    /// </summary>
    private void Call(Action? callbacks)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback();
            }
            catch (Exception problem)
            {
                Fail(problem);
            }
        }
    }

    private void Fail(Exception problem)
    {
        _runner.Report(problem, _target ?? this);
        Stop();
    }

    /// <summary>Makes the tween a step that only its sequence can play. Returns its delay and length.</summary>
    internal (long Delay, long Length) BecomeStep()
    {
        ThrowIfStarted();
        IsStep = true;
        if (Rounds < 0)
            Rounds = 1;
        var delay = _delay;
        _delay = 0;
        return (delay, Length);
    }

    private protected void ThrowIfStarted()
    {
        if (IsStep || _phase != Phase.Waiting)
            throw new InvalidOperationException("This has to be set before the tween begins or becomes a step");
    }

    /// <summary>
    /// Prepares the step for another round of its sequence. A step that was stopped on its own is left out.
    /// </summary>
    internal virtual void PrepareRound(bool isBackwards)
    {
        IsBackwards = isBackwards;
        if (_phase != Phase.Stopped)
            _phase = Phase.Waiting;
    }

    /// <summary>Shows the value of the first moment again.</summary>
    internal virtual void ShowStart()
    {
        if (!(_isStartRead || _hasStartValue) || _phase == Phase.Stopped || IsTargetDestroyed)
            return;
        var atEnd = IsBackwards && !(Mode == Engine.Repeat.Yoyo && Rounds % 2 == 0);
        Write(atEnd ? (Mode == Engine.Repeat.Add ? _from + (To - _from) * Rounds : To) : _from);
    }

    /// <summary>
    /// Returns the next time at which the tween calls a callback. If there is none up to the limit, returns the limit
    /// plus one.
    /// </summary>
    internal virtual long FindNextEvent(long limit) => Math.Min(Length, limit + 1);

    internal virtual bool IsAnimating(object target) => Active && ReferenceEquals(_target, target);

    private protected static long ToMicroseconds(float seconds) =>
        (long)Math.Round(Math.Clamp((double)seconds, 0, 1e9) * 1e6);
}
