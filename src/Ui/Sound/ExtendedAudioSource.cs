using KivoChess.Engine;

namespace KivoChess.Ui;

public enum AudioCategory : byte { Sound, Music }

/// <summary>A source of the mixer while it plays for somebody, and what is known about that.</summary>
public sealed class ExtendedAudioSource(Sound audioSource)
{
    private Tween? _fade;

    public Sound AudioSource { get; } = audioSource;
    public string SoundId { get; internal set; } = "";
    public AudioCategory AudioCategory { get; internal set; }

    /// <summary>How loud it is apart from fades.</summary>
    public float Volume { get; internal set; } = 1;

    /// <summary>Waits for the end of what plays.</summary>
    internal Routine? ReleaseRoutine { get; set; }

    internal void FadeIn(float seconds) => Fade(0, Volume, seconds, done: null);
    internal void FadeOut(float seconds, Action done) => Fade(AudioSource.Volume, 0, seconds, done);

    /// <summary>Silent, and ready for somebody else: nobody who waited for the end hears of it any more.</summary>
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
        _fade = Tween.Value(from, to, seconds, volume => AudioSource.Volume = volume).Ease(Eases.Linear).EndWith(AudioSource).OnDone(done);
    }
}
