namespace KivoChess.Engine;

/// <summary>
/// Plays one clip at a time; several on one node sound together. The clock alone decides when a clip has ended,
/// so the game behaves the same on a machine without sound.
/// </summary>
public sealed class Sound : Component, IFrameHook
{
    /// <summary>A looping clip is queued again this long before its end, so that a slow frame leaves no gap.</summary>
    private const double Ahead = 0.5;
    private const float LeastPitch = 0.01f;

    private Voice? _voice;      // once something was heard
    private bool _waiting;      // for the delay to pass
    private double _begins;     // real time
    private double _ends;       // real time up to which sound is queued; 0 if nothing plays

    /// <summary>Another clip ends the one that plays.</summary>
    [Authored] public SoundClip? Clip
    {
        get;
        set
        {
            if (field != value) Stop();
            field = value;
        }
    }

    [Authored] public bool Loop { get; set; }

    /// <summary>2 is an octave higher and takes half the time.</summary>
    [Authored] public float Pitch
    {
        get;
        set
        {
            value = Math.Max(value, LeastPitch);
            if (Playing)
            {
                var from = Math.Max(World.Clock.RealNow, _begins);
                _ends = from + (_ends - from) * field / value;
            }
            field = value;
            Tune();
        }
    } = 1;

    [Authored] public float Volume { get; set { field = value; Tune(); } } = 1;
    [Authored] public bool Muted { get; set { field = value; Tune(); } }

    /// <summary>From the call of <see cref="Play"/> until the last sample, the delay included.</summary>
    public bool Playing => _ends > 0 && (Loop || _waiting || World.Clock.RealNow < _ends);

    /// <summary>Plays the clip from its start, after some seconds of real time. An inactive component plays nothing.</summary>
    public void Play(float delay = 0)
    {
        Stop();
        if (!On || Clip is null) return;
        _begins = World.Clock.RealNow + delay;
        _ends = _begins + Clip.Seconds / Pitch;
        _waiting = true;
        if (delay <= 0) Begin();
    }

    public void Stop()
    {
        if (_voice is not null) World.Speakers.Silence(_voice);
        _waiting = false;
        _ends = 0;
    }

    public void OnFrame()
    {
        if (!Playing)
        {
            _ends = 0;
            return;
        }
        World.Speakers.Hear();
        var now = World.Clock.RealNow;
        if (_waiting && now >= _begins) Begin();
        while (Loop && !_waiting && _ends < now + Ahead && Clip is { Seconds: > 0 })
        {
            Queue();
            _ends = Math.Max(_ends, now) + Clip.Seconds / Pitch;
        }
    }

    protected override void OnDeactivated() => Stop();

    protected override void OnDestroyed()
    {
        if (_voice is not null) World.Speakers.Forget(_voice);
        _voice = null;
    }

    private void Begin()
    {
        _waiting = false;
        _voice ??= new();
        Tune();
        Queue();
    }

    private void Queue() => World.Speakers.Play(_voice!, Clip!, isWhole: !Loop);

    private void Tune()
    {
        if (_voice is null) return;
        (_voice.Pitch, _voice.Volume) = (Pitch, Muted ? 0 : Volume);
        if (Playing) World.Speakers.Tune(_voice);
    }
}
