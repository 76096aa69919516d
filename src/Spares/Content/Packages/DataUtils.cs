namespace KivoChess.Content;

/// <summary>Paths as packing tools write them, with "/" on every system.</summary>
public static class DataUtils
{
    private const string AssetsFolder = "Assets/";

    /// <summary>The folder's own name.</summary>
    public static string GetDirectoryName(string folder) => new DirectoryInfo(folder).Name;

    /// <summary>The path from the assets' folder on; as it is if it does not lead through there.</summary>
    public static string ToAssetsPath(string path) => path[Math.Max(path.IndexOf(AssetsFolder, StringComparison.Ordinal), 0)..];

    public static string FileName(string path) => SeparatePath(path).FileName;

    /// <summary>Split at the last slash. A path of a single character has neither part.</summary>
    public static (string Folder, string FileName) SeparatePath(string path)
    {
        if (path.Length < 2)
            return ("", "");
        int slash = path.LastIndexOf('/');
        return (path[..Math.Max(slash, 0)], path[(slash + 1)..]);
    }
}
