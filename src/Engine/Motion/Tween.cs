using System.Numerics;

namespace KivoChess.Engine;

/// <summary>How a tween repeats: again from the start, back and forth, or onwards from the last end.</summary>
public enum Repeat
{
    Restart,
    Yoyo,
    Add,
}

/// <summary>
/// Changes a value from a start to an end, or only lets time pass. <see cref="OnDone"/> is called exactly once, and
/// only if the end is reached. <see cref="Finally"/> is always called. Time is counted in whole microseconds, so that
/// steps planned for the same time also happen at the same time.
/// </summary>
public partial class Tween
{
    private readonly TweenRunner _runner;
    private readonly object? _target;
    private readonly Property? _property;
    private IDestroyable? _owner;
    private Vector4 _from;
    private Vector4 _to;
    private Ease? _ease;
    private Action? _onStart;
    private Action? _onUpdate;
    private Action? _onDone;
    private Action? _finally;
    private long _delay;
    private bool _paused;
    private bool _realTime;
    private bool _relative;
    private bool _hasStartValue;
    private bool _hasLowFrameRate;

    internal Tween(TweenRunner runner, object? target, Property? property, Vector4 to, float seconds)
        : this(runner)
    {
        _target = target;
        _property = property;
        _to = to;
        _ease = Eases.OutQuad;
        RoundLength = ToMicroseconds(seconds);
    }

    private protected Tween(TweenRunner runner) => _runner = runner;

    /// <summary>Starts a tween that passes its value to a setter.</summary>
    public static Tween Value(float from, float to, float seconds, Action<float> set)
    {
        var tween = World.Current.Tweens.Add(new(World.Current.Tweens, set, Property.ViaSetter, new(to), seconds));
        tween._from = new(from);
        tween._hasStartValue = true;
        return tween;
    }

    /// <summary>
    /// Calls an action after a time. Nothing stops the timer unless <see cref="EndWith"/> names an owner.
    /// </summary>
    public static Tween After(float seconds, Action action)
    {
        var runner = World.Current.Tweens;
        return runner.Add(new(runner, null, null, default, seconds)).OnDone(action);
    }

    /// <summary>Returns whether a tween is changing this node or component, or is going to.</summary>
    public static bool Any(object target) => World.Current.Tweens.Any(target);

    /// <summary>Whether the tween has not ended yet. A paused tween is active too.</summary>
    public bool Active => _phase < Phase.Done;

    public bool Playing => Active && !_paused;

    /// <summary>
    /// Sets the ease, which is out-quad by default. On a sequence, it applies to the time of the whole sequence and is
    /// linear by default.
    /// </summary>
    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Waits before the first round.</summary>
    public Tween Delay(float seconds)
    {
        ThrowIfStarted();
        _delay = ToMicroseconds(seconds);
        return this;
    }

    /// <summary>
    /// Uses the real clock, which does not depend on the game's speed. A step of a sequence uses the sequence's clock
    /// instead.
    /// </summary>
    public Tween RealTime()
    {
        _realTime = true;
        return this;
    }

    /// <summary>
    /// Changes the value twenty times a second instead of in each frame. Meant for long animations, because each change
    /// draws the whole screen again.
    /// </summary>
    public Tween AtLowFrameRate()
    {
        _hasLowFrameRate = true;
        return this;
    }

    /// <summary>Makes the end value relative to the start value.</summary>
    public Tween Relative()
    {
        _relative = true;
        return this;
    }

    /// <summary>
    /// Sets the total number of rounds. Negative numbers are endless. All rounds use the start value of the first.
    /// </summary>
    public virtual Tween Repeat(int rounds, Repeat how = Engine.Repeat.Restart)
    {
        ThrowIfStarted();
        Rounds = rounds == 0 ? 1 : rounds;
        Mode = how;
        return this;
    }

    /// <summary>
    /// Starts from this value instead of the current one, and shows it at once, even for a step of a sequence.
    /// </summary>
    public Tween From(float value) => From(new Vector4(value));

    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));

    public Tween From(Vector3 value) => From(new Vector4(value, 0));

    public Tween From(Color value) => From(value.ToVector());

    private Tween From(Vector4 value)
    {
        _from = value;
        _hasStartValue = true;
        Write(value);
        return this;
    }

    /// <summary>Also stops the tween when this node or component is destroyed, not only when its target is.</summary>
    public Tween EndWith(IDestroyable owner)
    {
        _owner = owner;
        return this;
    }

    /// <summary>
    /// Adds a callback for the start: after the delay, before the start value is read. Null removes all callbacks for
    /// the start.
    /// </summary>
    public Tween OnStart(Action? action)
    {
        _onStart = Combine(_onStart, action);
        return this;
    }

    /// <summary>
    /// Adds a callback that is called after each change of the value. Null removes all of these callbacks.
    /// </summary>
    public Tween OnUpdate(Action? action)
    {
        _onUpdate = Combine(_onUpdate, action);
        return this;
    }

    /// <summary>
    /// Adds a callback that is called only if the tween reaches its end. Null removes all of these callbacks.
    /// </summary>
    public Tween OnDone(Action? action)
    {
        _onDone = Combine(_onDone, action);
        return this;
    }

    /// <summary>
    /// Adds a callback that is always called last, however the tween ends. Meant for releasing flags and locks that
    /// other code waits for. Null removes all of these callbacks.
    /// </summary>
    public Tween Finally(Action? action)
    {
        _finally = Combine(_finally, action);
        return this;
    }

    private static Action? Combine(Action? old, Action? more) => more is null ? null : old + more;

    public void Pause() => _paused = true;

    public void Resume() => _paused = false;

    /// <summary>Stops the tween and leaves the value as it is. Does nothing if the tween has ended.</summary>
    public void Stop()
    {
        if (Active)
            End(Phase.Stopped);
    }

    /// <summary>
    /// Plays the rest of the tween inside this call, with all callbacks in order of time. An endless tween is only
    /// stopped.
    /// </summary>
    public void Finish()
    {
        if (!Active || _isFinishing)
            return;
        if (Rounds < 0)
        {
            Stop();
            return;
        }
        _isFinishing = true; // callbacks may call this method again
        PlayTo(Length);
        _isFinishing = false;
    }

    /// <summary>
    /// Shows the start again and waits for <see cref="Resume"/>, then also for the delay. Also works after the tween
    /// has ended.
    /// </summary>
    public void Rewind()
    {
        if (IsStep)
            throw new InvalidOperationException("A step goes back only with its sequence");
        _phase = Phase.Waiting;
        _paused = true;
        _isEndReported = false;
        _ownTime = -1;
        PrepareRound(isBackwards: false);
        _runner.Add(this);
        ShowStart();
    }

    /// <summary>Plays the tween again from the start.</summary>
    public void Restart()
    {
        Rewind();
        Resume();
    }

    /// <summary>Plays the tween again with another start value and duration.</summary>
    public void Restart(float from, float seconds)
    {
        _from = new(from);
        _hasStartValue = true;
        RoundLength = ToMicroseconds(seconds);
        Restart();
    }
}
