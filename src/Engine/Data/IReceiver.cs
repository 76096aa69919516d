namespace KivoChess.Engine;

/// <summary>Takes the body of a web answer. One receiver may serve several attempts, one after the other.</summary>
public interface IReceiver : IDisposable
{
    /// <summary>A fresh, empty place for a new attempt; what earlier attempts brought is forgotten.</summary>
    Stream StartAttempt();

    /// <summary>The attempt ended well: its whole answer is there, with a status from 200 to 299. Called on a worker thread.</summary>
    void CompleteAttempt(Stream attempt);

    /// <summary>What the last attempt brought, also with an error's status. Throws once the receiver is disposed.</summary>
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

/// <summary>Puts the answer into a file, which appears or changes only when the whole of it has arrived.</summary>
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
