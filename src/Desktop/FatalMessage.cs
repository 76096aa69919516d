using System.Runtime.InteropServices;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Shows an error to the player if the game itself cannot show it. A message box is needed, because many players start
/// the game without a terminal.
/// </summary>
internal static class FatalMessage
{
    private const string Title = "Chess";
    private const uint ErrorIcon = 0x10;

    /// <returns>The exit code of the program.</returns>
    public static int Show(string message)
    {
        Console.Error.WriteLine(message);
        if (MayBoxCrash)
            return 1;
        try
        {
            Window.ShowMessage(Title, message);
        }
        // The library that shows the message box is missing. Windows also has a message box of its own.
        catch (Exception missing) when (missing is DllNotFoundException or FileNotFoundException)
        {
            if (OperatingSystem.IsWindows())
                _ = ShowMessageBox(0, message, Title, ErrorIcon);
        }
        return 1;
    }

    /// <summary>
    /// Whether the message box could crash the program. On Linux the box uses zenity if that is installed. Otherwise it
    /// uses X11, which crashes without the library libXrandr.
    /// </summary>
    private static bool MayBoxCrash =>
        OperatingSystem.IsLinux()
        && !NativeLibrary.TryLoad("libXrandr.so.2", out _)
        && !Array.Exists((Environment.GetEnvironmentVariable("PATH") ?? "").Split(':'), static folder =>
            File.Exists(Path.Combine(folder, "zenity"))
        );

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int ShowMessageBox(nint owner, string text, string title, uint kind);
}
