using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>A sound in memory. It can be played several times at once.</summary>
public sealed unsafe class SoundClip
{
    internal readonly byte[] Samples = [];
    internal readonly SDL_AudioSpec Format = new()
    {
        format = SDL_AudioFormat.SDL_AUDIO_S16LE,
        channels = 1,
        freq = 44100,
    };

    /// <summary>Creates a silent clip, which replaces a missing or damaged one.</summary>
    public SoundClip() { }

    private SoundClip(byte[] samples, SDL_AudioSpec format)
    {
        Samples = samples;
        Format = format;
        var sampleBytes = ((int)format.format & 0xFF) / 8; // the format's low byte is its number of bits per sample
        Seconds = samples.Length / (double)(sampleBytes * format.channels * format.freq);
    }

    public double Seconds { get; }

    /// <exception cref="InvalidDataException">The file is not a sound.</exception>
    public static SoundClip FromWav(ReadOnlySpan<byte> file)
    {
        SDL_AudioSpec format;
        byte* samples;
        uint length;
        fixed (byte* start = file)
        {
            if (!SDL_LoadWAV_IO(SDL_IOFromConstMem((nint)start, (nuint)file.Length), true, &format, &samples, &length))
                throw new InvalidDataException($"not a sound file: {SDL_GetError()}");
        }
        var copy = new ReadOnlySpan<byte>(samples, (int)length).ToArray();
        SDL_free((nint)samples);
        return new(copy, format);
    }
}
