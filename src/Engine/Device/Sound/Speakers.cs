using System.Collections.Concurrent;
using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>
/// Lets the game play without waiting for the machine: a thread of its own does what is asked for here, in that order. Where there is no sound,
/// the game goes on in silence. The device is opened for a sound and closed after a minute without any: an open one costs more than a screen that rests.
/// </summary>
internal sealed class Speakers(Clock clock, Log log, bool pretend) : IDisposable
{
    private const double MaxSilenceSeconds = 60;
    private const int CheckMilliseconds = 1000;
    /// <summary>What the player hears later than this belongs to nothing that he sees.</summary>
    private static readonly TimeSpan MaxDelay = TimeSpan.FromSeconds(0.5);
    /// <summary>A sound system that hangs must not keep the game from ending.</summary>
    private static readonly TimeSpan MaxEndTime = TimeSpan.FromSeconds(1);

    private readonly SoundServer _server = new(log, pretend);
    private readonly BlockingCollection<Action> _work = [];
    private Thread? _thread;
    private double _lastSoundTime;
    private bool _isSilent = true;

    public bool IsOpen => _server.IsOpen;

    /// <summary>Adds the clip to what the voice plays.</summary>
    /// <param name="isWhole">Nothing follows that would have to join on.</param>
    public void Play(Voice voice, SoundClip clip, bool isWhole)
    {
        KeepOpen();
        _isSilent = false;
        var asked = Stopwatch.GetTimestamp();
        Enqueue(() =>
        {
            if (Stopwatch.GetElapsedTime(asked) < MaxDelay) _server.Play(voice, clip, isWhole);
        });
    }

    /// <summary>Pitch and volume have changed.</summary>
    public void UpdateVoice(Voice voice) => Enqueue(() => _server.UpdateVoice(voice));

    public void Silence(Voice voice) => Enqueue(() => _server.Silence(voice));
    public void RemoveVoice(Voice voice) => Enqueue(() => _server.RemoveVoice(voice));

    /// <summary>Something sounds in this frame.</summary>
    public void KeepOpen() => _lastSoundTime = clock.RealNow;

    /// <summary>Once a frame.</summary>
    public void CloseIfSilent()
    {
        if (_isSilent || clock.RealNow - _lastSoundTime <= MaxSilenceSeconds) return;
        _isSilent = true;
        Enqueue(() => _server.Close());
    }

    private void Enqueue(Action work)
    {
        if (_work.IsAddingCompleted) return;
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
                if (_work.TryTake(out var work, IsOpen ? CheckMilliseconds : Timeout.Infinite)) work();
                else _server.Check();
            }
            catch (Exception problem) { log.Error(problem, GetType()); }        // silence is no reason to end the game
        }
        _server.Close(isLast: true);
    }

    public void Dispose()
    {
        _work.CompleteAdding();
        _thread?.Join(MaxEndTime);
    }
}
