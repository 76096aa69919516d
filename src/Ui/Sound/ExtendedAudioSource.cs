using KivoChess.Engine;

namespace KivoChess.Ui;

public enum AudioCategory : byte
{
    Sound,
    Music,
}

/// <summary>An audio source of the mixer, with data about the sound that it currently plays.</summary>
public sealed class ExtendedAudioSource(Sound audioSource)
{
    private Tween? _fade;

    public Sound AudioSource { get; } = audioSource;
    public string SoundId { get; internal set; } = "";
    public AudioCategory AudioCategory { get; internal set; }

    /// <summary>Volume of the sound without the effect of fades.</summary>
    public float Volume { get; internal set; } = 1;

    /// <summary>Routine that returns the source to the pool after its clip has ended.</summary>
    internal Routine? ReleaseRoutine { get; set; }

    internal void FadeIn(float seconds) => Fade(0, Volume, seconds, done: null);

    internal void FadeOut(float seconds, Action done) => Fade(AudioSource.Volume, 0, seconds, done);

    /// <summary>
    /// Stops the source, so that it can be used for another sound. Its callbacks are no longer called.
    /// </summary>
    internal void Clear()
    {
        ReleaseRoutine?.Stop();
        _fade?.Stop();
        AudioSource.Clip = null;
    }

    private void Fade(float from, float to, float seconds, Action? done)
    {
        _fade?.Stop();
        AudioSource.Volume = from;
        _fade = Tween
            .Value(from, to, seconds, volume => AudioSource.Volume = volume)
            .Ease(Eases.Linear)
            .EndWith(AudioSource)
            .OnDone(done);
    }
}
