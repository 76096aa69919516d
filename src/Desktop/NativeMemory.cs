using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Returns the memory of drawn pictures to Linux. Pictures have many sizes and would otherwise leave unused gaps, in
/// total about 25 MB after a quarter of an hour.
/// </summary>
internal static class NativeMemory
{
    private const int MmapThreshold = -3; // M_MMAP_THRESHOLD in the C library
    private const int MinPictureBytes = 128 * 1024;

    /// <summary>
    /// Makes the C library return the memory of anything as large as a picture to the system as soon as it is freed.
    /// </summary>
    public static void ReturnPictureMemoryWhenFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(MmapThreshold, MinPictureBytes);
        }
        // Other C libraries do not have this option.
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc.so.6", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
