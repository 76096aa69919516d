using System.Runtime.InteropServices;

namespace KivoChess.Desktop;

/// <summary>
/// What countries have of their own the runtime reads, on Linux, out of a library that not every system has, and without it ends the program.
/// The game takes from there only with which day a week begins.
/// </summary>
internal static class MissingCultures
{
    /// <summary>Before anything asks for a culture, such as the first text that is formatted.</summary>
    public static void DoWithout()
    {
        if (OperatingSystem.IsLinux() && !FindLibrary()) AppContext.SetSwitch("System.Globalization.Invariant", true);
    }

    /// <summary>The runtime's own way to look for it, which knows the many names that it has.</summary>
    [DllImport("libSystem.Globalization.Native", EntryPoint = "GlobalizationNative_LoadICU")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static extern bool FindLibrary();
}
