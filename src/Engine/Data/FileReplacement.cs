namespace KivoChess.Engine;

/// <summary>
/// A new version of a file, written beside the old one. <see cref="Commit"/> puts it into the old one's place in one step;
/// closed without that, it leaves nothing behind.
/// </summary>
internal sealed class FileReplacement : FileStream
{
    public const string Ending = ".new";

    private static int _count;
    private readonly string _path;
    private bool _committed;

    /// <summary>Makes missing folders.</summary>
    public FileReplacement(string path) : base(Neighbour(path), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0) => _path = path;

    /// <param name="flushes">Without this the system may rename first and write later, and a power cut leaves an empty file.</param>
    public void Commit(bool flushes = true)
    {
        if (flushes) Flush(flushToDisk: true);
        _committed = true;
        Close();
        try { File.Move(Name, _path, overwrite: true); }
        catch { File.Delete(Name); throw; }
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        if (disposing && !_committed) File.Delete(Name);
    }

    /// <summary>Two threads may write one file at the same time, so each gets a neighbour of its own.</summary>
    private static string Neighbour(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return $"{path}.{Interlocked.Increment(ref _count)}{Ending}";
    }
}
