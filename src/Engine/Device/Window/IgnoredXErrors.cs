using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// X11 ends the process at any error that nobody takes. OpenGL makes one where its driver cannot be loaded, as after an update until the next
/// start of the system, and then the game can still draw into memory.
/// </summary>
internal sealed unsafe partial class IgnoredXErrors : IDisposable
{
    private readonly delegate* unmanaged[Cdecl]<nint, nint, int> _before = SetHandler(&Ignore);

    /// <summary>Until this is disposed, errors have no consequence. Null where there is no X11.</summary>
    public static IgnoredXErrors? Start() => SDL_GetCurrentVideoDriver() == "x11" ? new() : null;

    public void Dispose() => SetHandler(_before);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, int> SetHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
