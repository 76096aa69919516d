using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <param name="Offscreen">A real window with real drawing on a machine without a display, for tests and tools.</param>
/// <param name="Zoom">Size of the window over that of the device's screen; null fits the monitor.</param>
/// <param name="Gpu">Whether to draw through OpenGL, emulated if need be, or into plain memory; null lets the machine decide.</param>
/// <param name="Typing">Whether there may be something to write in.</param>
/// <param name="FollowsMonitor">Whether a tablet is held sideways on a wide monitor and upright on a tall one. Otherwise it begins as the screen is held.</param>
public sealed record WindowOptions(string Title, bool Offscreen = false, float? Zoom = null, bool? Gpu = null, bool Typing = true, bool FollowsMonitor = false);

/// <summary>
/// Shows the device's screen on the monitor, as large as the window allows, and hands the player's input on in the
/// screen's pixels. Resizing changes nothing but the zoom.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    internal const string OffscreenDriver = "offscreen";
    private const int MinWidth = 240, IconPixels = 128, MaxResets = 3;
    /// <summary>The rest of the monitor's height is for the title bar.</summary>
    private const float MonitorShare = 0.92f;
    private const SDL_WindowFlags HiddenFlags = SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
    private const SDL_WindowFlags FocusFlags = SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS | SDL_WindowFlags.SDL_WINDOW_MOUSE_FOCUS;

    private readonly Screen _screen;
    private readonly WindowOptions _options;
    private readonly SDL_Window* _window;
    private IWindowSurface _surface;
    private int _resets;
    private Viewport _view;
    private SKCanvas? _canvas;
    private bool _isShown, _isLimitedWide;
    private bool? _isWayland;

    public Window(Screen screen, WindowOptions options)
    {
        (_screen, _options) = (screen, options);
        if (options.Offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, OffscreenDriver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_APP_NAME, options.Title);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");        // who comes back with a tap means the tap
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");         // else it is forbidden from the start, and some desktops never forget that
        using (options.Typing ? null : ComposeTable.Skip())
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoDisplayException(SDL_GetError() ?? "");

        SDL_Rect free;
        if (options.FollowsMonitor && SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) screen.Rotate(Screen.OrientationOf(new(free.w, free.h)));

        IWindowSurface? surface = null;
        var why = options.Gpu is null ? "there is no graphics card" : "as the player wants it";
        var tryGpu = options.Gpu ?? GpuSurface.HasHardware;
        using var errors = tryGpu ? IgnoredXErrors.Start() : null;
        if (tryGpu)
        {
            GpuSurface.Prepare();
            _window = Open(SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (_window is null) why = $"there is no OpenGL ({SDL_GetError()})";
            else surface = GpuSurface.TryCreate(_window, emulated: options.Gpu == true, out why);
        }
        if (surface is null)
        {
            SDL_DestroyWindow(_window);
            SwitchToX11();
            _window = Open(0);
            if (_window is null) throw new NoDisplayException(SDL_GetError() ?? "");
            surface = new MemorySurface(_window);
        }
        _surface = surface;
        Drawing = Describe(why);

        UpdateView();
        LimitSize();
        SetFixedShape(true);
        screen.Resized += OnScreenResized;
        StartEventWatch();
    }

    /// <summary>
    /// To Wayland, pictures out of memory go through OpenGL or Vulkan after all, emulated if need be. The X11 that such desktops bring along takes
    /// them as they are. Whoever insists on Wayland keeps it.
    /// </summary>
    private static void SwitchToX11()
    {
        if (SDL_GetCurrentVideoDriver() != "wayland" || !SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland")) return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoDisplayException(SDL_GetError() ?? "");
    }

    /// <summary>The device pixels that show the screen: what drawing and snapping go by.</summary>
    public Vector2 PixelSize => new(_view.Area.Width, _view.Area.Height);

    /// <summary>How pictures are made here, and why so, for the log.</summary>
    public string Drawing { get; private set; }

    public event Action? DrawingChanged;

    /// <summary>Null without OpenGL.</summary>
    public GRContext? Gpu => _surface.Gpu;

    /// <summary>Whether <see cref="Present"/> waits for the display. If not, whoever draws has to pace itself.</summary>
    public bool WaitsForDisplay => _surface.WaitsForDisplay;

    /// <summary>False while minimised, hidden or wholly covered: drawing would be wasted, and may not return.</summary>
    public bool Visible => !_isShown || (SDL_GetWindowFlags(_window) & (IsWayland ? HiddenFlags & ~SDL_WindowFlags.SDL_WINDOW_MINIMIZED : HiddenFlags)) == 0;

    /// <summary>
    /// The player cannot see the game, or has minimised it and does something else. Wayland never says whether a window was really minimised, or
    /// came back: there it may still be seen, so its picture has to stay right.
    /// </summary>
    public bool IsHiddenOrMinimised => !Visible || (SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | FocusFlags)) == SDL_WindowFlags.SDL_WINDOW_MINIMIZED;

    /// <summary>Keeps the monitor from going dark while the player thinks, but not while he does something else or has gone.</summary>
    public bool KeepAwake { get; set; }

    public void Minimise() => SDL_MinimizeWindow(_window);

    /// <summary>
    /// Shows a web page in the player's browser, or begins a letter. Any other address might start a program.
    /// An offscreen window only says whether it would.
    /// </summary>
    public bool OpenPage(Uri address) =>
        address is { IsAbsoluteUri: true, Scheme: "https" or "http" or "mailto" } && (_options.Offscreen || SDL_OpenURL(address.AbsoluteUri));

    /// <summary>For the player when there is no game to say it. Returns when he has read it, or at once where the system has no such window.</summary>
    public static void ShowMessage(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    public void SetTitle(string title) => SDL_SetWindowTitle(_window, title);

    /// <summary>Shown by the system wherever it names the window.</summary>
    public void SetIcon(Picture picture)
    {
        using var icon = picture.Rasterise(IconPixels, IconPixels);
        using var pixels = new SKBitmap(new SKImageInfo(icon.Width, icon.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        icon.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        var surface = SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>The canvas for one whole picture. (0, 0) is the screen's upper left corner, and a unit is a device pixel.</summary>
    /// <param name="page">Surrounds the screen where the window has other proportions.</param>
    /// <param name="keep">Leaves the last picture on the canvas, so that only its changed parts have to be drawn. A graphics card always begins with an empty canvas.</param>
    public SKCanvas Begin(Color page, bool keep = false)
    {
        if (!_isShown) ShowEmpty(page);
        _canvas = Clear(page, keep);
        _canvas.Save();
        _canvas.ClipRect(_view.Area);
        _canvas.Translate(_view.Area.Left, _view.Area.Top);
        return _canvas;
    }

    /// <summary>The first picture takes a while to draw. Until then the window is a page without anything on it, never black.</summary>
    private void ShowEmpty(Color page)
    {
        _isShown = true;
        SDL_ShowWindow(_window);
        MoveOntoMonitor();        // from now on the frame's size is known
        UpdateView();
        _canvas = Clear(page);
        Present();
    }

    private SKCanvas Clear(Color page, bool keep = false)
    {
        var canvas = _surface.GetCanvas(_view.Window);
        canvas.RestoreToCount(1);
        if (!keep || Gpu is not null) canvas.Clear(new SKColor(page.ToArgb()));
        return canvas;
    }

    /// <param name="part">The part of the screen that has changed, in device pixels, or null for the whole window.</param>
    public void Present(SKRectI? part = null)
    {
        _canvas?.RestoreToCount(1);
        var changed = part ?? SKRectI.Create(_view.Window);
        if (part is not null) changed.Offset(_view.Area.Location);
        if (!_surface.Present(changed)) ReplaceSurface();
    }

    /// <summary>Returns a copy of the last picture, with all that surrounds the screen. Only for windows that draw into memory.</summary>
    internal SKImage Snapshot() => _canvas!.Surface!.Snapshot();

    /// <summary>The graphics card has forgotten everything. Who drives it into that again and again is better off without it.</summary>
    private void ReplaceSurface()
    {
        _surface.Dispose();
        var why = "that happens too often";
        using var errors = IgnoredXErrors.Start();
        var surface = ++_resets < MaxResets ? GpuSurface.TryCreate(_window, emulated: _options.Gpu == true, out why) : null;
        _surface = surface ?? (IWindowSurface)new MemorySurface(_window);
        Drawing = Describe(why, " after a reset of the graphics card");
        DrawingChanged?.Invoke();
        RedrawNeeded?.Invoke();
    }

    private string Describe(string why, string when = "") => $"{(_surface.Gpu is null ? "into memory" : "through OpenGL")}{when}: {why}";

    public void Dispose()
    {
        StopEventWatch();
        _screen.Resized -= OnScreenResized;
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>For the player the game has ended.</summary>
    internal void Hide() => SDL_HideWindow(_window);

    private SDL_Window* Open(SDL_WindowFlags drawing)
    {
        var size = GetDefaultSize();
        return SDL_CreateWindow(_options.Title, size.Width, size.Height,
            drawing | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
    }

    private SKSizeI GetDefaultSize() => GetSizeFor(_screen.DevicePixels);

    /// <summary>
    /// Returns the size of a window for so many pixels of the screen. On large monitors a tablet's window shows twice its units, as the monitor's
    /// scale counts them: larger ones are for players who maximise the window.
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
    /// Keeps the player from making the window so small that nobody can read it. Where everything is shown large, a monitor may have less than that.
    /// A tablet's limit depends on how it is held, so that the player can still pull the window from one shape into the other.
    /// </summary>
    private void LimitSize() => LimitSize(IsWide);

    private void LimitSize(bool isWide)
    {
        var least = _screen.Profile switch
        {
            { CanResize: true } => GetSizeFor(Screen.MinDeskSize),
            { CanRotate: true } => GetSizeFor(isWide ? Screen.MinTabletSize : new(Screen.MinTabletSize.Y, Screen.MinTabletSize.X)),
            _ => new(MinWidth, (int)(MinWidth / Shape)),
        };
        _isLimitedWide = isWide;
        SDL_SetWindowMinimumSize(_window, least.Width, least.Height);
    }

    private float Shape => _screen.Pixels.X / _screen.Pixels.Y;

    /// <summary>
    /// A phone's window has a phone's shape, unless it fills the monitor. Under Wayland the desktop decides on sizes and ends a game that takes
    /// another one than it was given, and macOS ends one whose window has had a shape and gives it up. There the page around the screen fills the rest.
    /// </summary>
    private bool HasFixedShape => !_screen.Profile.CanRotate && !_screen.Profile.CanResize && !IsWayland && !OperatingSystem.IsMacOS();

    private void SetFixedShape(bool keep)
    {
        if (HasFixedShape) SDL_SetWindowAspectRatio(_window, keep ? Shape : 0, keep ? Shape : 0);
    }

    private void UpdateView()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        _view = _view with { Window = new(Math.Max(width, 1), Math.Max(height, 1)) };       // FollowScreen needs this size during Resize
        _screen.Resize(new(width, height), SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1);
        _view = Viewport.Fit(_view.Window, SDL_GetWindowPixelDensity(_window), _screen.Pixels, fills: _screen.Profile.CanRotate);
    }

    private void OnResized()
    {
        SDL_DestroyWindowSurface(_window);      // under Wayland a window that begins full would keep the memory of its smaller self
        var before = _view.Window;
        UpdateView();
        if (_isLimitedWide != IsWide && _screen.Profile.CanRotate && IsPlaced) LimitSize();
        if (_view.Window != before && HasFixedShape && IsMouseButtonDown) _movedAt = SDL_GetTicksNS();       // Windows asks for pictures also while the window only moves
        RedrawNeeded?.Invoke();
    }

    /// <summary>Gives the window the screen's shape after the screen has been rotated by something other than the window, such as a start option.</summary>
    private void OnScreenResized()
    {
        if (!_screen.Profile.CanRotate) return;
        if (_screen.RotationAllowed && IsWide != (_screen.Orientation == Orientation.Landscape))
        {
            var size = GetDefaultSize();
            LimitSize(!IsWide);
            SDL_SetWindowSize(_window, size.Width, size.Height);
            _movedAt = SDL_GetTicksNS();
        }
        UpdateView();
        RedrawNeeded?.Invoke();
    }

    /// <summary>The monitor that shows the window, or will show it.</summary>
    private SDL_DisplayID Monitor => _isShown ? SDL_GetDisplayForWindow(_window) : SDL_GetPrimaryDisplay();

    /// <summary>Returns how large the player wants things on a monitor, in the steps in which windows are measured.</summary>
    private static float ScaleOf(SDL_DisplayID monitor) => SDL_GetDisplayContentScale(monitor) is > 0 and var scale ? scale : 1;

    private bool IsWayland => _isWayland ??= SDL_GetCurrentVideoDriver() == "wayland";

    private bool IsWide => Screen.OrientationOf(new(_view.Window.Width, _view.Window.Height)) == Orientation.Landscape;
}
