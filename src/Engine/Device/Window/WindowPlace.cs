using System.Globalization;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Position and size of a window on the desktop, in the system's units.</summary>
/// <param name="IsMaximised">
/// Whether the window is maximised. Position and size are then those to which it can be restored.
/// </param>
/// <param name="IsFullScreen">
/// Whether the window covers the whole monitor. It may also be maximised when it leaves full screen.
/// </param>
public readonly record struct WindowPlace(
    int X,
    int Y,
    int Width,
    int Height,
    bool IsMaximised,
    bool IsFullScreen = false
)
{
    private const int Maximised = 1;
    private const int FullScreen = 2;

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{X} {Y} {Width} {Height} {(IsMaximised ? Maximised : 0) | (IsFullScreen ? FullScreen : 0)}"
        );

    /// <summary>Returns the place, or null if the text is not valid.</summary>
    public static WindowPlace? Parse(string? text)
    {
        var numbers = (text ?? "")
            .Split(' ')
            .Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : (int?)null)
            .ToList();
        return numbers is [{ } x, { } y, > 0 and { } width, > 0 and { } height, { } state]
            ? new(x, y, width, height, (state & Maximised) != 0, (state & FullScreen) != 0)
            : null;
    }

    /// <summary>
    /// Returns the nearest place that is completely inside the area. If the window is too large, it shrinks and keeps
    /// its shape.
    /// </summary>
    public WindowPlace Inside(SKRectI area)
    {
        var zoom = Math.Min(1, Math.Min((float)area.Width / Width, (float)area.Height / Height));
        var (width, height) = ((int)(Width * zoom), (int)(Height * zoom));
        return this with
        {
            X = Math.Clamp(X, area.Left, area.Right - width),
            Y = Math.Clamp(Y, area.Top, area.Bottom - height),
            Width = width,
            Height = height,
        };
    }
}

public sealed unsafe partial class Window
{
    /// <summary>
    /// Size of the part of a window that must be on a monitor, so that the player can find it and move it back.
    /// </summary>
    private const int MinVisibleSize = 80;
    private const int Rounding = 2;

    /// <summary>In nanoseconds. The desktop may still move the window a little after the player has let go.</summary>
    private const ulong SettleTime = 200_000_000;

    private const SDL_WindowFlags MaximisedOrFullScreenFlags =
        SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private WindowPlace _place; // position and size while the window does not fill the monitor

    // Time of the last change that may have moved the window off the monitor; 0 after it has been checked.
    private ulong _movedAt;

    /// <summary>
    /// Position and size that the player has chosen. Set this before the first frame, so that the window does not jump.
    /// A position on a missing monitor is ignored. If the monitor has become smaller, the window is moved and shrunk to
    /// fit.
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
            // The window may have been saved when its smallest size was lower.
            int minWidth;
            int minHeight;
            SDL_GetWindowMinimumSize(_window, &minWidth, &minHeight);
            value = value with { Width = Math.Max(value.Width, minWidth), Height = Math.Max(value.Height, minHeight) };
            SDL_Rect wanted = new()
            {
                x = value.X,
                y = value.Y,
                w = value.Width,
                h = value.Height,
            };
            SDL_Rect free;
            SDL_Rect shared;
            if (
                !SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&wanted), &free)
                || !SDL_GetRectIntersection(&wanted, &free, &shared)
                || Math.Min(shared.w, shared.h) < MinVisibleSize
            )
                return;
            var hadTitleBar = !IsWayland && value.Y > free.y;
            if (!hadTitleBar || (shared.w, shared.h) != (wanted.w, wanted.h))
                value = value.Inside(GetContentArea(free));
            MoveTo(value);
            if (value.IsMaximised && !(IsWayland && value.IsFullScreen))
                // Not during full screen on Wayland, see OnLeftFullScreen in WindowFullScreen.cs.
                SDL_MaximizeWindow(_window);
            if (value.IsFullScreen)
                SDL_SetWindowFullscreen(_window, true);
            UpdateView();
        }
    }

    /// <summary>
    /// Key under which the place is saved. Wayland has its own key, because it reports no positions and uses other
    /// units.
    /// </summary>
    public string PlaceKey => IsWayland ? "wayland window" : "window";

    private bool IsMaximised => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;

    private bool IsMaximisedOrFullScreen => (SDL_GetWindowFlags(_window) & MaximisedOrFullScreenFlags) != 0;

    /// <summary>
    /// Whether the window has its own position and size, and is not maximised, full screen or minimised.
    /// </summary>
    private bool IsInNormalState =>
        (SDL_GetWindowFlags(_window) & (MaximisedOrFullScreenFlags | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) == 0;

    /// <summary>
    /// Updates the saved place. That of a minimised window stays, because the system no longer reports whether the
    /// window was maximised.
    /// </summary>
    private void UpdatePlace()
    {
        int x;
        int y;
        int width;
        int height;
        if (IsFullScreen)
        {
            _place = _place with { IsFullScreen = true };
            return;
        }
        if (IsMaximised)
            _place = _place with { IsMaximised = true, IsFullScreen = false };
        if (!IsInNormalState)
            return;
        if (!SDL_GetWindowPosition(_window, &x, &y) || !SDL_GetWindowSize(_window, &width, &height))
            return;
        // Ignores small differences, because a desktop that rounds sizes would make the window smaller at each start.
        var isRounded = Math.Max(Math.Abs(width - _place.Width), Math.Abs(height - _place.Height)) <= Rounding;
        _place = isRounded
            ? _place with
            {
                X = x,
                Y = y,
                IsMaximised = false,
                IsFullScreen = false,
            }
            : new(x, y, width, height, false);
    }

    private void MoveTo(WindowPlace place)
    {
        SDL_SetWindowSize(_window, place.Width, place.Height);
        SDL_SetWindowPosition(_window, place.X, place.Y);
        // On a monitor with another scale, Windows changes the size of the frame and takes it from the content.
        if (OperatingSystem.IsWindows())
            SDL_SetWindowSize(_window, place.Width, place.Height);
        _place = place;
    }

    /// <summary>
    /// Returns the area of a monitor for the window's content, so that the title bar is visible too. Many systems
    /// report its height only after the window is shown, and Wayland never. Until then, enough space for any title bar
    /// is left.
    /// </summary>
    private SKRectI GetContentArea(in SDL_Rect usableBounds)
    {
        int top;
        int left;
        int bottom;
        int right;
        SDL_GetWindowBordersSize(_window, &top, &left, &bottom, &right);
        if (top == 0 && !_isShown)
            top = (int)(usableBounds.h * (1 - MonitorShare));
        return new(
            usableBounds.x + left,
            usableBounds.y + top,
            usableBounds.x + usableBounds.w - right,
            usableBounds.y + usableBounds.h - bottom
        );
    }

    /// <summary>
    /// Moves the window back onto its monitor, after the player has let go. A window can extend beyond its monitor
    /// because one with a fixed shape also grows at edges that the player does not pull, or because the monitor has
    /// become smaller or was removed. The desktop may move the window first, and a minimised window is moved when it is
    /// visible again.
    /// </summary>
    private void CheckPosition()
    {
        if (_movedAt == 0)
            return;
        var now = SDL_GetTicksNS();
        if (!IsInNormalState || IsMouseButtonDown)
            _movedAt = now;
        if (now - _movedAt < SettleTime)
            return;
        _movedAt = 0;
        if (_screen.Profile.CanResize || _screen.Profile.CanRotate)
            LimitSize();
        UpdatePlace();
        MoveOntoMonitor();
    }

    /// <summary>
    /// Moves the window completely onto its monitor. Uses the saved place, because a busy desktop may first show the
    /// window elsewhere and then move it to the right position.
    /// </summary>
    private void MoveOntoMonitor()
    {
        SDL_Rect free;
        if (IsWayland || _options.Zoom is not null || !IsInNormalState)
            return;
        if (_place == default)
            UpdatePlace();
        if (
            SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(_window), &free)
            && _place.Inside(GetContentArea(free)) is var inside
            && inside != _place
        )
            MoveTo(inside);
    }
}
