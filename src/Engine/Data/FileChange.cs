namespace KivoChess.Engine;

internal enum FileChangeKind : byte { Write, Delete, SetAside }

/// <summary>One thing to be done to a file and to its copy, which is there for the day on which the file cannot be read. Doing it twice is as good as once.</summary>
/// <param name="Bytes">What will be in the file; null if it will be gone.</param>
/// <param name="Refused">Wants to know when the disk does not take it.</param>
internal sealed record FileChange(FileChangeKind Kind, string Path, Lazy<byte[]>? Bytes = null, Action? Refused = null)
{
    /// <summary>Of each file. What has gone wrong once may do so at every start.</summary>
    private const int MaxSetAside = 2;

    private const string CopiesFolder = "copies";

    public static string GetCopyPath(string path) => System.IO.Path.Combine(System.IO.Path.GetDirectoryName(path)!, CopiesFolder, System.IO.Path.GetFileName(path));
    public static bool IsCopy(string path) => System.IO.Path.GetFileName(System.IO.Path.GetDirectoryName(path)) == CopiesFolder;

    public void Apply()
    {
        switch (Kind)
        {
            case FileChangeKind.Write:
                Write(Path, flushes: true);
                try { Write(GetCopyPath(Path), flushes: false); }
                catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }      // an older copy is better than none
                break;
            case FileChangeKind.Delete:
                foreach (var path in (string[])[GetCopyPath(Path), Path])
                    if (File.Exists(path)) File.Delete(path);
                break;
            case FileChangeKind.SetAside when System.IO.Path.Exists(Path):
                SetAside(Path);
                break;
        }
    }

    /// <summary>
    /// Keeps what is there under another name, and forgets what was set aside longest ago; but no folder, which may be all that a player has.
    /// The copy takes its place, if there is one.
    /// </summary>
    /// <returns>Where the file is now.</returns>
    public static string SetAside(string path)
    {
        var names = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged{number}").Where(static name => !Directory.Exists(name));
        var (aside, copy) = ("", GetCopyPath(path));
        if (Directory.Exists(path)) Directory.Move(path, aside = names.First(static name => !File.Exists(name)));
        else
        {
            aside = names.Take(MaxSetAside).MinBy(File.GetLastWriteTimeUtc)!;      // a free one is from before all times
            File.Move(path, aside, overwrite: true);
        }
        if (File.Exists(copy)) File.Move(copy, path);
        return aside;
    }

    private void Write(string path, bool flushes)
    {
        using var file = new FileReplacement(path);
        file.Write(Bytes!.Value);
        file.Commit(flushes);
    }
}
