using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Draws into the window's own memory, for machines without OpenGL.</summary>
internal sealed unsafe class MemorySurface : IWindowSurface
{
    private readonly SDL_Window* _window;
    private SKSurface? _surface;
    private nint _pixels;
    private SKSizeI _size;

    public MemorySurface(SDL_Window* window)
    {
        _window = window;
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // otherwise the system would try OpenGL again
    }

    public GRContext? Gpu => null;
    public bool HasVSync => false;

    public SKCanvas GetCanvas(SKSizeI size)
    {
        // The system replaces this memory whenever the size of the window changes.
        var memory = SDL_GetWindowSurface(_window);
        if (memory is null)
            throw new NoDisplayException(SDL_GetError() ?? "no window surface");
        if (_surface is null || memory->pixels != _pixels || _size != new SKSizeI(memory->w, memory->h))
        {
            _surface?.Dispose();
            _pixels = memory->pixels;
            _size = new(memory->w, memory->h);
            _surface = SKSurface.Create(
                new SKImageInfo(memory->w, memory->h, ColorType(memory->format), SKAlphaType.Opaque),
                _pixels,
                memory->pitch
            );
        }
        return _surface.Canvas;
    }

    public bool Present(SKRectI part)
    {
        var changed = new SDL_Rect
        {
            x = part.Left,
            y = part.Top,
            w = part.Width,
            h = part.Height,
        };
        // A failure, for example after a change of size, is ignored, because the next picture is right.
        SDL_UpdateWindowSurfaceRects(_window, &changed, 1);
        return true;
    }

    public void Dispose() => _surface?.Dispose();

    private static SKColorType ColorType(SDL_PixelFormat format) =>
        format switch
        {
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 =>
                SKColorType.Bgra8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 =>
                SKColorType.Rgba8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
            _ => throw new NoDisplayException($"the display's pixel format {format} is not supported"),
        };
}
