using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// Plays sounds through the machine's sound system, which can stop, restart or hang at any time. So all methods are
/// called on the thread of <see cref="Speakers"/>.
/// </summary>
internal sealed unsafe class SoundOutput(Log log, bool pretend)
{
    private const double CheckSeconds = 1;

    /// <summary>
    /// Pause before the next try to open the sound system. Short, because a stopped one is usually back soon.
    /// </summary>
    private const double MinRetrySeconds = 1;

    /// <summary>
    /// Longest pause between two tries. If there is no sound system, the pause is doubled each time, so that not every
    /// sound searches for one.
    /// </summary>
    private const double MaxRetrySeconds = 30;

    /// <summary>
    /// Number of bytes up to which a stream counts as empty, because a stream that was not flushed keeps a few samples.
    /// </summary>
    private const int MaxUnflushedBytes = 1024;
    private const string NoSoundQuestion = "Why is there no sound?";

    private readonly HashSet<Voice> _voices = [];
    private SDL_AudioDeviceID _device;
    private long _checkedAt;
    private long _failedAt;
    private double _retrySeconds = MinRetrySeconds;
    private bool _isInitialised;
    private bool _isStuck;
    private bool _hasFailed;

    /// <summary>
    /// Held while events are read, because the sound system must not be closed then. Its devices cause events too.
    /// </summary>
    public static Lock EventsLock { get; } = new();

    public bool IsOpen => _device != 0;

    /// <param name="isWhole">
    /// Whether the clip is complete. False if the next one has to continue it without a gap.
    /// </param>
    public void Play(Voice voice, SoundClip clip, bool isWhole)
    {
        Check();
        if (!IsOpen && !TryOpen())
            return;
        var format = clip.Format;
        if (voice.Stream is null)
        {
            voice.Stream = SDL_CreateAudioStream(&format, &format);
            if (voice.Stream is null)
                return;
            _voices.Add(voice);
            SDL_BindAudioStream(_device, voice.Stream);
            UpdateVoice(voice);
        }
        SDL_SetAudioStreamFormat(voice.Stream, &format, null);
        fixed (byte* samples = clip.Samples)
            SDL_PutAudioStreamData(voice.Stream, (nint)samples, clip.Samples.Length);
        if (isWhole)
            SDL_FlushAudioStream(voice.Stream);
        voice.QueuedBytes += clip.Samples.Length;
    }

    public void UpdateVoice(Voice voice)
    {
        if (voice.Stream is null)
            return;
        SDL_SetAudioStreamFrequencyRatio(voice.Stream, voice.Pitch);
        SDL_SetAudioStreamGain(voice.Stream, voice.Volume);
    }

    public void Silence(Voice voice)
    {
        // Checks before removing the queued sound, because its length shows whether the sound system still plays.
        Check();
        if (voice.Stream is not null)
            SDL_ClearAudioStream(voice.Stream);
        voice.QueuedBytes = 0;
    }

    public void RemoveVoice(Voice voice)
    {
        _voices.Remove(voice);
        SDL_DestroyAudioStream(voice.Stream);
        voice.Stream = null;
        voice.QueuedBytes = 0;
    }

    /// <summary>
    /// Closes the sound system if it has stopped working. Most systems then report no device. Others only stop fetching
    /// sound, which counts after two checks in a row.
    /// </summary>
    public void Check()
    {
        if (!IsOpen || Stopwatch.GetElapsedTime(_checkedAt).TotalSeconds < CheckSeconds)
            return;
        _checkedAt = Stopwatch.GetTimestamp();
        var wasStuck = _isStuck;
        _isStuck = false;
        foreach (var voice in _voices)
        {
            var waiting = SDL_GetAudioStreamQueued(voice.Stream);
            _isStuck |= waiting > MaxUnflushedBytes && waiting >= voice.QueuedBytes;
            voice.QueuedBytes = waiting;
        }
        if (HasDevice && !(wasStuck && _isStuck))
            return;
        ReportFailure("The sound system has stopped");
        Close();
    }

    /// <summary>
    /// Closes the whole sound system and not only the device, so that the next sound uses the system that is running
    /// then.
    /// </summary>
    /// <param name="isLast">Whether the main thread reads no more events.</param>
    public void Close(bool isLast = false)
    {
        foreach (var voice in _voices.ToArray())
            RemoveVoice(voice); // removes the voice first, because it would point to memory that the sound system frees
        if (IsOpen)
            SDL_CloseAudioDevice(_device);
        _device = 0;
        _isStuck = false;
        if (!_isInitialised)
            return;
        _isInitialised = false;
        // A removed device queues a call on the main thread, which would crash after the sound system has been closed.
        // Waiting for another queued call ensures that all earlier ones are done. Without a window nobody runs such
        // calls.
        if (!isLast && SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0)
            SDL_RunOnMainThread(&DoNothing, 0, wait_complete: true);
        lock (EventsLock)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void DoNothing(nint _) { }

    private static bool HasDevice
    {
        get
        {
            using var devices = SDL_GetAudioPlaybackDevices();
            return devices is { Count: > 0 };
        }
    }

    private bool TryOpen()
    {
        if (_hasFailed && Stopwatch.GetElapsedTime(_failedAt).TotalSeconds < _retrySeconds)
            return false;
        if (pretend)
            SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "dummy", SDL_HintPriority.SDL_HINT_OVERRIDE);
        _isInitialised = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (_isInitialised)
            _device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (!IsOpen)
        {
            _retrySeconds = Math.Min(2 * _retrySeconds, MaxRetrySeconds);
            ReportFailure(SDL_GetError() ?? "");
            Close();
            return false;
        }
        if (_hasFailed)
            log.Explain(NoSoundQuestion, $"There is sound again, through {SDL_GetCurrentAudioDriver()}");
        _hasFailed = false;
        _retrySeconds = MinRetrySeconds;
        _checkedAt = Stopwatch.GetTimestamp();
        return true;
    }

    private void ReportFailure(string reason)
    {
        _hasFailed = true;
        _failedAt = Stopwatch.GetTimestamp();
        log.Explain(NoSoundQuestion, reason);
    }
}
