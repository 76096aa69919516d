using SDL;

namespace KivoChess.Engine;

/// <summary>
/// Sound that one <see cref="Sound"/> component plays. The component sets pitch and volume, and the <see
/// cref="SoundOutput"/> the rest.
/// </summary>
internal sealed unsafe class Voice
{
    private volatile float _pitch = 1;
    private volatile float _volume = 1;

    public float Pitch
    {
        get => _pitch;
        set => _pitch = value;
    }
    public float Volume
    {
        get => _volume;
        set => _volume = value;
    }

    /// <summary>Null until the voice is played, and after its sound system has stopped.</summary>
    public SDL_AudioStream* Stream { get; set; }

    /// <summary>Number of bytes that were still queued at the last check, plus those added since.</summary>
    public int QueuedBytes { get; set; }
}
