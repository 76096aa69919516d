namespace KivoChess.Engine;

/// <summary>
/// Plays one clip at a time. Several of these components on one node play together. Only the clock decides when a clip
/// has ended, so the game behaves the same on a machine without sound.
/// </summary>
public sealed class Sound : Component, IFrameHook
{
    /// <summary>A looping clip is queued again this long before its end, so that a slow frame causes no gap.</summary>
    private const double QueueAheadSeconds = 0.5;
    private const float MinPitch = 0.01f;

    private Voice? _voice; // null until the first clip is played
    private bool _isDelayed; // whether the delay has not passed yet
    private double _startTime; // in real time
    private double _endTime; // real time up to which sound is queued; 0 if nothing is playing

    /// <summary>Clip to play. Setting another clip stops the current one.</summary>
    [Authored]
    public SoundClip? Clip
    {
        get;
        set
        {
            if (field != value)
                Stop();
            field = value;
        }
    }

    [Authored]
    public bool Loop { get; set; }

    /// <summary>Speed of the sound. 2 is an octave higher and takes half the time.</summary>
    [Authored]
    public float Pitch
    {
        get;
        set
        {
            value = Math.Max(value, MinPitch);
            if (Playing)
            {
                var from = Math.Max(World.Clock.RealNow, _startTime);
                _endTime = from + (_endTime - from) * field / value;
            }
            field = value;
            UpdateVoice();
        }
    } = 1;

    [Authored]
    public float Volume
    {
        get;
        set
        {
            field = value;
            UpdateVoice();
        }
    } = 1;

    [Authored]
    public bool Muted
    {
        get;
        set
        {
            field = value;
            UpdateVoice();
        }
    }

    /// <summary>
    /// Whether a clip is playing, from the call of <see cref="Play"/> to the last sample, including the delay.
    /// </summary>
    public bool Playing => _endTime > 0 && (Loop || _isDelayed || World.Clock.RealNow < _endTime);

    /// <summary>
    /// Plays the clip from its start after a delay in seconds of real time. An inactive component plays nothing.
    /// </summary>
    public void Play(float delay = 0)
    {
        Stop();
        if (!On || Clip is null)
            return;
        _startTime = World.Clock.RealNow + delay;
        _endTime = _startTime + Clip.Seconds / Pitch;
        _isDelayed = true;
        if (delay <= 0)
            StartVoice();
    }

    public void Stop()
    {
        if (_voice is not null)
            World.Speakers.Silence(_voice);
        _isDelayed = false;
        _endTime = 0;
    }

    public void OnFrame()
    {
        if (!Playing)
        {
            _endTime = 0;
            return;
        }
        World.Speakers.KeepOpen();
        var now = World.Clock.RealNow;
        if (_isDelayed && now >= _startTime)
            StartVoice();
        while (Loop && !_isDelayed && _endTime < now + QueueAheadSeconds && Clip is { Seconds: > 0 })
        {
            Queue();
            _endTime = Math.Max(_endTime, now) + Clip.Seconds / Pitch;
        }
    }

    protected override void OnDeactivated() => Stop();

    protected override void OnDestroyed()
    {
        if (_voice is not null)
            World.Speakers.RemoveVoice(_voice);
        _voice = null;
    }

    private void StartVoice()
    {
        _isDelayed = false;
        _voice ??= new();
        UpdateVoice();
        Queue();
    }

    private void Queue() => World.Speakers.Play(_voice!, Clip!, isWhole: !Loop);

    private void UpdateVoice()
    {
        if (_voice is null)
            return;
        _voice.Pitch = Pitch;
        _voice.Volume = Muted ? 0 : Volume;
        if (Playing)
            World.Speakers.UpdateVoice(_voice);
    }
}
