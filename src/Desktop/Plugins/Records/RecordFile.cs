using System.Text.Encodings.Web;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// One JSON object a line, the newest last. A full file takes the place of the one before it, so two of them hold the
/// latest records and never more than that.
/// </summary>
internal sealed class RecordFile
{
    private static readonly JsonWriterOptions _jsonOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly World _world;
    private readonly string _folder, _newestPath, _olderPath;
    private readonly int _maxBytes;
    private readonly Lock _diskLock = new();
    private readonly Queue<byte[]> _pendingLines = new();        // also the lock for itself
    private bool _hasFailed;

    public RecordFile(World world, string folder, string name, int maxBytes = 1024 * 1024)
    {
        (_world, _folder, _maxBytes) = (world, folder, maxBytes);
        (_newestPath, _olderPath) = (Path.Combine(folder, name + ".jsonl"), Path.Combine(folder, $"older-{name}.jsonl"));
        world.Files.Finishing += Write;
    }

    /// <summary>Callable from any thread, and leaves the disk to another one. What cannot be written is lost, and one line in the log says so.</summary>
    public void Add(Action<Utf8JsonWriter> write)
    {
        using var line = new MemoryStream();
        using (var json = new Utf8JsonWriter(line, _jsonOptions))
        {
            json.WriteStartObject();
            json.WriteString("time", _world.Clock.Utc);
            write(json);
            json.WriteEndObject();
        }
        line.WriteByte((byte)'\n');
        lock (_pendingLines)
        {
            _pendingLines.Enqueue(line.ToArray());
            if (_pendingLines.Count > 1) return;     // somebody is on the way
        }
        Task.Run(Write);
    }

    public void Delete()
    {
        lock (_diskLock)
        {
            lock (_pendingLines) _pendingLines.Clear();
            foreach (var path in (string[])[_newestPath, _olderPath])
            {
                try { File.Delete(path); }
                catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _world.Files.DeleteSoon(path); }      // as soon as whoever holds it lets go
            }
        }
    }

    private void Write()
    {
        lock (_diskLock)
        {
            byte[][] lines;
            lock (_pendingLines)
            {
                lines = [.. _pendingLines];
                _pendingLines.Clear();
            }
            try
            {
                foreach (var line in lines) Write(line);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                if (!_hasFailed) _world.Log.Warn($"{_newestPath} cannot be written: {problem.Message}");
                _hasFailed = true;
            }
        }
    }

    private void Write(byte[] line)
    {
        Directory.CreateDirectory(_folder);
        if (File.Exists(_newestPath) && new FileInfo(_newestPath).Length + line.Length > _maxBytes) File.Move(_newestPath, _olderPath, overwrite: true);
        using var file = new FileStream(_newestPath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
        file.Write(line);
    }
}
