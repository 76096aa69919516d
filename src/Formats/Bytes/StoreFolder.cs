namespace KivoChess.Formats;

/// <summary>
/// A folder with one file for each key. Keys can contain subfolders. They can also come from servers, so keys that lead
/// out of the folder are refused.
/// </summary>
public sealed class StoreFolder(string folder)
{
    public string Path { get; } = System.IO.Path.GetFullPath(folder);

    /// <summary>Returns the full path of the file for a key. Throws if the key leads out of the folder.</summary>
    public string PathOf(string key)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        string path = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, key));
        return Contains(path) ? path : throw new ArgumentException($"The key '{key}' leads out of its folder.");
    }

    public bool Contains(string fullPath)
    {
        string inside = System.IO.Path.TrimEndingDirectorySeparator(Path) + System.IO.Path.DirectorySeparatorChar;
        return fullPath.Length > inside.Length && fullPath.StartsWith(inside, StringComparison.Ordinal);
    }
}
