using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    private readonly Lazy<nint> _display = new(static () =>
        SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0)
    );

    /// <summary>
    /// Whether the desktop has ended or has disconnected the game. Only known on Wayland. Callable from any thread
    /// while the window is open.
    /// </summary>
    internal bool IsDisconnected => IsWayland && _display.Value is not 0 and var display && ErrorOf(display) != 0;

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static partial int ErrorOf(nint display);
}
