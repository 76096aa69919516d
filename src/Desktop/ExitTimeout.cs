using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// What a process does after its last line may hang like anything else: a disk that answers no more, or last words for a terminal that takes none.
/// The system itself ends it then, because nothing in it can be relied on.
/// </summary>
internal static class ExitTimeout
{
    /// <summary>After a crash a slow disk still has to take what was played last; at an orderly end it has that already.</summary>
    private const uint Seconds = 8, SecondsAfterCrash = 120;

    public static void Start(bool isCrash = false)
    {
        if (!OperatingSystem.IsWindows()) _ = EndAfter(isCrash ? SecondsAfterCrash : Seconds);
    }

    [DllImport("libc", EntryPoint = "alarm")]
    private static extern uint EndAfter(uint seconds);
}
