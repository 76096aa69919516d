namespace KivoChess.Engine;

/// <summary>
/// Receives the body of a web response. One receiver can be used for several tries, one after the other.
/// </summary>
public interface IReceiver : IDisposable
{
    /// <summary>Returns an empty stream for a new try. The data of earlier tries is discarded.</summary>
    Stream StartAttempt();

    /// <summary>Called on a worker thread when a complete response with a status from 200 to 299 has arrived.</summary>
    void CompleteAttempt(Stream attempt);

    /// <summary>
    /// Body of the last response, also of one with an error status. Throws if the receiver is disposed.
    /// </summary>
    byte[] Data { get; }
}

public sealed class MemoryReceiver : IReceiver
{
    private MemoryStream _last = new();
    private bool _disposed;

    public byte[] Data
    {
        get
        {
            ObjectDisposedException.ThrowIf(_disposed, this);
            return _last.ToArray();
        }
    }

    public Stream StartAttempt() => _last = new();

    public void CompleteAttempt(Stream attempt) { }

    public void Dispose() => _disposed = true;
}

/// <summary>Writes the response to a file, which is created or replaced only when the response is complete.</summary>
public sealed class FileReceiver(string path) : IReceiver
{
    private readonly string _path = Path.GetFullPath(path);
    private bool _disposed;

    public byte[] Data
    {
        get
        {
            ObjectDisposedException.ThrowIf(_disposed, this);
            return [];
        }
    }

    public Stream StartAttempt() => new FileReplacement(_path);

    public void CompleteAttempt(Stream attempt) => ((FileReplacement)attempt).Commit();

    public void Dispose() => _disposed = true;
}
