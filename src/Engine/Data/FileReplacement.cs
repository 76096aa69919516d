namespace KivoChess.Engine;

/// <summary>
/// A new version of a file, written beside the old one. <see cref="Commit"/> puts it into the old one's place in one step;
/// closed without that, it leaves nothing behind.
/// </summary>
internal sealed class FileReplacement : FileStream
{
    public const string Extension = ".new";

    private const int MaxTries = 20;

    private static int _count;
    private readonly string _path;
    private bool _committed;

    /// <summary>Makes missing folders.</summary>
    public FileReplacement(string path) : base(CreateTemporaryPath(path), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0) => _path = path;

    /// <param name="flushes">Without this the system may rename first and write later, and a power cut leaves an empty file.</param>
    public void Commit(bool flushes = true)
    {
        if (flushes) Flush(flushToDisk: true);
        _committed = true;
        Close();
        try { ReplaceOldFile(); }
        catch { File.Delete(Name); throw; }
    }

    /// <summary>On Windows a file keeps its name while somebody has it open. Those who look into every new one, such as virus scanners, are soon done.</summary>
    private void ReplaceOldFile()
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(Name, _path, overwrite: true);
                return;
            }
            catch (Exception problem) when (OperatingSystem.IsWindows() && tries < MaxTries && problem is IOException or UnauthorizedAccessException) { Thread.Sleep(10); }
        }
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        if (disposing && !_committed) File.Delete(Name);
    }

    /// <summary>Two threads may write one file at the same time, so each gets a neighbour of its own.</summary>
    private static string CreateTemporaryPath(string path)
    {
        var folder = Path.GetDirectoryName(path)!;
        if (!Directory.Exists(folder)) Directory.CreateDirectory(folder);       // a network drive answers the question sooner than the wish
        return $"{path}.{Interlocked.Increment(ref _count)}{Extension}";
    }
}
