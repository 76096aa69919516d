using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Drawn pictures come and go in all sizes. Linux would soon take even the largest out of one heap, whose gaps are never given back: some 25 MB
/// after a quarter of an hour.
/// </summary>
internal static class NativeMemory
{
    private const int MmapThreshold = -3;      // the system calls it M_MMAP_THRESHOLD
    private const int PictureBytes = 128 * 1024;

    /// <summary>From now on, whatever is as large as a picture is given back to the system as soon as nobody needs it.</summary>
    public static void ReturnPictureMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = SetOption(MmapThreshold, PictureBytes); }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException) { }     // another C library, with ways of its own
    }

    [DllImport("libc.so.6", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
