using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// This part brings the window to the front when the player wants it. Desktops restrict this in different ways, because
/// programs could misuse it.
/// </summary>
public sealed unsafe partial class Window
{
    private const int ClientMessage = 33;
    private const int LongFormat = 32;
    private const int UserSourceIndication = 2;
    private const int LongsOfEvent = 24;
    private const nint ToWindowManager = 1 << 20 | 1 << 19;

    /// <summary>
    /// Shows the window in front of all others. If the system does not allow this, the window's entry in the task bar
    /// flashes.
    /// </summary>
    public void ComeToFront()
    {
        var state = SDL_GetWindowFlags(_window);
        var isMinimised = (state & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
        if (!isMinimised && (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0)
            return;
        if (isMinimised && IsWayland)
        {
            ReopenMinimised();
            return;
        }
        if (isMinimised)
            SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
        SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
        if (
            SDL_GetPointerProperty(SDL_GetWindowProperties(_window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0)
            is not 0
                and var display
        )
            RequestActivation(display);
    }

    /// <summary>
    /// Hides a minimised window and shows it again, because Wayland has no other way to restore it. Must not be called
    /// for a visible window, because GNOME would still be closing the old one and leave the new one empty.
    /// </summary>
    private void ReopenMinimised()
    {
        UpdatePlace();
        SDL_HideWindow(_window);
        SDL_RestoreWindow(_window); // otherwise it would be minimised again
        if (_place is { IsMaximised: true, IsFullScreen: false })
            SDL_MaximizeWindow(_window); // not during full screen, see OnLeftFullScreen in WindowFullScreen.cs
        if (_place.IsFullScreen)
            SDL_SetWindowFullscreen(_window, true);
        SDL_ShowWindow(_window);
    }

    /// <summary>
    /// Asks the X11 desktop to activate the window at the player's request. The library has already asked in the game's
    /// name, with the time of the last click in the game. Desktops ignore that if another window has been used since.
    /// </summary>
    private void RequestActivation(nint display)
    {
        var window = (nint)SDL_GetNumberProperty(
            SDL_GetWindowProperties(_window),
            SDL_PROP_WINDOW_X11_WINDOW_NUMBER,
            0
        );
        var message = stackalloc nint[LongsOfEvent];
        new ReadOnlySpan<nint>([
            ClientMessage,
            0,
            0,
            0,
            window,
            AtomOf(display, "_NET_ACTIVE_WINDOW", 0),
            LongFormat,
            UserSourceIndication,
        ]).CopyTo(new(message, LongsOfEvent));
        Send(display, RootOf(display), 0, ToWindowManager, message);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint AtomOf(nint display, string name, int onlyIfKnown);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nint RootOf(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial void Send(nint display, nint window, int propagates, nint mask, nint* message);
}
