using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Connects the game with the console in which it was started. Windows does not do this for programs with windows, so
/// their output would be lost and Ctrl+C would have no effect. Output to files and pipes works anyway.
/// </summary>
internal static class ParentConsole
{
    private const int ParentProcess = -1;

    /// <summary>
    /// Has to be called before the first output. Does nothing if the game was not started in a console.
    /// </summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null)
            AttachConsole(ParentProcess);
    }

    [DllImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static extern bool AttachConsole(int process);
}
