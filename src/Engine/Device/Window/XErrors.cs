using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Errors of X11, which end the process by default.</summary>
internal static unsafe partial class XErrors
{
    /// <summary>
    /// Ignores all errors until the video system is closed. The window library requests the position of the frame that
    /// the desktop puts around a window. If the desktop has just replaced this frame, for example in full screen, this
    /// is an error. OpenGL causes one if its driver cannot be loaded, for example between an update and the next
    /// restart of the system. The game can then still draw into memory.
    /// </summary>
    public static void Ignore()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SetHandler(&IgnoreOne);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int IgnoreOne(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
