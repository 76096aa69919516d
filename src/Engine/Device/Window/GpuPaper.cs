using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Draws through OpenGL.</summary>
internal sealed unsafe class GpuPaper : IPaper
{
    private const int StencilBits = 8;
    private const uint Rgba8 = 0x8058;
    private static readonly string[] _devices = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];     // the last one is Windows' own, for the Linux in it

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRGlInterface _calls;
    private readonly bool _offscreen;       // such a window keeps the first size of its buffer, so it gets one of ours
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;
    private SKSizeI _size;

    private GpuPaper(SDL_Window* window, SDL_GLContextState* context, GRGlInterface calls, GRContext gpu)
    {
        _window = window;
        _context = context;
        _calls = calls;
        Gpu = gpu;
        _offscreen = SDL_GetCurrentVideoDriver() == Window.OffscreenDriver;
        Paced = SDL_GL_SetSwapInterval(1) && !_offscreen;
    }

    /// <summary>
    /// Without hardware the system emulates OpenGL, which takes twice as long to the first picture and 100 MB more than drawing into
    /// memory, and makes the processor work harder. Only Linux does so unasked.
    /// </summary>
    public static bool HasHardware => !OperatingSystem.IsLinux() || _devices.Any(Path.Exists);

    public GRContext Gpu { get; }
    GRContext? IPaper.Gpu => Gpu;
    public bool Paced { get; }

    /// <summary>What the next window is to be made with.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    /// <summary>Null where the system has no OpenGL that is good enough.</summary>
    public static GpuPaper? TryMake(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null) return null;
        // For names that begin with egl some drivers answer addresses that crash the process when called.
        var calls = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        var gpu = calls is null ? null : GRContext.CreateGl(calls);
        if (gpu is not null) return new(window, context, calls!, gpu);
        calls?.Dispose();
        SDL_GL_DestroyContext(context);
        return null;
    }

    public SKCanvas Take(SKSizeI size)
    {
        if (_surface is null || _size != size)
        {
            DropSurface();
            _size = size;
            _surface = _offscreen ? SKSurface.Create(Gpu, false, new SKImageInfo(size.Width, size.Height)) : WindowSurface();
            if (_surface is null) throw new InvalidOperationException($"No surface of {size.Width} x {size.Height} pixels");
        }
        return _surface.Canvas;
    }

    private SKSurface? WindowSurface()
    {
        _target = new(_size.Width, _size.Height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(Gpu, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    public void Show()
    {
        Gpu.Flush();
        if (!_offscreen) SDL_GL_SwapWindow(_window);
    }

    public void Dispose()
    {
        DropSurface();
        Gpu.Dispose();
        _calls.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    private void DropSurface()
    {
        _surface?.Dispose();
        _target?.Dispose();
        _surface = null;
        _target = null;
    }
}
