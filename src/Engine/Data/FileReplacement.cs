namespace KivoChess.Engine;

/// <summary>
/// A new version of a file, written beside the old one. <see cref="Commit"/> puts it in the old one's place in one step;
/// without that, disposing throws it away.
/// </summary>
internal sealed class FileReplacement : IDisposable
{
    private readonly string _path;
    private readonly string _neighbour;
    private bool _committed;

    public FileReplacement(string path)
    {
        _path = path;
        // Two threads may write one file at the same time: each then needs a neighbour of its own.
        _neighbour = $"{path}.{Environment.CurrentManagedThreadId}.new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Stream = new FileStream(_neighbour, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
    }

    public FileStream Stream { get; }

    public void Commit()
    {
        // Without this the system may rename first and write later, and a power cut leaves an empty file.
        Stream.Flush(flushToDisk: true);
        Stream.Dispose();
        File.Move(_neighbour, _path, overwrite: true);
        _committed = true;
    }

    public void Dispose()
    {
        Stream.Dispose();
        if (!_committed) File.Delete(_neighbour);
    }
}
