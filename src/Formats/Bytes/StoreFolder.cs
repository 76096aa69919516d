namespace KivoChess.Formats;

/// <summary>A folder in which every key is a file. Keys may hold sub-folders, and some come from servers, but none leads out of the folder.</summary>
public sealed class StoreFolder(string folder)
{
    public string Path { get; } = System.IO.Path.GetFullPath(folder);

    /// <summary>The full path of the key's file; a key that leads elsewhere throws.</summary>
    public string PathOf(string key)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        string path = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, key));
        return Contains(path) ? path : throw new ArgumentException($"The key '{key}' leads out of its store.");
    }

    public bool Contains(string fullPath)
    {
        string inside = System.IO.Path.TrimEndingDirectorySeparator(Path) + System.IO.Path.DirectorySeparatorChar;
        return fullPath.Length > inside.Length && fullPath.StartsWith(inside, StringComparison.Ordinal);
    }
}
