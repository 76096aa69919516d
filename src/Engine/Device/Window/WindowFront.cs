using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Comes to the front when the player wants it. Desktops are wary of programs that do so by themselves, each in its own way.</summary>
public sealed unsafe partial class Window
{
    private const int ClientMessage = 33, LongFormat = 32, ByPlayer = 2, LongsOfEvent = 24;
    private const nint ToWindowManager = 1 << 20 | 1 << 19;

    /// <summary>Before all other windows. Where the system keeps that to itself, it shows the player at least where to look.</summary>
    public void ComeToFront()
    {
        var state = SDL_GetWindowFlags(_window);
        var isMinimised = (state & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
        if (!isMinimised && (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0) return;
        if (isMinimised && IsWayland)
        {
            ReopenMinimised();
            return;
        }
        if (isMinimised) SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
        SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
        if (SDL_GetPointerProperty(SDL_GetWindowProperties(_window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0) is not 0 and var display) RequestActivation(display);
    }

    /// <summary>
    /// Wayland knows no other way back for a minimised window. One that can be seen must not take it: GNOME is still busy with its going, and leaves
    /// the new one empty.
    /// </summary>
    private void ReopenMinimised()
    {
        UpdatePlace();
        SDL_HideWindow(_window);
        SDL_RestoreWindow(_window);     // else it would be minimised again
        if (_place.FillsMonitor) SDL_MaximizeWindow(_window);
        if (_place.IsFullScreen) SDL_SetWindowFullscreen(_window, true);
        SDL_ShowWindow(_window);
    }

    /// <summary>
    /// Under X11 the library has asked in the game's name, and with the time of the last click in it. Who has used another window since then is not
    /// disturbed by that, but here it is the player's own wish.
    /// </summary>
    private void RequestActivation(nint display)
    {
        var window = (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(_window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        var message = stackalloc nint[LongsOfEvent];
        new ReadOnlySpan<nint>([ClientMessage, 0, 0, 0, window, NameOf(display, "_NET_ACTIVE_WINDOW", 0), LongFormat, ByPlayer]).CopyTo(new(message, LongsOfEvent));
        Send(display, RootOf(display), 0, ToWindowManager, message);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint NameOf(nint display, string name, int onlyIfKnown);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nint RootOf(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial void Send(nint display, nint window, int propagates, nint mask, nint* message);
}
