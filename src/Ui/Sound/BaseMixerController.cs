using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Plays recordings of sounds, each with an audio source from a pool. The source returns to the pool when the recording
/// has ended or was stopped.
/// </summary>
public sealed class BaseMixerController : Component
{
    private readonly Stack<ExtendedAudioSource> _availableAudioSources = new();
    private readonly Dictionary<string, List<ExtendedAudioSource>> _playingSounds = [];

    /// <param name="repeatTime">0 repeats the clip until it is stopped. Any other number plays it once.</param>
    /// <param name="onFinished">Called when a clip that is played once has ended. Not called if it was stopped.</param>
    public void Play(
        string soundId,
        AudioClipModel clip,
        bool muted,
        AudioCategory category,
        float delaySeconds = 0,
        uint repeatTime = 1,
        Action? onFinished = null,
        float fadeInSeconds = 0
    )
    {
        var source = _availableAudioSources.TryPop(out var pooled) ? pooled : new(Node.Add<Sound>());
        source.SoundId = soundId;
        source.AudioCategory = category;
        source.Volume = clip.VolumeFactor;
        GetOrAddSources(soundId).Add(source);

        var audio = source.AudioSource;
        audio.Clip = clip.AudioClip;
        audio.Loop = repeatTime == 0;
        audio.Pitch = clip.GetRandomPitchBetweenMinAndMax();
        audio.Volume = source.Volume;
        audio.Muted = muted;
        audio.Play(delaySeconds);
        if (repeatTime != 0)
            source.ReleaseRoutine = Start(ReleaseAtEnd(source, onFinished));
        if (fadeInSeconds > 0)
            source.FadeIn(fadeInSeconds);
    }

    public int GetPlayingSounds(string soundId) => _playingSounds.GetValueOrDefault(soundId)?.Count ?? 0;

    /// <summary>Stops the most recently started clip of this sound.</summary>
    public void StopLast(string soundId)
    {
        if (_playingSounds.GetValueOrDefault(soundId) is [.., var last])
            Release(last);
    }

    public void StopAll(string soundId)
    {
        foreach (var source in GetPlayingSources(soundId))
            Release(source);
    }

    /// <param name="onFinished">Called once for each source, after it has faded out.</param>
    public void StopAll(string soundId, float fadeOutSeconds, Action? onFinished)
    {
        foreach (var source in GetPlayingSources(soundId))
            source.FadeOut(fadeOutSeconds, () =>
            {
                Release(source);
                onFinished?.Invoke();
            });
    }

    /// <summary>Stops all sounds that currently play in this category.</summary>
    public void StopAll(AudioCategory category)
    {
        foreach (var soundId in GetPlayingSources(category).Select(source => source.SoundId).Distinct().ToArray())
            StopAll(soundId);
    }

    public void SetCategoryMute(AudioCategory category, bool mute)
    {
        foreach (var source in GetPlayingSources(category))
            source.AudioSource.Muted = mute;
    }

    private IEnumerator<Wait> ReleaseAtEnd(ExtendedAudioSource source, Action? onFinished)
    {
        do yield return Wait.NextFrame;
        while (source.AudioSource.Playing);
        Release(source);
        onFinished?.Invoke();
    }

    private void Release(ExtendedAudioSource source)
    {
        if (!GetOrAddSources(source.SoundId).Remove(source))
            return;
        source.Clear();
        _availableAudioSources.Push(source);
    }

    private List<ExtendedAudioSource> GetOrAddSources(string soundId)
    {
        if (!_playingSounds.TryGetValue(soundId, out var sources))
            _playingSounds[soundId] = sources = [];
        return sources;
    }

    // Both methods return copies, because stopping a source removes it from its list.
    private ExtendedAudioSource[] GetPlayingSources(string soundId) =>
        [.. _playingSounds.GetValueOrDefault(soundId) ?? []];

    private ExtendedAudioSource[] GetPlayingSources(AudioCategory category) =>
        [.. _playingSounds.Values.SelectMany(sources => sources).Where(source => source.AudioCategory == category)];
}
