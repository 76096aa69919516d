namespace KivoChess.Engine;

internal enum FileChangeKind : byte
{
    Write,
    Delete,
    SetAside,
}

/// <summary>
/// One change to a file and to its copy, which is read if the file is damaged or missing. Applying a change twice does
/// no harm.
/// </summary>
/// <param name="Bytes">New content of the file, or null if the file will be gone.</param>
/// <param name="Refused">Called if the file cannot be written.</param>
internal sealed record FileChange(FileChangeKind Kind, string Path, Lazy<byte[]>? Bytes = null, Action? Refused = null)
{
    /// <summary>
    /// Maximum number of damaged versions that are kept of each file, because a fault may come back at every start.
    /// </summary>
    private const int MaxSetAside = 2;

    private const string CopiesFolder = "copies";

    public static string GetCopyPath(string path) =>
        System.IO.Path.Combine(System.IO.Path.GetDirectoryName(path)!, CopiesFolder, System.IO.Path.GetFileName(path));

    public static bool IsCopy(string path) =>
        System.IO.Path.GetFileName(System.IO.Path.GetDirectoryName(path)) == CopiesFolder;

    public void Apply()
    {
        switch (Kind)
        {
            case FileChangeKind.Write:
                Write(Path, flushes: true);
                try
                {
                    Write(GetCopyPath(Path), flushes: false);
                }
                // If the copy cannot be written, the older copy stays, which is better than none.
                catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
                break;
            case FileChangeKind.Delete:
                foreach (var path in (string[])[GetCopyPath(Path), Path])
                    if (File.Exists(path))
                        File.Delete(path);
                break;
            case FileChangeKind.SetAside when System.IO.Path.Exists(Path):
                SetAside(Path);
                break;
        }
    }

    /// <summary>
    /// Renames a damaged file, so that nothing is lost, and puts its copy in its place if there is one. The oldest
    /// damaged version is overwritten. Folders are never overwritten, because they may hold all of a player's data.
    /// </summary>
    /// <returns>New path of the damaged file.</returns>
    public static string SetAside(string path)
    {
        var names = Enumerable
            .Range(1, int.MaxValue)
            .Select(number => $"{path}.damaged{number}")
            .Where(static name => !Directory.Exists(name));
        var (aside, copy) = ("", GetCopyPath(path));
        if (Directory.Exists(path))
            Directory.Move(path, aside = names.First(static name => !File.Exists(name)));
        else
        {
            // Prefers a name that is not in use yet, because a missing file counts as the oldest.
            aside = names.Take(MaxSetAside).MinBy(File.GetLastWriteTimeUtc)!;
            File.Move(path, aside, overwrite: true);
        }
        if (File.Exists(copy))
            File.Move(copy, path);
        return aside;
    }

    private void Write(string path, bool flushes)
    {
        using var file = new FileReplacement(path);
        file.Write(Bytes!.Value);
        file.Commit(flushes);
    }
}
