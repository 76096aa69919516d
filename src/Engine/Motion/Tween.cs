using System.Numerics;

namespace KivoChess.Engine;

/// <summary>What a later round does: begin again at the start, run back and forth, or go on from where the last one ended.</summary>
public enum Repeat { Restart, Yoyo, Add }

/// <summary>
/// A value on its way from a start to an end, or only time that passes. The game's logic hangs on the callbacks:
/// <see cref="OnDone"/> comes exactly once, and only when the motion has reached its end; <see cref="OnEnd"/> comes always.
/// Time is counted in whole microseconds, so that steps which meet on paper meet here too.
/// </summary>
public partial class Tween
{
    private readonly TweenRunner _runner;
    private readonly object? _target;
    private readonly Property? _property;
    private IDestroyable? _owner;
    private Vector4 _from, _to;
    private Ease? _ease;
    private Action? _onStart, _onUpdate, _onDone, _onEnd;
    private long _delay;
    private bool _paused, _realTime, _relative, _hasStartValue, _isLowRate;

    internal Tween(TweenRunner runner, object? target, Property? property, Vector4 to, float seconds) : this(runner)
    {
        (_target, _property, _to, _ease) = (target, property, to, Eases.OutQuad);
        RoundLength = ToMicroseconds(seconds);
    }

    private protected Tween(TweenRunner runner) => _runner = runner;

    /// <summary>Moves a value of the caller's own.</summary>
    public static Tween Value(float from, float to, float seconds, Action<float> set)
    {
        var tween = World.Current.Tweens.Add(new(World.Current.Tweens, set, Property.Setter, new(to), seconds));
        (tween._from, tween._hasStartValue) = (new(from), true);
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
    public Tween Delay(float seconds) { ThrowIfStarted(); _delay = ToMicroseconds(seconds); return this; }

    /// <summary>Runs by the real clock, whatever the game's speed. A step follows its sequence's clock instead.</summary>
    public Tween RealTime() { _realTime = true; return this; }

    /// <summary>Moves twenty times a second instead of in every frame: for what goes on for long, because each move has the whole screen drawn anew.</summary>
    public Tween AtLowRate() { _isLowRate = true; return this; }

    /// <summary>The end value is a distance from the start value.</summary>
    public Tween Relative() { _relative = true; return this; }

    /// <summary>The number of rounds in all, endless below 0. They all use the start value of the first.</summary>
    public virtual Tween Repeat(int rounds, Repeat how = Engine.Repeat.Restart)
    {
        ThrowIfStarted();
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
        (_from, _hasStartValue) = (value, true);
        Write(value);
        return this;
    }

    /// <summary>Ends the tween, as by <see cref="Stop"/>, when this node or component is destroyed. Its own target counts by itself.</summary>
    public Tween EndWith(IDestroyable owner) { _owner = owner; return this; }

    /// <summary>After the delay, before the start value is read. Like all callbacks: several may be given, and null takes them back.</summary>
    public Tween OnStart(Action? action) { _onStart = Combine(_onStart, action); return this; }

    /// <summary>After every step of the motion.</summary>
    public Tween OnUpdate(Action? action) { _onUpdate = Combine(_onUpdate, action); return this; }

    /// <summary>What may only follow a finished motion.</summary>
    public Tween OnDone(Action? action) { _onDone = Combine(_onDone, action); return this; }

    /// <summary>Always comes, and last: the place to release flags and locks that others wait for.</summary>
    public Tween OnEnd(Action? action) { _onEnd = Combine(_onEnd, action); return this; }

    private static Action? Combine(Action? old, Action? more) => more is null ? null : old + more;

    public void Pause() => _paused = true;
    public void Resume() => _paused = false;

    /// <summary>Leaves everything where it is. On an ended tween this does nothing.</summary>
    public void Stop()
    {
        if (Active) End(Phase.Stopped);
    }

    /// <summary>Runs everything that is still to come inside this call, in order of time. An endless tween only stops.</summary>
    public void Finish()
    {
        if (!Active || _isFinishing) return;
        if (Rounds < 0) { Stop(); return; }
        _isFinishing = true;          // the callbacks on the way may ask for the same
        PlayTo(Length);
        _isFinishing = false;
    }

    /// <summary>Shows the start again and waits there, delay included, until <see cref="Resume"/>; an ended tween can do so too.</summary>
    public void Rewind()
    {
        if (IsStep) throw new InvalidOperationException("A step goes back only with its sequence");
        (_phase, _paused, _isEndReported, _ownTime) = (Phase.Waiting, true, false, -1);
        PrepareRound(isBackwards: false);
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
        (_from, _hasStartValue, RoundLength) = (new(from), true, ToMicroseconds(seconds));
        Restart();
    }
}
