using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>Where a Linux lacks one of these, the runtime ends the program as soon as it wants it, and says so where no player looks.</summary>
internal static class LinuxLibraries
{
    /// <summary>What is downloaded or kept is checked with it. The names are those that the runtime tries.</summary>
    private static readonly string[] _openSslNames = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>What countries have of their own; the game takes from there only with which day a week begins. Before anything asks for a culture.</summary>
    public static void AllowMissingCultures()
    {
        if (OperatingSystem.IsLinux() && !LoadCultures()) AppContext.SetSwitch("System.Globalization.Invariant", true);
    }

    /// <summary>For the player; null if all that the game cannot do without is there.</summary>
    public static string? DescribeMissing() => !OperatingSystem.IsLinux() || Array.Exists(_openSslNames, static name => NativeLibrary.TryLoad(name, out _)) ? null
        : "The game needs the library OpenSSL, which is not installed. On Debian and Ubuntu its package is called libssl3.";

    /// <summary>The runtime's own way to look for them.</summary>
    [DllImport("libSystem.Globalization.Native", EntryPoint = "GlobalizationNative_LoadICU")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static extern bool LoadCultures();
}
