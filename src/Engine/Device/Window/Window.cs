using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <param name="Offscreen">
/// Whether the window is invisible and needs no display, for tests and tools. It draws like any other window.
/// </param>
/// <param name="Zoom">Size of the window relative to the device's screen. Null fits the window to the monitor.</param>
/// <param name="Gpu">
/// Whether to draw through OpenGL, even if it is emulated, or into memory. Null uses a graphics card if there is one.
/// </param>
/// <param name="Typing">Whether the game may have text to type.</param>
/// <param name="FollowsMonitor">
/// Whether a tablet starts in landscape orientation on a wide monitor and in portrait orientation on a tall one.
/// Otherwise it starts in the screen's current orientation.
/// </param>
public sealed record WindowOptions(
    string Title,
    bool Offscreen = false,
    float? Zoom = null,
    bool? Gpu = null,
    bool Typing = true,
    bool FollowsMonitor = false
);

/// <summary>
/// Shows the device's screen on the monitor, as large as the window allows, and passes the player's input on in screen
/// pixels.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    internal const string OffscreenDriver = "offscreen";
    private const int MinWidth = 240;
    private const int IconPixels = 128;
    private const int MaxGpuResets = 3;

    /// <summary>Part of the monitor's height for the window's content. The rest is for the title bar.</summary>
    private const float MonitorShare = 0.92f;
    private const SDL_WindowFlags HiddenFlags =
        SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
    private const SDL_WindowFlags FocusFlags =
        SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS | SDL_WindowFlags.SDL_WINDOW_MOUSE_FOCUS;

    private readonly Screen _screen;
    private readonly WindowOptions _options;
    private readonly SDL_Window* _window;
    private IWindowSurface _surface;
    private int _gpuResetCount;
    private Viewport _view;
    private SKCanvas? _canvas;
    private bool _isShown;
    private bool? _isWayland;

    public Window(Screen screen, WindowOptions options)
    {
        _screen = screen;
        _options = options;
        if (options.Offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, OffscreenDriver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_APP_NAME, options.Title);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // a tap that activates the window also counts in the game
        // Otherwise the screen saver is off from the start, and some desktops never switch it on again.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        using (options.Typing ? null : SkippedComposeTable.Start())
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
                throw new NoDisplayException(SDL_GetError() ?? "");
        XErrors.Ignore();

        SDL_Rect free;
        if (options.FollowsMonitor && SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
            screen.Rotate(Screen.OrientationOf(new(free.w, free.h)));

        IWindowSurface? surface = null;
        var why = options.Gpu is null ? "there is no graphics card" : "the player has chosen this";
        var tryGpu = options.Gpu ?? GpuSurface.HasHardware;
        if (tryGpu)
        {
            GpuSurface.SetWindowAttributes();
            _window = Open(SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (_window is null)
                why = $"there is no OpenGL ({SDL_GetError()})";
            else
                surface = GpuSurface.TryCreate(_window, emulated: options.Gpu == true, out why);
        }
        if (surface is null)
        {
            SDL_DestroyWindow(_window);
            SwitchToX11();
            _window = Open(0);
            if (_window is null)
                throw new NoDisplayException(SDL_GetError() ?? "");
            surface = new MemorySurface(_window);
        }
        _surface = surface;
        DrawingMethod = Describe(why);

        UpdateView();
        LimitSize();
        SetFixedAspectRatio(true);
        screen.Resized += OnScreenResized;
        StartEventWatch();
    }

    /// <summary>
    /// Switches from Wayland to X11. On Wayland, pictures in memory would be shown through OpenGL or Vulkan, possibly
    /// emulated, but the X11 of such desktops shows them directly. Does nothing if the player has chosen Wayland.
    /// </summary>
    private static void SwitchToX11()
    {
        if (SDL_GetCurrentVideoDriver() != "wayland" || !SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"))
            return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError() ?? "");
        XErrors.Ignore();
    }

    /// <summary>Size of the shown screen in monitor pixels, which drawing is based on.</summary>
    public Vector2 SizeInPixels => new(_view.Area.Width, _view.Area.Height);

    /// <summary>How and why pictures are drawn in this way, for the log.</summary>
    public string DrawingMethod { get; private set; }

    public event Action? DrawingMethodChanged;

    /// <summary>Context of the graphics card, or null without OpenGL.</summary>
    public GRContext? Gpu => _surface.Gpu;

    /// <summary>
    /// Whether <see cref="Present"/> waits for the display. If not, the caller has to limit the frame rate.
    /// </summary>
    public bool HasVSync => _surface.HasVSync;

    /// <summary>
    /// Whether any part of the window can be visible. While it is minimised, hidden or covered, drawing would be
    /// useless and may hang.
    /// </summary>
    public bool CanBeVisible =>
        !_isShown
        || (
            SDL_GetWindowFlags(_window)
            & (IsWayland ? HiddenFlags & ~SDL_WindowFlags.SDL_WINDOW_MINIMIZED : HiddenFlags)
        ) == 0;

    /// <summary>
    /// Whether the player cannot see the game or has minimised it. On Wayland a minimised window may still be visible,
    /// because the desktop never reports whether it was really minimised. Its picture therefore has to stay right.
    /// </summary>
    public bool IsHiddenOrMinimised =>
        !CanBeVisible
        || (SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | FocusFlags))
            == SDL_WindowFlags.SDL_WINDOW_MINIMIZED;

    /// <summary>
    /// Whether the monitor stays on while the player thinks. Has no effect while the player uses another program or is
    /// away.
    /// </summary>
    public bool KeepAwake { get; set; }

    public void Minimise() => SDL_MinimizeWindow(_window);

    /// <summary>
    /// Opens a web page in the player's browser, or a new mail. All other addresses are refused, because they could
    /// start a program. An offscreen window only returns whether it would open the address.
    /// </summary>
    public bool OpenPage(Uri address) =>
        address is { IsAbsoluteUri: true, Scheme: "https" or "http" or "mailto" }
        && (_options.Offscreen || SDL_OpenURL(address.AbsoluteUri));

    /// <summary>
    /// Shows a message to the player when the game itself cannot. Returns after the player has closed it, or at once if
    /// the system has no such window.
    /// </summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    public void SetTitle(string title) => SDL_SetWindowTitle(_window, title);

    /// <summary>Sets the icon that the system shows for the window.</summary>
    public void SetIcon(Picture picture)
    {
        using var icon = picture.Rasterise(IconPixels, IconPixels);
        using var pixels = new SKBitmap(
            new SKImageInfo(icon.Width, icon.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        icon.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        var surface = SDL_CreateSurfaceFrom(
            pixels.Width,
            pixels.Height,
            SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888,
            pixels.GetPixels(),
            pixels.RowBytes
        );
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>
    /// Returns the canvas for the next picture. (0, 0) is the upper left corner of the screen, and one unit is a
    /// monitor pixel.
    /// </summary>
    /// <param name="page">Colour around the screen if the window has other proportions.</param>
    /// <param name="keep">
    /// Whether to leave the last picture on the canvas, so that only its changed parts have to be drawn. A graphics
    /// card always starts with an empty canvas.
    /// </param>
    public SKCanvas Begin(Color page, bool keep = false)
    {
        if (!_isShown)
            ShowEmpty(page);
        _canvas = Clear(page, keep);
        _canvas.Save();
        _canvas.ClipRect(_view.Area);
        _canvas.Translate(_view.Area.Left, _view.Area.Top);
        return _canvas;
    }

    /// <summary>
    /// Shows the window with an empty page until the first frame is drawn, so that it is never black.
    /// </summary>
    private void ShowEmpty(Color page)
    {
        _isShown = true;
        SDL_ShowWindow(_window);
        MoveOntoMonitor(); // now the size of the window's frame is known
        UpdateView();
        _canvas = Clear(page);
        Present();
    }

    private SKCanvas Clear(Color page, bool keep = false)
    {
        var canvas = _surface.GetCanvas(_view.Window);
        canvas.RestoreToCount(1);
        if (!keep || Gpu is not null)
            canvas.Clear(new SKColor(page.ToArgb()));
        return canvas;
    }

    /// <param name="part">Part of the screen that has changed, in monitor pixels, or null for the whole window.</param>
    public void Present(SKRectI? part = null)
    {
        _canvas?.RestoreToCount(1);
        var changed = part ?? SKRectI.Create(_view.Window);
        if (part is not null)
            changed.Offset(_view.Area.Location);
        if (!_surface.Present(changed))
            ReplaceSurface();
    }

    /// <summary>
    /// Returns a copy of the last picture, including the area around the screen. Only for windows that draw into
    /// memory.
    /// </summary>
    internal SKImage Snapshot() => _canvas!.Surface!.Snapshot();

    /// <summary>
    /// Replaces the surface after a reset of the graphics card. After several resets the card is no longer used,
    /// because the game seems to cause them.
    /// </summary>
    private void ReplaceSurface()
    {
        _surface.Dispose();
        var why = "there were too many resets";
        var surface =
            ++_gpuResetCount < MaxGpuResets
                ? GpuSurface.TryCreate(_window, emulated: _options.Gpu == true, out why)
                : null;
        _surface = surface ?? (IWindowSurface)new MemorySurface(_window);
        DrawingMethod = Describe(why, " after a reset of the graphics card");
        DrawingMethodChanged?.Invoke();
        RedrawNeeded?.Invoke();
    }

    private string Describe(string why, string when = "") =>
        $"{(_surface.Gpu is null ? "into memory" : "through OpenGL")}{when}: {why}";

    public void Dispose()
    {
        StopEventWatch();
        _screen.Resized -= OnScreenResized;
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Hides the window, so that the game has ended for the player.</summary>
    internal void Hide() => SDL_HideWindow(_window);

    private SDL_Window* Open(SDL_WindowFlags drawing)
    {
        var size = GetDefaultSize();
        return SDL_CreateWindow(
            _options.Title,
            size.Width,
            size.Height,
            drawing
                | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
                | SDL_WindowFlags.SDL_WINDOW_HIDDEN
        );
    }

    private SKSizeI GetDefaultSize() => GetSizeFor(_screen.PixelsWithoutMargin);

    /// <summary>
    /// Returns the size of a window for a number of screen pixels. On large monitors, a tablet's window shows each of
    /// its units at twice the size that the monitor's scale gives. Players can maximise the window to make it larger.
    /// </summary>
    private SKSizeI GetSizeFor(Vector2 screen)
    {
        SDL_Rect free;
        var monitor = Monitor;
        var full = _screen.Profile.CanResize || _screen.Profile.CanRotate ? ScaleOf(monitor) : 1;
        var zoom = _options.Zoom ?? full;
        if (_options.Zoom is null && SDL_GetDisplayUsableBounds(monitor, &free))
        {
            zoom = Math.Min(full, MonitorShare * Math.Min(free.w / screen.X, free.h / screen.Y));
        }
        return new((int)MathF.Round(screen.X * zoom), (int)MathF.Round(screen.Y * zoom));
    }

    /// <summary>
    /// Limits the size of the window so that the game can still be read. If the monitor's scale is large, the monitor
    /// itself may be smaller than this limit.
    /// </summary>
    private void LimitSize()
    {
        var least = _screen.Profile switch
        {
            { CanResize: true } => GetSizeFor(Screen.MinDeskSize),
            { CanRotate: true } => GetSizeFor(Screen.MinTabletSize),
            _ => new(MinWidth, (int)(MinWidth / AspectRatio)),
        };
        SDL_SetWindowMinimumSize(_window, least.Width, least.Height);
    }

    private float AspectRatio => _screen.Pixels.X / _screen.Pixels.Y;

    /// <summary>
    /// Whether the window always has the shape of a phone, unless it fills the monitor. Not possible on Wayland and
    /// macOS: there, the desktop can end a game whose window insists on its shape. So the window may have any shape
    /// there, and the background fills the rest.
    /// </summary>
    private bool HasFixedAspectRatio =>
        !_screen.Profile.CanRotate && !_screen.Profile.CanResize && !IsWayland && !OperatingSystem.IsMacOS();

    private void SetFixedAspectRatio(bool keep)
    {
        if (HasFixedAspectRatio)
            SDL_SetWindowAspectRatio(_window, keep ? AspectRatio : 0, keep ? AspectRatio : 0);
    }

    private void UpdateView()
    {
        int width;
        int height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        // OnScreenResized needs this size during Resize.
        _view = _view with { Window = new(Math.Max(width, 1), Math.Max(height, 1)) };
        _screen.Resize(new(width, height), SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1);
        _view = Viewport.Fit(
            _view.Window,
            SDL_GetWindowPixelDensity(_window),
            _screen.Pixels,
            fills: _screen.Profile.CanRotate
        );
        _isPointerOutdated = true;
    }

    private void OnResized()
    {
        // Otherwise a Wayland window that starts maximised would keep the memory of its smaller size.
        SDL_DestroyWindowSurface(_window);
        var before = _view.Window;
        UpdateView();
        if (_view.Window != before && HasFixedAspectRatio && IsMouseButtonDown)
            _movedAt = SDL_GetTicksNS(); // on Windows, this method is also called while the window moves
        RedrawNeeded?.Invoke();
    }

    /// <summary>
    /// Gives the window the screen's shape after the screen has been rotated by something other than the window, such
    /// as a start option.
    /// </summary>
    private void OnScreenResized()
    {
        if (!_screen.Profile.CanRotate)
            return;
        if (_screen.RotationAllowed && IsWide != (_screen.Orientation == Orientation.Landscape))
        {
            var size = GetDefaultSize();
            SDL_SetWindowSize(_window, size.Width, size.Height);
            _movedAt = SDL_GetTicksNS();
        }
        UpdateView();
        RedrawNeeded?.Invoke();
    }

    /// <summary>Monitor that shows the window, or will show it.</summary>
    private SDL_DisplayID Monitor => _isShown ? SDL_GetDisplayForWindow(_window) : SDL_GetPrimaryDisplay();

    /// <summary>
    /// Returns the scale that the player has set for a monitor, in the units in which windows are measured.
    /// </summary>
    private static float ScaleOf(SDL_DisplayID monitor) =>
        SDL_GetDisplayContentScale(monitor) is > 0 and var scale ? scale : 1;

    private bool IsWayland => _isWayland ??= SDL_GetCurrentVideoDriver() == "wayland";

    private bool IsWide => Screen.OrientationOf(new(_view.Window.Width, _view.Window.Height)) == Orientation.Landscape;
}
