using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KivoChess.Engine;

/// <summary>
/// Small texts by key, in one file that is written at the end of the frame in which something changed. Main thread only.
/// </summary>
public sealed class TextStore
{
    private const int FramesUntilNextTry = 300;
    private static readonly JsonWriterOptions Readable = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Dictionary<string, string> _texts = [];
    private readonly Files _files;
    private readonly Log _log;
    private readonly string _path;
    private bool _changed;
    private bool _failed;
    private int _rest;          // frames until the next try after a failure

    public TextStore(Files files, Log log, string name = "store.json")
    {
        (_files, _log, _path) = (files, log, Path.Combine(files.Data, name));
        if (_files.Read(_path) is not { } bytes) return;
        try
        {
            using var json = JsonDocument.Parse(bytes);
            foreach (var entry in json.RootElement.EnumerateObject()) _texts[entry.Name] = entry.Value.GetString() ?? "";
        }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException)
        {
            _texts.Clear();
            MoveAside(damage);
        }
    }

    /// <summary>Null if the key is not there.</summary>
    public string? Get(string key) => _texts.GetValueOrDefault(key);
    public bool Has(string key) => _texts.ContainsKey(key);

    /// <summary>Null takes the key away.</summary>
    public void Set(string key, string? text)
    {
        if (text is null) Delete(key);
        else if (!_texts.TryGetValue(key, out var old) || old != text)
        {
            _texts[key] = text;
            _changed = true;
        }
    }

    public void Delete(string key) => _changed |= _texts.Remove(key);

    public void Clear()
    {
        _changed |= _texts.Count > 0;
        _texts.Clear();
    }

    /// <summary>Writes what has changed. On a full disk it says so once, keeps everything, and tries again every few seconds.</summary>
    public void Flush()
    {
        if (!_changed || --_rest > 0) return;
        try
        {
            _files.Write(_path, ToJson());
            _changed = _failed = false;
            _rest = 0;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            if (!_failed) _log.Error(problem, _path);
            _failed = true;
            _rest = FramesUntilNextTry;
        }
    }

    private ReadOnlySpan<byte> ToJson()
    {
        var bytes = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(bytes, Readable))
        {
            json.WriteStartObject();
            foreach (var (key, text) in _texts) json.WriteString(key, text);
            json.WriteEndObject();
        }
        return bytes.WrittenSpan;
    }

    private void MoveAside(Exception damage)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{_path}.damaged{number}").First(path => !File.Exists(path));
        File.Move(_path, aside);
        _log.Error($"The store was damaged and starts empty; the old file is {aside} ({damage.Message})");
    }
}
