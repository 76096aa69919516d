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
    private const int MaxResetMilliseconds = 2000;
    private const int KeepUnusedMilliseconds = 1000;
    private const uint Rgba8 = 0x8058;
    private const uint RendererName = 0x1F01;

    // The last one belongs to Linux inside Windows.
    private static readonly string[] _devices = ["/dev/nvidiactl", "/dev/dxg"];

    /// <summary>
    /// Parts of the names that OpenGL reports if the processor emulates a graphics card. A virtual machine's card
    /// counts as emulated if its name contains one: "virgl (llvmpipe …)".
    /// </summary>
    private static readonly string[] _emulations =
    [
        "llvmpipe",
        "softpipe",
        "Software",
        "SwiftShader",
        "Microsoft Basic Render",
    ];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRGlInterface _glInterface;
    private readonly delegate* unmanaged[Cdecl]<uint> _getResetStatus;
    private readonly bool _offscreen; // an offscreen window's own buffer keeps its first size, so another one is used
    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;
    private SKSizeI _size;

    private GpuSurface(SDL_Window* window, SDL_GLContextState* context, GRGlInterface glInterface, GRContext gpu)
    {
        _window = window;
        _context = context;
        _glInterface = glInterface;
        Gpu = gpu;
        _offscreen = SDL_GetCurrentVideoDriver() == Window.OffscreenDriver;
        HasVSync = SDL_GL_SetSwapInterval(1) && !_offscreen;
        if (SDL_GL_ExtensionSupported("GL_ARB_robustness"))
            _getResetStatus = (delegate* unmanaged[Cdecl]<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB");
    }

    /// <summary>
    /// Whether there is a graphics card. Without one, Linux emulates OpenGL. Then the first frame takes twice as long
    /// as drawing into memory, the game needs 100 MB more, and the processor works harder.
    /// </summary>
    public static bool HasHardware => !OperatingSystem.IsLinux() || HasRenderNode || _devices.Any(Path.Exists);

    /// <summary>
    /// Whether a graphics card can draw. All screens have a device in this folder, but only cards that can draw have
    /// one of these 64 names.
    /// </summary>
    private static bool HasRenderNode =>
        Enumerable.Range(128, 64).Any(static number => Path.Exists($"/dev/dri/renderD{number}"));

    public GRContext Gpu { get; }
    GRContext? IWindowSurface.Gpu => Gpu;
    public bool HasVSync { get; }

    /// <summary>Sets the attributes for the next window.</summary>
    public static void SetWindowAttributes()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    /// <summary>Creates the surface, or returns null if the system's OpenGL is not good enough.</summary>
    /// <param name="emulated">Whether an emulated graphics card is good enough.</param>
    /// <param name="why">Name of the card, or the reason for the failure.</param>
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
        // Addresses for names that start with egl are left out, because those of some drivers crash the process.
        var glInterface = isWanted
            ? GRGlInterface.Create(call =>
                call.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(call)
            )
            : null;
        var gpu = glInterface is null ? null : GRContext.CreateGl(glInterface);
        why =
            gpu is not null ? name
            : isWanted ? $"this OpenGL cannot be used ({name})"
            : $"the system only emulates OpenGL ({name})";
        if (gpu is not null)
            return new(window, context, glInterface!, gpu);
        glInterface?.Dispose();
        SDL_GL_DestroyContext(context);
        return null;
    }

    internal static bool IsEmulated(string card) =>
        _emulations.Any(name => card.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Creates a context that reports resets of the graphics card, because some drivers end a process without this.
    /// Other drivers do not support it and get a plain context.
    /// </summary>
    private static SDL_GLContextState* CreateContext(SDL_Window* window)
    {
        SDL_GL_SetAttribute(
            SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION,
            (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT
        );
        SDL_EGL_SetAttributeCallbacks(null, null, &GetContextAttributes, 0);
        var context = SDL_GL_CreateContext(window);
        if (context is not null)
            return context;
        SDL_GL_SetAttribute(
            SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION,
            (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_NO_NOTIFICATION
        );
        SDL_EGL_SetAttributeCallbacks(null, null, null, 0);
        return SDL_GL_CreateContext(window);
    }

    /// <summary>Requests reports of resets on Wayland, where SDL does not pass the attribute on.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int* GetContextAttributes(nint _, nint display, nint config)
    {
        const int strategy = 0x31BD;
        const int loseContext = 0x31BF;
        const int end = 0x3038;
        var attributes = (int*)SDL_malloc(3 * sizeof(int));
        attributes[0] = strategy;
        attributes[1] = loseContext;
        attributes[2] = end;
        return attributes;
    }

    public SKCanvas GetCanvas(SKSizeI size)
    {
        if (_surface is null || _size != size)
        {
            DisposeSurface();
            Gpu.PurgeUnusedResources(KeepUnusedMilliseconds); // frees the images for previous window sizes
            _size = size;
            _surface = _offscreen
                ? SKSurface.Create(Gpu, false, new SKImageInfo(size.Width, size.Height))
                : WindowSurface();
            if (_surface is null)
                throw new InvalidOperationException($"No surface of {size.Width} x {size.Height} pixels");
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
        if (!WasReset() && isShown)
            return true;
        Gpu.AbandonContext(); // its resources may already belong to the next context
        return false;
    }

    /// <summary>
    /// Returns whether the graphics card was reset. Waits until the reset is over, because a new context can only be
    /// created then.
    /// </summary>
    private bool WasReset()
    {
        if (_getResetStatus is null || _getResetStatus() == 0)
            return false;
        for (var i = 0; i < MaxResetMilliseconds && _getResetStatus() != 0; i++)
            Thread.Sleep(1);
        return true;
    }

    public void Dispose()
    {
        DisposeSurface();
        Gpu.Dispose();
        _glInterface.Dispose();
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
