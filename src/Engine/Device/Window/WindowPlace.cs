using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Where a window lies on the desktop, in the system's units, and how large it is.</summary>
public readonly record struct WindowPlace(int X, int Y, int Width, int Height, bool FillsMonitor)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {(FillsMonitor ? 1 : 0)}");

    /// <summary>Null for a text that is none.</summary>
    public static WindowPlace? Parse(string? text)
    {
        var numbers = (text ?? "").Split(' ').Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : (int?)null).ToList();
        return numbers is [{ } x, { } y, > 0 and { } width, > 0 and { } height, { } fills] ? new(x, y, width, height, fills == 1) : null;
    }
}

public sealed unsafe partial class Window
{
    /// <summary>How much of a window must lie on a monitor to be found there and pulled back.</summary>
    private const int LeastOnMonitor = 80;

    private WindowPlace _place;     // while it does not fill the monitor

    /// <summary>
    /// What the player made of the window. Set it before the first picture, so that nobody sees it jump. A place on a monitor that is gone
    /// is forgotten; one that became too small takes no window larger than itself.
    /// </summary>
    public WindowPlace Place
    {
        get
        {
            NotePlace();
            return _place with { FillsMonitor = FillsMonitor };
        }
        set
        {
            SDL_Rect wanted = new() { x = value.X, y = value.Y, w = value.Width, h = value.Height }, free, shared;
            if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&wanted), &free)) return;
            var isSeen = SDL_GetRectIntersection(&wanted, &free, &shared) && Math.Min(shared.w, shared.h) >= LeastOnMonitor && value.Y >= free.y;
            if (!isSeen || value.Width > free.w || value.Height > free.h) return;
            SDL_SetWindowSize(_window, value.Width, value.Height);
            SDL_SetWindowPosition(_window, value.X, value.Y);
            _place = value;
            if (value.FillsMonitor) SDL_MaximizeWindow(_window);
            Measure();
        }
    }

    private bool FillsMonitor => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;

    private void NotePlace()
    {
        int x, y, width, height;
        if ((SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0) return;
        if (SDL_GetWindowPosition(_window, &x, &y) && SDL_GetWindowSize(_window, &width, &height)) _place = new(x, y, width, height, false);
    }
}
