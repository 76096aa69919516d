using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// Checks for libraries that some Linux systems lack. Without them, the runtime would end the program with an error
/// that players do not see.
/// </summary>
internal static class LinuxLibraries
{
    /// <summary>
    /// File names of OpenSSL that the runtime tries. The game needs it to check downloaded and saved files.
    /// </summary>
    private static readonly string[] _openSslNames = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>
    /// Lets the game start without cultures if their library is missing. The game only uses cultures for the first day
    /// of the week. Has to be called before any culture is used.
    /// </summary>
    public static void AllowMissingCultures()
    {
        if (OperatingSystem.IsLinux() && !LoadCultures())
            AppContext.SetSwitch("System.Globalization.Invariant", true);
    }

    /// <summary>Returns a message for the player if a required library is missing, or null.</summary>
    public static string? DescribeMissing() =>
        !OperatingSystem.IsLinux() || Array.Exists(_openSslNames, static name => NativeLibrary.TryLoad(name, out _))
            ? null
            : "The game needs the library OpenSSL, which is not installed. "
                + "On Debian and Ubuntu its package is called libssl3.";

    /// <summary>Loads the library for cultures in the same way as the runtime.</summary>
    [DllImport("libSystem.Globalization.Native", EntryPoint = "GlobalizationNative_LoadICU")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static extern bool LoadCultures();
}
