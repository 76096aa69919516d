using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// The machine's sound device, which mixes all that is played. Where there is none, the game goes on in silence. It is opened for a sound and
/// closed after a minute without any: that takes milliseconds, but an open device costs more than a screen that rests.
/// </summary>
internal sealed unsafe class Speakers(Clock clock, Log log, bool pretend) : IDisposable
{
    private const double LongestSilence = 60;

    private SDL_AudioDeviceID _device;
    private bool? _hasSystem;
    private double _heard, _nextTry;

    public bool IsOpen => _device != 0;

    /// <summary>Makes a stream that can be heard; one from before the last silence is connected again. Null without a device. The caller destroys it.</summary>
    public SDL_AudioStream* Connect(SDL_AudioStream* stream, SDL_AudioSpec format)
    {
        Hear();
        if (!IsOpen && clock.RealNow >= _nextTry) Open();
        if (!IsOpen) return stream;
        if (stream is null) stream = SDL_CreateAudioStream(&format, &format);
        if (stream is not null && SDL_GetAudioStreamDevice(stream) == 0) SDL_BindAudioStream(_device, stream);
        return stream;
    }

    /// <summary>Something sounds in this frame.</summary>
    public void Hear() => _heard = clock.RealNow;

    /// <summary>Once a frame.</summary>
    public void CloseIfSilent()
    {
        if (IsOpen && clock.RealNow - _heard > LongestSilence) Close();
    }

    private void Open()
    {
        if (pretend) SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "dummy", SDL_HintPriority.SDL_HINT_OVERRIDE);
        _hasSystem ??= SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (_hasSystem == true) _device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (IsOpen) return;
        _nextTry = clock.RealNow + LongestSilence;      // one may be plugged in, but not every sound can wait for that
        log.Why("Why is there no sound?", SDL_GetError() ?? "");
    }

    private void Close()
    {
        SDL_CloseAudioDevice(_device);
        _device = 0;
    }

    public void Dispose()
    {
        if (IsOpen) Close();
        if (_hasSystem == true) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
