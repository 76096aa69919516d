namespace KivoChess.Engine;

/// <summary>
/// Writes a new version of a file beside the old one. <see cref="Commit"/> replaces the old file in one step. If the
/// stream is closed without it, the new file is deleted.
/// </summary>
internal sealed class FileReplacement : FileStream
{
    public const string Extension = ".new";

    private const int MaxTries = 20;

    private static int _count;
    private readonly string _path;
    private bool _committed;

    /// <summary>Opens a new file beside the one at this path. Creates missing folders.</summary>
    public FileReplacement(string path)
        : base(CreateTemporaryPath(path), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0) =>
        _path = path;

    /// <param name="flushes">
    /// Whether to wait until the content is on the disk. Otherwise the system may rename the file first, and a power
    /// cut leaves it empty.
    /// </param>
    public void Commit(bool flushes = true)
    {
        if (flushes)
            Flush(flushToDisk: true);
        _committed = true;
        Close();
        try
        {
            ReplaceOldFile();
        }
        catch
        {
            File.Delete(Name);
            throw;
        }
    }

    /// <summary>
    /// Renames the new file to the old one's name. On Windows this fails while another program has the old file open.
    /// Several tries help, because virus scanners and the like soon close it.
    /// </summary>
    private void ReplaceOldFile()
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(Name, _path, overwrite: true);
                return;
            }
            catch (Exception problem)
                when (OperatingSystem.IsWindows()
                    && tries < MaxTries
                    && problem is IOException or UnauthorizedAccessException
                )
            {
                Thread.Sleep(10);
            }
        }
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        if (disposing && !_committed)
            File.Delete(Name);
    }

    /// <summary>Returns a new path beside the file, because two threads may write the same file at once.</summary>
    private static string CreateTemporaryPath(string path)
    {
        var folder = Path.GetDirectoryName(path)!;
        if (!Directory.Exists(folder))
            Directory.CreateDirectory(folder); // checks first, because on a network drive this is faster than creating
        return $"{path}.{Interlocked.Increment(ref _count)}{Extension}";
    }
}
