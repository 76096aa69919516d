using KivoChess.Engine;

namespace KivoChess.Ui;

public enum AudioCategory : byte { Sound, Music }

/// <summary>A source of the mixer while it plays for somebody, and what is known about that.</summary>
public sealed class ExtendedAudioSource(Sound audioSource)
{
    private Tween? _ramp;

    public Sound AudioSource { get; } = audioSource;
    public string SoundId { get; internal set; } = "";
    public AudioCategory AudioCategory { get; internal set; }

    /// <summary>How loud it is apart from fades.</summary>
    public float Volume { get; internal set; } = 1;

    /// <summary>Waits for the end of what plays.</summary>
    internal Routine? EndWatch { get; set; }

    internal void FadeIn(float seconds) => Ramp(0, Volume, seconds, done: null);
    internal void FadeOut(float seconds, Action done) => Ramp(AudioSource.Volume, 0, seconds, done);

    /// <summary>Silent, and ready for somebody else: nobody who waited for the end hears of it any more.</summary>
    internal void Clear()
    {
        EndWatch?.Stop();
        _ramp?.Stop();
        AudioSource.Clip = null;
    }

    private void Ramp(float from, float to, float seconds, Action? done)
    {
        _ramp?.Stop();
        AudioSource.Volume = from;
        _ramp = Tween.Value(from, to, seconds, volume => AudioSource.Volume = volume).Ease(Eases.Linear).EndWith(AudioSource).OnDone(done);
    }
}
