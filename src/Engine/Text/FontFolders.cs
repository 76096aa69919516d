/*
 * Lists the folders where the current system keeps fonts, both shared and per user, and searches
 * folders for files with a font extension. The two steps do not call each other, so the search
 * accepts any folders. Nothing is cached: each search reads the disk again.
 */
namespace KivoChess.Engine;

/// <summary>
/// Finds the font files of the operating system. Searches the folders directly, which needs no library and works alike
/// on all systems.
/// </summary>
internal static class FontFolders
{
    private static readonly string[] _extensions = [".ttf", ".otf", ".ttc", ".otc"];

    // The depth is limited because links may form circles.
    private static readonly EnumerationOptions _searchOptions = new()
    {
        RecurseSubdirectories = true,
        MaxRecursionDepth = 8,
        IgnoreInaccessible = true,
    };

    /// <summary>Returns all font files below the folders, sorted by path.</summary>
    public static string[] FindFonts(IEnumerable<string> folders)
    {
        // Missing folders are skipped first, because enumerating one would throw. Distinct
        // compares whole paths, so a folder listed twice yields its files once, but a file also
        // reached through a link stays twice.
        var files = folders
            .Where(Directory.Exists)
            .SelectMany(static folder => Directory.EnumerateFiles(folder, "*", _searchOptions))
            .Where(static file => _extensions.Contains(Path.GetExtension(file), StringComparer.OrdinalIgnoreCase))
            .Distinct()
            .ToArray();
        // The file system decides the order of enumeration; ordinal sorting makes it repeatable
        // and independent of the culture.
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    public static IEnumerable<string> GetSystemFolders()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows())
        {
            return
            [
                Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
                Path.Combine(
                    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData),
                    "Microsoft",
                    "Windows",
                    "Fonts"
                ),
            ];
        }
        if (OperatingSystem.IsMacOS())
            return ["/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library", "Fonts")];
        return
        [
            Path.Combine(home, ".fonts"),
            .. DataFolders(home).Select(static folder => Path.Combine(folder, "fonts")),
        ];
    }

    private static IEnumerable<string> DataFolders(string home)
    {
        var own = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        var shared = Environment.GetEnvironmentVariable("XDG_DATA_DIRS");
        // An empty variable counts as unset. With both unset and home "/home/a", this gives
        // "/home/a/.local/share", "/usr/local/share" and "/usr/share". Empty entries, as in
        // "/x::/y", and relative ones are dropped, since they would otherwise lead into the
        // working directory.
        return (string.IsNullOrEmpty(shared) ? "/usr/local/share:/usr/share" : shared)
            .Split(':')
            .Prepend(string.IsNullOrEmpty(own) ? Path.Combine(home, ".local", "share") : own)
            .Where(Path.IsPathRooted);
    }
}
