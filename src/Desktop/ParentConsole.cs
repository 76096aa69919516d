using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Windows gives a program that opens a window no console, not even the one in which somebody typed its name: what it says is lost, and Ctrl+C
/// doesn't reach it. Files and pipes it does pass on.
/// </summary>
internal static class ParentConsole
{
    private const int ParentProcess = -1;

    /// <summary>Before the first word is written. Does nothing for who starts the game from his desktop.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null) AttachConsole(ParentProcess);
    }

    [DllImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static extern bool AttachConsole(int process);
}
