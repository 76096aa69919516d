using System.Globalization;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Where a window lies on the desktop, in the system's units, and how large it is.</summary>
/// <param name="FillsMonitor">Whether the window is maximised. Position and size are then those to which it can be restored.</param>
/// <param name="IsFullScreen">Whether the window covers the whole monitor. It may be maximised below that.</param>
public readonly record struct WindowPlace(int X, int Y, int Width, int Height, bool FillsMonitor, bool IsFullScreen = false)
{
    private const int Maximised = 1, FullScreen = 2;

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {(FillsMonitor ? Maximised : 0) | (IsFullScreen ? FullScreen : 0)}");

    /// <summary>Null for a text that is none.</summary>
    public static WindowPlace? Parse(string? text)
    {
        var numbers = (text ?? "").Split(' ').Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : (int?)null).ToList();
        return numbers is [{ } x, { } y, > 0 and { } width, > 0 and { } height, { } state]
            ? new(x, y, width, height, (state & Maximised) != 0, (state & FullScreen) != 0)
            : null;
    }

    /// <summary>The nearest place that lies wholly in this area, smaller in its own shape if need be.</summary>
    public WindowPlace Inside(SKRectI area)
    {
        var zoom = Math.Min(1, Math.Min((float)area.Width / Width, (float)area.Height / Height));
        var (width, height) = ((int)(Width * zoom), (int)(Height * zoom));
        return this with { X = Math.Clamp(X, area.Left, area.Right - width), Y = Math.Clamp(Y, area.Top, area.Bottom - height), Width = width, Height = height };
    }
}

public sealed unsafe partial class Window
{
    /// <summary>How much of a window must lie on a monitor to be found there and pulled back.</summary>
    private const int MinOnMonitor = 80;
    private const int Rounding = 2;
    /// <summary>In nanoseconds. The desktop may still make the last step after the player has let go.</summary>
    private const ulong SettleTime = 200_000_000;

    private const SDL_WindowFlags FullFlags = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private WindowPlace _place;     // where it lies while it does not fill the monitor
    private ulong _movedAt;          // when something last moved it that may have left it outside; 0 once that was looked at

    /// <summary>
    /// What the player made of the window. Set it before the first picture, so that nobody sees it jump. A place on a monitor that is gone
    /// is forgotten; on one that became smaller the window moves and shrinks until it is wholly there.
    /// </summary>
    public WindowPlace Place
    {
        get
        {
            UpdatePlace();
            return _place;
        }
        set
        {
            SDL_Rect wanted = new() { x = value.X, y = value.Y, w = value.Width, h = value.Height }, free, shared;
            if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&wanted), &free) || !SDL_GetRectIntersection(&wanted, &free, &shared) || Math.Min(shared.w, shared.h) < MinOnMonitor) return;
            var hadTitleBar = !IsWayland && value.Y > free.y;
            if (!hadTitleBar || (shared.w, shared.h) != (wanted.w, wanted.h)) value = value.Inside(FreeArea(free));
            MoveTo(value);
            if (value.FillsMonitor) SDL_MaximizeWindow(_window);
            if (value.IsFullScreen) SDL_SetWindowFullscreen(_window, true);
            UpdateView();
        }
    }

    /// <summary>Wayland tells nobody where a window lies and measures in units of its own, so what was noted there means nothing elsewhere.</summary>
    public string PlaceKind => IsWayland ? "wayland window" : "window";

    private bool FillsMonitor => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;

    private bool IsFull => (SDL_GetWindowFlags(_window) & FullFlags) != 0;

    /// <summary>Neither full nor minimised: it has a place of its own.</summary>
    private bool IsPlaced => (SDL_GetWindowFlags(_window) & (FullFlags | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) == 0;

    /// <summary>A minimised window keeps what was noted before: the system no longer says whether it filled the monitor.</summary>
    private void UpdatePlace()
    {
        int x, y, width, height;
        if (IsFullScreen)
        {
            _place = _place with { IsFullScreen = true };
            return;
        }
        if (FillsMonitor) _place = _place with { FillsMonitor = true, IsFullScreen = false };
        if (!IsPlaced) return;
        if (!SDL_GetWindowPosition(_window, &x, &y) || !SDL_GetWindowSize(_window, &width, &height)) return;
        // A desktop that rounds to whole steps of the shape would make the window smaller at every start.
        var isRounded = Math.Max(Math.Abs(width - _place.Width), Math.Abs(height - _place.Height)) <= Rounding;
        _place = isRounded ? _place with { X = x, Y = y, FillsMonitor = false, IsFullScreen = false } : new(x, y, width, height, false);
    }

    private void MoveTo(WindowPlace place)
    {
        if (_screen.Profile.CanRotate) LimitSize(Screen.OrientationOf(new(place.Width, place.Height)) == Orientation.Landscape);      // else a tall window would become wider
        SDL_SetWindowSize(_window, place.Width, place.Height);
        SDL_SetWindowPosition(_window, place.X, place.Y);
        // On a monitor with another scale Windows gives the frame another size, at the content's expense.
        if (OperatingSystem.IsWindows()) SDL_SetWindowSize(_window, place.Width, place.Height);
        _place = place;
    }

    /// <summary>
    /// Where the content may lie on a monitor, so that the title bar is seen too. Many systems tell its height only once the window is shown, and
    /// Wayland never: until then there is room for any.
    /// </summary>
    private SKRectI FreeArea(in SDL_Rect free)
    {
        int top, left, bottom, right;
        SDL_GetWindowBordersSize(_window, &top, &left, &bottom, &right);
        if (top == 0 && !_isShown) top = (int)(free.h * (1 - MonitorShare));
        return new(free.x + left, free.y + top, free.x + free.w - right, free.y + free.h - bottom);
    }

    /// <summary>Whether the player holds a button down, wherever the pointer is.</summary>
    private static bool IsMouseButtonDown => SDL_GetGlobalMouseState(null, null) != 0;

    /// <summary>
    /// A window that keeps its shape grows at edges that nobody pulls, also over the monitor's. It comes back when the player lets go. So does one whose
    /// monitor has become smaller or is gone; first the desktop may move it, and a minimised one waits until it is seen again.
    /// </summary>
    private void CheckPosition()
    {
        if (_movedAt == 0) return;
        var now = SDL_GetTicksNS();
        if (!IsPlaced || IsMouseButtonDown) _movedAt = now;
        if (now - _movedAt < SettleTime) return;
        _movedAt = 0;
        if (_screen.Profile.CanResize || _screen.Profile.CanRotate) LimitSize();
        UpdatePlace();
        MoveOntoMonitor();
    }

    /// <summary>
    /// Goes by the place that is known, and does not ask for it: a busy desktop shows a window somewhere else first, and then moves it to where it was to be.
    /// </summary>
    private void MoveOntoMonitor()
    {
        SDL_Rect free;
        if (IsWayland || _options.Zoom is not null || !IsPlaced) return;
        if (_place == default) UpdatePlace();
        if (SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(_window), &free) && _place.Inside(FreeArea(free)) is var inside && inside != _place) MoveTo(inside);
    }
}
