using System.Numerics;

namespace KivoChess.Engine;

/// <summary>What a later round does: begin again at the start, run back and forth, or go on from where the last one ended.</summary>
public enum Repeat { Restart, Yoyo, Add }

/// <summary>
/// A value on its way from a start to an end, or only time that passes. The game's logic hangs on the callbacks:
/// <see cref="OnDone"/> comes exactly once, and only when the motion has reached its end; <see cref="OnEnd"/> comes always.
/// Time is counted in whole microseconds, so that steps which meet on paper meet here too.
/// </summary>
public class Tween
{
    private readonly TweenRunner _runner;
    private readonly object? _target;
    private readonly Property? _property;
    private IMortal? _endsWith;
    private Vector4 _from, _to;
    private Ease? _ease;
    private Action? _onStart, _onUpdate, _onDone, _onEnd;
    private long _delay, _clock = -1;
    private Phase _phase;
    private bool _paused, _realTime, _relative, _fromGiven, _startKnown, _finishing, _endTold;

    internal Tween(TweenRunner runner, object? target, Property? property, Vector4 to, float seconds) : this(runner)
    {
        (_target, _property, _to, _ease) = (target, property, to, Eases.OutQuad);
        RoundLength = Microseconds(seconds);
    }

    private protected Tween(TweenRunner runner) => _runner = runner;

    private enum Phase : byte { Waiting, Running, Done, Gone }

    /// <summary>Moves a value of the caller's own.</summary>
    public static Tween Value(float from, float to, float seconds, Action<float> set)
    {
        var tween = World.Current.Tweens.Add(new(World.Current.Tweens, set, Property.Free, new(to), seconds));
        (tween._from, tween._fromGiven) = (new(from), true);
        return tween;
    }

    /// <summary>A pure timer. It belongs to nobody until <see cref="EndWith"/> says so.</summary>
    public static Tween After(float seconds, Action action)
    {
        var runner = World.Current.Tweens;
        return runner.Add(new(runner, null, null, default, seconds)).OnDone(action);
    }

    /// <summary>Is anything moving this node or component, or about to?</summary>
    public static bool Any(object target) => World.Current.Tweens.Any(target);

    /// <summary>True until the tween has ended in one way or another; a paused one is active too.</summary>
    public bool Active => _phase < Phase.Done;

    public bool Playing => Active && !_paused;

    /// <summary>Out-quad unless said. On a sequence it bends the time of the whole, which is linear unless said.</summary>
    public Tween Ease(Ease ease) { _ease = ease; return this; }

    /// <summary>Waits before the first round.</summary>
    public Tween Delay(float seconds) { MustBeNew(); _delay = Microseconds(seconds); return this; }

    /// <summary>Runs by the real clock, whatever the game's speed. A step follows its sequence's clock instead.</summary>
    public Tween RealTime() { _realTime = true; return this; }

    /// <summary>The end value is a distance from the start value.</summary>
    public Tween Relative() { _relative = true; return this; }

    /// <summary>The number of rounds in all, endless below 0. They all use the start value of the first.</summary>
    public virtual Tween Repeat(int rounds, Repeat how = Engine.Repeat.Restart)
    {
        MustBeNew();
        (Rounds, Mode) = (rounds == 0 ? 1 : rounds, how);
        return this;
    }

    /// <summary>Begins at this value instead of the one found there, and shows it at once, also deep inside a sequence.</summary>
    public Tween From(float value) => From(new Vector4(value));
    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));
    public Tween From(Color value) => From(value.ToVector());

    private Tween From(Vector4 value)
    {
        (_from, _fromGiven) = (value, true);
        Write(value);
        return this;
    }

    /// <summary>Ends the tween, as by <see cref="Stop"/>, when this node or component is destroyed. Its own target counts by itself.</summary>
    public Tween EndWith(IMortal owner) { _endsWith = owner; return this; }

    /// <summary>After the delay, before the start value is read. Like all callbacks: several may be given, and null takes them back.</summary>
    public Tween OnStart(Action? action) { _onStart = Joined(_onStart, action); return this; }

    /// <summary>After every step of the motion.</summary>
    public Tween OnUpdate(Action? action) { _onUpdate = Joined(_onUpdate, action); return this; }

    /// <summary>What may only follow a finished motion.</summary>
    public Tween OnDone(Action? action) { _onDone = Joined(_onDone, action); return this; }

    /// <summary>Always comes, and last: the place to release flags and locks that others wait for.</summary>
    public Tween OnEnd(Action? action) { _onEnd = Joined(_onEnd, action); return this; }

    private static Action? Joined(Action? old, Action? more) => more is null ? null : old + more;

    public void Pause() => _paused = true;
    public void Resume() => _paused = false;

    /// <summary>Leaves everything where it is. On an ended tween this does nothing.</summary>
    public void Stop()
    {
        if (Active) End(Phase.Gone);
    }

    /// <summary>Runs everything that is still to come inside this call, in order of time. An endless tween only stops.</summary>
    public void Finish()
    {
        if (!Active || _finishing) return;
        if (Rounds < 0) { Stop(); return; }
        _finishing = true;          // the callbacks on the way may ask for the same
        PlayTo(Length);
        _finishing = false;
    }

    /// <summary>Shows the start again and waits there, delay included, until <see cref="Resume"/>; an ended tween can do so too.</summary>
    public void Rewind()
    {
        if (IsStep) throw new InvalidOperationException("A step goes back only with its sequence");
        (_phase, _paused, _endTold, _clock) = (Phase.Waiting, true, false, -1);
        Again(backwards: false);
        _runner.Add(this);
        ShowStart();
    }

    /// <summary>Plays from the start again.</summary>
    public void Restart()
    {
        Rewind();
        Resume();
    }

    /// <summary>Plays again from another start value and in another time.</summary>
    public void Restart(float from, float seconds)
    {
        (_from, _fromGiven, RoundLength) = (new(from), true, Microseconds(seconds));
        Restart();
    }

    internal bool Listed { get; set; }
    internal bool IsStep { get; private set; }

    private protected long RoundLength { get; set; }
    private protected int Rounds { get; private set; } = 1;
    private protected Repeat Mode { get; private set; }
    private protected Ease? Bending => _ease;
    private protected bool Running => _phase == Phase.Running;

    /// <summary>Set for steps of a sequence that runs back: their time still grows, but they show the mirrored moment.</summary>
    private protected bool Backwards { get; private set; }

    private protected long Length => Rounds < 0 ? long.MaxValue : Rounds * RoundLength;

    private bool Orphaned => _target is IMortal { Alive: false } || _endsWith is { Alive: false };

    /// <summary>The first pass shows the start, however long the frame before it took.</summary>
    internal void Advance(long game, long real)
    {
        if (_paused)
        {
            if (Orphaned) Stop();
            return;
        }
        _clock = _clock < 0 ? 0 : _clock + (_realTime ? real : game);
        PlayTo(_clock - _delay);
    }

    /// <summary>
    /// Plays on until this moment, counted from the beginning of the first round. Any callback may stop, finish or rewind
    /// this tween or destroy its target, so the phase is asked again after each.
    /// </summary>
    internal void PlayTo(long time)
    {
        if (!Active) return;
        if (Orphaned) { Stop(); return; }
        if (time < 0) return;
        if (_phase == Phase.Waiting) Begin();
        if (!Running) return;
        Show(Math.Min(time, Length));
        if (!Running) return;
        Call(_onUpdate);
        if (!Running || time < Length) return;
        if (Orphaned) Stop();
        else End(Phase.Done);
    }

    private void Begin()
    {
        if (Rounds < 0 && RoundLength == 0) Rounds = 1;     // endless rounds of no length would never let go
        (_phase, _endTold) = (Phase.Running, false);
        Call(_onStart);
    }

    private void End(Phase how)
    {
        _phase = how;
        if (how == Phase.Done) Call(_onDone);
        else EndSteps();
        if (_phase == how) TellEnd();
    }

    private void TellEnd()
    {
        if (_endTold) return;
        _endTold = true;
        Call(_onEnd);
    }

    /// <summary>The sequence around this step was stopped. It may play again should the sequence be restarted.</summary>
    internal void EndWithSequence()
    {
        if (Active)
        {
            _phase = Phase.Done;
            EndSteps();
        }
        TellEnd();
    }

    private protected virtual void EndSteps() { }

    /// <summary>Shows the given moment of all rounds together.</summary>
    private protected virtual void Show(long time)
    {
        if (_property is null) return;
        if (!_startKnown) ReadStart();
        if (!Running) return;
        if (Backwards) time = Length - time;
        var round = RoundLength == 0 ? Rounds - 1 : time / RoundLength;
        if (round == Rounds) round--;
        var part = RoundLength == 0 ? (Backwards ? 0 : 1) : (float)((double)(time - round * RoundLength) / RoundLength);
        if (Mode == Engine.Repeat.Yoyo && round % 2 != 0) part = 1 - part;
        var way = part is > 0 and < 1 ? _ease!(part) : part;
        if (Mode == Engine.Repeat.Add) way += round;
        Write(way == 0 ? _from : way == 1 ? To : _from + (To - _from) * way);
    }

    private Vector4 To => _relative ? _from + _to : _to;

    private void ReadStart()
    {
        _startKnown = true;
        try
        {
            if (!_fromGiven) _from = _property!.Read(_target!);
            if (_property!.Wraps && !_relative) _from.X = _to.X - MathF.IEEERemainder(_to.X - _from.X, 360);
        }
        catch (Exception problem) { Fail(problem); }
    }

    private void Write(Vector4 value)
    {
        try { _property?.Write(_target!, value); }
        catch (Exception problem) { Fail(problem); }
    }

    /// <summary>One by one: who waits for the end must hear of it even if another listener fails.</summary>
    private void Call(Action? callbacks)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try { callback(); }
            catch (Exception problem) { Fail(problem); }
        }
    }

    private void Fail(Exception problem)
    {
        _runner.Report(problem, _target ?? this);
        Stop();
    }

    /// <summary>Makes the tween a step, which only its sequence moves, and answers its delay and its length.</summary>
    internal (long Delay, long Length) BecomeStep()
    {
        MustBeNew();
        IsStep = true;
        if (Rounds < 0) Rounds = 1;
        var delay = _delay;
        _delay = 0;
        return (delay, Length);
    }

    private protected void MustBeNew()
    {
        if (IsStep || _phase != Phase.Waiting) throw new InvalidOperationException("This has to be set before the tween begins or becomes a step");
    }

    /// <summary>A new round of the sequence around it. What had been stopped by itself stays out.</summary>
    internal virtual void Again(bool backwards)
    {
        Backwards = backwards;
        if (_phase != Phase.Gone) _phase = Phase.Waiting;
    }

    /// <summary>Goes back to what the first moment looked like.</summary>
    internal virtual void ShowStart()
    {
        if (!(_startKnown || _fromGiven) || _phase == Phase.Gone || Orphaned) return;
        var atEnd = Backwards && !(Mode == Engine.Repeat.Yoyo && Rounds % 2 == 0);
        Write(atEnd ? (Mode == Engine.Repeat.Add ? _from + (To - _from) * Rounds : To) : _from);
    }

    /// <summary>The next moment up to <paramref name="limit"/> at which a running step calls someone, else one past the limit.</summary>
    internal virtual long NextMoment(long limit) => Math.Min(Length, limit + 1);

    internal virtual bool Moves(object target) => Active && ReferenceEquals(_target, target);

    private protected static long Microseconds(float seconds) => (long)Math.Round(Math.Clamp((double)seconds, 0, 1e9) * 1e6);
}
