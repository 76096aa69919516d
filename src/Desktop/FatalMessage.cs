using System.Runtime.InteropServices;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>For the player when there is no game to say it. Whoever has started it from a desktop sees no terminal.</summary>
internal static class FatalMessage
{
    private const string Title = "Chess";
    private const uint ErrorIcon = 0x10;

    /// <returns>What the program ends with.</returns>
    public static int Show(string message)
    {
        Console.Error.WriteLine(message);
        if (MayBoxCrash) return 1;
        try { Window.Tell(Title, message); }
        catch (Exception missing) when (missing is DllNotFoundException or FileNotFoundException)       // what would show it is missing as well
        {
            if (OperatingSystem.IsWindows()) _ = ShowMessageBox(0, message, Title, ErrorIcon);
        }
        return 1;
    }

    /// <summary>Linux shows the box with zenity, and without it through X11. That crashes where this library is missing, as in a system without a desktop of its own.</summary>
    private static bool MayBoxCrash => OperatingSystem.IsLinux() && !NativeLibrary.TryLoad("libXrandr.so.2", out _)
        && !Array.Exists((Environment.GetEnvironmentVariable("PATH") ?? "").Split(':'), static folder => File.Exists(Path.Combine(folder, "zenity")));

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int ShowMessageBox(nint owner, string text, string title, uint kind);
}
