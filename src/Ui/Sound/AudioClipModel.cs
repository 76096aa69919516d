using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>One recording of a sound, with a range for its pitch. A random pitch sounds less artificial.</summary>
public sealed class AudioClipModel
{
    [Authored]
    public SoundClip? AudioClip { get; set; }

    [Authored]
    public float MinPitch { get; set; } = 1;

    [Authored]
    public float MaxPitch { get; set; } = 1;

    [Authored]
    public float VolumeFactor { get; set; } = 1;

    public float GetRandomPitchBetweenMinAndMax() =>
        MinPitch < MaxPitch ? float.Lerp(MinPitch, MaxPitch, World.Current.Random.NextSingle()) : MinPitch;
}
