using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>A sound in memory, ready to be played any number of times at once.</summary>
public sealed unsafe class SoundClip
{
    public static readonly SoundClip Silence = new([], new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = 1, freq = 44100 });

    internal readonly byte[] Samples;
    internal readonly SDL_AudioSpec Format;

    private SoundClip(byte[] samples, SDL_AudioSpec format)
    {
        (Samples, Format) = (samples, format);
        var sampleBytes = ((int)format.format & 0xFF) / 8;      // the format's low byte is its bits per sample
        Seconds = samples.Length / (double)(sampleBytes * format.channels * format.freq);
    }

    public double Seconds { get; }

    /// <summary>Reads a WAV file. What is missing or damaged is silence, with one line in the log.</summary>
    /// <param name="name">What the log line calls it.</param>
    public static SoundClip Read(string name, byte[]? wav, Log log)
    {
        if (wav is null)
        {
            log.Warn($"The sound {name} is missing");
            return Silence;
        }
        SDL_AudioSpec format;
        byte* samples;
        uint length;
        fixed (byte* start = wav)
        {
            if (!SDL_LoadWAV_IO(SDL_IOFromConstMem((nint)start, (nuint)wav.Length), true, &format, &samples, &length))
            {
                log.Warn($"The sound {name} cannot be read: {SDL_GetError()}");
                return Silence;
            }
        }
        var copy = new ReadOnlySpan<byte>(samples, (int)length).ToArray();
        SDL_free((nint)samples);
        return new(copy, format);
    }
}
