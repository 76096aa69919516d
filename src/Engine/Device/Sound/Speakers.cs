using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// The machine's sound device, which mixes all that is played. Where there is none, the game goes on in silence. It is opened with the first
/// sound: that takes milliseconds, but an open device costs more than a screen that rests, and many an evening needs none.
/// </summary>
internal sealed unsafe class Speakers(Log log, bool pretend) : IDisposable
{
    private SDL_AudioDeviceID _device;
    private bool _tried;

    /// <summary>Null without a device. The caller destroys it.</summary>
    public SDL_AudioStream* NewStream(SDL_AudioSpec format)
    {
        Open();
        if (_device == 0) return null;
        var stream = SDL_CreateAudioStream(&format, &format);
        if (stream is not null) SDL_BindAudioStream(_device, stream);
        return stream;
    }

    private void Open()
    {
        if (_tried) return;
        _tried = true;
        if (pretend) SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "dummy", SDL_HintPriority.SDL_HINT_OVERRIDE);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) _device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (_device == 0) log.Info($"No sound: {SDL_GetError()}");
    }

    public void Dispose()
    {
        if (_device == 0) return;
        SDL_CloseAudioDevice(_device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
