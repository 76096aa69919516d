using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Draws through OpenGL.</summary>
internal sealed unsafe class GpuSurface : IWindowSurface
{
    private const int StencilBits = 8;
    private const int MaxResetMilliseconds = 2000, KeepUnusedMilliseconds = 1000;       // in milliseconds
    private const uint Rgba8 = 0x8058, RendererName = 0x1F01;
    private static readonly string[] _devices = ["/dev/nvidiactl", "/dev/dxg"];     // the last one is Windows' own, for the Linux in it
    /// <summary>What processors call themselves when they play a graphics card. A card's name may hold theirs: "virgl (llvmpipe …)" is lent by a machine without one.</summary>
    private static readonly string[] _emulations = ["llvmpipe", "softpipe", "Software", "SwiftShader", "Microsoft Basic Render"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRGlInterface _calls;
    private readonly delegate* unmanaged[Cdecl]<uint> _resetStatus;
    private readonly bool _offscreen;       // such a window keeps the first size of its buffer, so it gets one of ours
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;
    private SKSizeI _size;

    private GpuSurface(SDL_Window* window, SDL_GLContextState* context, GRGlInterface calls, GRContext gpu)
    {
        _window = window;
        _context = context;
        _calls = calls;
        Gpu = gpu;
        _offscreen = SDL_GetCurrentVideoDriver() == Window.OffscreenDriver;
        WaitsForDisplay = SDL_GL_SetSwapInterval(1) && !_offscreen;
        if (SDL_GL_ExtensionSupported("GL_ARB_robustness")) _resetStatus = (delegate* unmanaged[Cdecl]<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB");
    }

    /// <summary>
    /// Without hardware the system emulates OpenGL, which takes twice as long to the first picture and 100 MB more than drawing into
    /// memory, and makes the processor work harder. Only Linux does so unasked.
    /// </summary>
    public static bool HasHardware => !OperatingSystem.IsLinux() || HasRenderNode || _devices.Any(Path.Exists);

    /// <summary>Every screen has a device in this folder; those with these 64 names belong to cards that can draw.</summary>
    private static bool HasRenderNode => Enumerable.Range(128, 64).Any(static number => Path.Exists($"/dev/dri/renderD{number}"));

    public GRContext Gpu { get; }
    GRContext? IWindowSurface.Gpu => Gpu;
    public bool WaitsForDisplay { get; }

    /// <summary>What the next window is to be made with.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    /// <summary>Null where the system has no OpenGL that is good enough.</summary>
    /// <param name="emulated">Whether a processor that plays the graphics card is good enough.</param>
    /// <param name="why">The card's name, or what was wrong.</param>
    public static GpuSurface? TryCreate(SDL_Window* window, bool emulated, out string why)
    {
        var context = CreateContext(window);
        if (context is null)
        {
            why = $"there is no OpenGL 3.3 ({SDL_GetError()})";
            return null;
        }
        var text = (delegate* unmanaged[Cdecl]<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        var name = Marshal.PtrToStringUTF8(text(RendererName)) ?? "";
        var isWanted = emulated || !IsEmulated(name);
        // For names that begin with egl some drivers answer addresses that crash the process when called.
        var calls = isWanted ? GRGlInterface.Create(call => call.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(call)) : null;
        var gpu = calls is null ? null : GRContext.CreateGl(calls);
        why = gpu is not null ? name : isWanted ? $"this OpenGL cannot be used ({name})" : $"the system only emulates OpenGL ({name})";
        if (gpu is not null) return new(window, context, calls!, gpu);
        calls?.Dispose();
        SDL_GL_DestroyContext(context);
        return null;
    }

    internal static bool IsEmulated(string card) => _emulations.Any(name => card.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Asks to be told when the card is reset: some drivers end a process that isn't. Others know nothing of it, and make only a plain context.</summary>
    private static SDL_GLContextState* CreateContext(SDL_Window* window)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
        SDL_EGL_SetAttributeCallbacks(null, null, &GetContextAttributes, 0);
        var context = SDL_GL_CreateContext(window);
        if (context is not null) return context;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
        SDL_EGL_SetAttributeCallbacks(null, null, null, 0);
        return SDL_GL_CreateContext(window);
    }

    /// <summary>The same for Wayland, to which SDL does not pass it on.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int* GetContextAttributes(nint _, nint display, nint config)
    {
        const int strategy = 0x31BD, loseContext = 0x31BF, end = 0x3038;
        var attributes = (int*)SDL_malloc(3 * sizeof(int));
        (attributes[0], attributes[1], attributes[2]) = (strategy, loseContext, end);
        return attributes;
    }

    public SKCanvas GetCanvas(SKSizeI size)
    {
        if (_surface is null || _size != size)
        {
            DisposeSurface();
            Gpu.PurgeUnusedResources(KeepUnusedMilliseconds);       // pictures in the sizes of before; those that are pulled along are drawn again at once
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

    public bool Present(SKRectI part)
    {
        Gpu.Flush();
        var isShown = SDL_GL_SwapWindow(_window);
        if (!WasReset() && isShown) return true;
        Gpu.AbandonContext();       // what it would give back now might belong to the next one
        return false;
    }

    /// <summary>The answer is yes for as long as a reset lasts. Only after it there is a new context to be had.</summary>
    private bool WasReset()
    {
        if (_resetStatus is null || _resetStatus() == 0) return false;
        for (var i = 0; i < MaxResetMilliseconds && _resetStatus() != 0; i++) Thread.Sleep(1);
        return true;
    }

    public void Dispose()
    {
        DisposeSurface();
        Gpu.Dispose();
        _calls.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    private void DisposeSurface()
    {
        _surface?.Dispose();
        _target?.Dispose();
        _surface = null;
        _target = null;
    }
}
