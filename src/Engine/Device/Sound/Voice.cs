using SDL;

namespace KivoChess.Engine;

/// <summary>What one <see cref="Sound"/> plays. It says how, and the <see cref="SoundServer"/> keeps the rest here.</summary>
internal sealed unsafe class Voice
{
    private volatile float _pitch = 1, _volume = 1;

    public float Pitch { get => _pitch; set => _pitch = value; }
    public float Volume { get => _volume; set => _volume = value; }

    /// <summary>Null until it is heard, and again when the system that made it has gone.</summary>
    public SDL_AudioStream* Stream { get; set; }

    /// <summary>In bytes: what waited to be heard when somebody last looked, and all that has come since.</summary>
    public int QueuedBytes { get; set; }
}
