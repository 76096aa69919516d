namespace KivoChess.Content;

/// <summary>Helpers for paths in the form that packing tools write, with "/" on every system.</summary>
public static class DataUtils
{
    private const string AssetsFolder = "Assets/";

    /// <summary>Returns the name of the folder without its path.</summary>
    public static string GetDirectoryName(string folder) => new DirectoryInfo(folder).Name;

    /// <summary>
    /// Returns the part of the path that starts with the assets' folder, or the whole path if that folder is not in it.
    /// </summary>
    public static string ToAssetsPath(string path) =>
        path[Math.Max(path.IndexOf(AssetsFolder, StringComparison.Ordinal), 0)..];

    public static string FileName(string path) => SeparatePath(path).FileName;

    /// <summary>Splits a path at the last slash. Paths with fewer than two characters give two empty parts.</summary>
    public static (string Folder, string FileName) SeparatePath(string path)
    {
        if (path.Length < 2)
            return ("", "");
        int slash = path.LastIndexOf('/');
        return (path[..Math.Max(slash, 0)], path[(slash + 1)..]);
    }
}
