using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>One recording of a sound, and how freely it is played: small differences keep a click from sounding like a machine.</summary>
public sealed class AudioClipModel
{
    [Authored] public SoundClip? AudioClip { get; set; }
    [Authored] public float MinPitch { get; set; } = 1;
    [Authored] public float MaxPitch { get; set; } = 1;
    [Authored] public float VolumeFactor { get; set; } = 1;

    public float GetRandomPitchBetweenMinAndMax() =>
        MinPitch < MaxPitch ? float.Lerp(MinPitch, MaxPitch, World.Current.Random.NextSingle()) : MinPitch;
}
