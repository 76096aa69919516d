using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Lets the operating system end the process if it hangs while it is exiting, for example because a disk no longer
/// responds or the terminal takes no output.
/// </summary>
internal static class ExitTimeout
{
    /// <summary>Time limit at a normal exit, when everything is already saved.</summary>
    private const uint Seconds = 8;

    /// <summary>Time limit after a crash, when a slow disk may still need time to save the player's progress.</summary>
    private const uint SecondsAfterCrash = 120;

    public static void Start(bool isCrash = false)
    {
        if (!OperatingSystem.IsWindows())
            _ = EndAfter(isCrash ? SecondsAfterCrash : Seconds);
    }

    [DllImport("libc", EntryPoint = "alarm")]
    private static extern uint EndAfter(uint seconds);
}
