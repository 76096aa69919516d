using System.Text.Encodings.Web;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// One JSON object a line, the newest last. A full file takes the place of the one before it, so two of them hold the
/// latest records and never more than that.
/// </summary>
internal sealed class RecordFile(World world, string folder, string name, int mostBytes = 1024 * 1024)
{
    private static readonly JsonWriterOptions _readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Lock _lock = new();
    private bool _hasFailed;

    private string Newest => Path.Combine(folder, name + ".jsonl");
    private string Older => Path.Combine(folder, $"older-{name}.jsonl");

    /// <summary>Callable from any thread. What cannot be written is lost, and one line in the log says so.</summary>
    public void Add(Action<Utf8JsonWriter> write)
    {
        using var line = new MemoryStream();
        using (var json = new Utf8JsonWriter(line, _readable))
        {
            json.WriteStartObject();
            json.WriteString("time", world.Clock.Utc);
            write(json);
            json.WriteEndObject();
        }
        line.WriteByte((byte)'\n');
        lock (_lock)
        {
            try
            {
                Directory.CreateDirectory(folder);
                if (File.Exists(Newest) && new FileInfo(Newest).Length + line.Length > mostBytes) File.Move(Newest, Older, overwrite: true);
                using var file = new FileStream(Newest, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
                line.WriteTo(file);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                if (!_hasFailed) world.Log.Warn($"{Newest} cannot be written: {problem.Message}");
                _hasFailed = true;
            }
        }
    }

    public void Delete()
    {
        lock (_lock)
        {
            try
            {
                File.Delete(Newest);
                File.Delete(Older);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { world.Log.Error(problem, Newest); }
        }
    }
}
