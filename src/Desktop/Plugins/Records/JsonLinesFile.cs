using System.Text.Encodings.Web;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// A file with one JSON object on each line, the newest last. When the file is full, it replaces the previous one, so
/// that there are never more than two.
/// </summary>
internal sealed class JsonLinesFile
{
    private static readonly JsonWriterOptions _jsonOptions = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly World _world;
    private readonly string _folder;
    private readonly string _newestPath;
    private readonly string _olderPath;
    private readonly int _maxBytes;
    private readonly Lock _diskLock = new();
    private readonly Queue<byte[]> _pendingLines = new(); // is also used as a lock for its own content
    private bool _hasFailed;

    public JsonLinesFile(World world, string folder, string name, int maxBytes = 1024 * 1024)
    {
        _world = world;
        _folder = folder;
        _maxBytes = maxBytes;
        _newestPath = Path.Combine(folder, name + ".jsonl");
        _olderPath = Path.Combine(folder, $"older-{name}.jsonl");
        world.Files.SaveRequested += Write;
    }

    /// <summary>
    /// Adds a line, which is written on another thread. Can be called from any thread. If writing fails, the line is
    /// lost, and the first error is logged.
    /// </summary>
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
            if (_pendingLines.Count > 1)
                return; // another thread is already writing the lines
        }
        Task.Run(Write);
    }

    public void Delete()
    {
        lock (_diskLock)
        {
            lock (_pendingLines)
                _pendingLines.Clear();
            foreach (var path in (string[])[_newestPath, _olderPath])
            {
                try
                {
                    File.Delete(path);
                }
                catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
                {
                    // Tries again later, because another program may be using the file.
                    _world.Files.DeleteSoon(path);
                }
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
                foreach (var line in lines)
                    Write(line);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                if (!_hasFailed)
                    _world.Log.Warn($"{_newestPath} cannot be written, so some records are lost: {problem.Message}");
                _hasFailed = true;
            }
        }
    }

    private void Write(byte[] line)
    {
        Directory.CreateDirectory(_folder);
        if (File.Exists(_newestPath) && new FileInfo(_newestPath).Length + line.Length > _maxBytes)
            File.Move(_newestPath, _olderPath, overwrite: true);
        using var file = new FileStream(_newestPath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
        file.Write(line);
    }
}
