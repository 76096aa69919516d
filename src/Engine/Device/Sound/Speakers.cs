using System.Collections.Concurrent;
using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>
/// Plays sounds on its own thread, in the order of the calls, so that the game never waits for the sound system.
/// Without one, the game continues in silence. The device is opened for the first sound and closed after a minute of
/// silence, because an open one takes more power than an unchanged screen.
/// </summary>
internal sealed class Speakers(Clock clock, Log log, bool pretend) : IDisposable
{
    private const double MaxSilenceSeconds = 60;
    private const int CheckMilliseconds = 1000;

    /// <summary>
    /// Maximum delay of a sound. Later sounds are dropped, because they would no longer match the picture.
    /// </summary>
    private static readonly TimeSpan MaxStartDelay = TimeSpan.FromSeconds(0.5);

    /// <summary>
    /// Maximum time to wait for the sound thread at the end. Limited, because a sound system that hangs must not keep
    /// the game from ending.
    /// </summary>
    private static readonly TimeSpan ShutdownTimeout = TimeSpan.FromSeconds(1);

    private readonly SoundOutput _output = new(log, pretend);
    private readonly BlockingCollection<Action> _work = [];
    private Thread? _thread;
    private double _lastSoundTime;
    private bool _isSilent = true;

    public bool IsOpen => _output.IsOpen;

    /// <summary>Adds a clip to the sound of a voice.</summary>
    /// <param name="isWhole">
    /// Whether the clip is complete. False if the next one has to continue it without a gap.
    /// </param>
    public void Play(Voice voice, SoundClip clip, bool isWhole)
    {
        KeepOpen();
        _isSilent = false;
        var asked = Stopwatch.GetTimestamp();
        Enqueue(() =>
        {
            if (Stopwatch.GetElapsedTime(asked) < MaxStartDelay)
                _output.Play(voice, clip, isWhole);
        });
    }

    /// <summary>Applies a changed pitch and volume.</summary>
    public void UpdateVoice(Voice voice) => Enqueue(() => _output.UpdateVoice(voice));

    public void Silence(Voice voice) => Enqueue(() => _output.Silence(voice));

    public void RemoveVoice(Voice voice) => Enqueue(() => _output.RemoveVoice(voice));

    /// <summary>Keeps the device open. Called in each frame with sound.</summary>
    public void KeepOpen() => _lastSoundTime = clock.RealNow;

    /// <summary>Closes the device after a minute of silence. Called once in each frame.</summary>
    public void CloseIfSilent()
    {
        if (_isSilent || clock.RealNow - _lastSoundTime <= MaxSilenceSeconds)
            return;
        _isSilent = true;
        Enqueue(() => _output.Close());
    }

    private void Enqueue(Action work)
    {
        if (_work.IsAddingCompleted)
            return;
        if (_thread is null)
        {
            _thread = new(Run) { IsBackground = true, Name = "Sound" };
            _thread.Start();
        }
        _work.Add(work);
    }

    private void Run()
    {
        while (!_work.IsCompleted)
        {
            try
            {
                if (_work.TryTake(out var work, IsOpen ? CheckMilliseconds : Timeout.Infinite))
                    work();
                else
                    _output.Check();
            }
            catch (Exception problem)
            {
                // The game continues without this sound.
                log.Error(problem, GetType());
            }
        }
        _output.Close(isLast: true);
    }

    public void Dispose()
    {
        _work.CompleteAdding();
        _thread?.Join(ShutdownTimeout);
    }
}
