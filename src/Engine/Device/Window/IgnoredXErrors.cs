using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// Ignores errors of X11, which would otherwise end the process. OpenGL causes one if its driver cannot be loaded, for
/// example between an update and the next restart of the system. The game can then still draw into memory. Closing a
/// window in full screen causes one if the desktop is faster than the window library.
/// </summary>
internal sealed unsafe partial class IgnoredXErrors : IDisposable
{
    private readonly delegate* unmanaged[Cdecl]<nint, nint, int> _before = SetHandler(&Ignore);

    /// <summary>Ignores errors until the result is disposed. Returns null if there is no X11.</summary>
    public static IgnoredXErrors? Start() => SDL_GetCurrentVideoDriver() == "x11" ? new() : null;

    public void Dispose() => SetHandler(_before);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, int> SetHandler(
        delegate* unmanaged[Cdecl]<nint, nint, int> handler
    );
}
