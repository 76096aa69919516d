using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KivoChess.Engine;

/// <summary>
/// Small texts by key, in one file that is written after each frame in which something changed. Main thread only. A file that
/// cannot be read is set aside, and its copy counts; without one the store starts empty.
/// </summary>
public sealed class TextStore
{
    /// <summary>Says whose texts these are: a failing disk may put one file's content into another.</summary>
    private const string NameKey = "";

    private static readonly JsonWriterOptions IndentedJson = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Dictionary<string, string> _texts;
    private readonly Files _files;
    private readonly string _path;
    private bool _hasChanges;

    public TextStore(Files files, string name = "store.json")
    {
        (_files, _path) = (files, Path.Combine(files.Data, name));
        _texts = files.Read(_path, Read) ?? [];
    }

    private string Name => Path.GetFileName(_path);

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
            _hasChanges = true;
        }
    }

    public void Delete(string key) => _hasChanges |= _texts.Remove(key);

    public void Clear()
    {
        _hasChanges |= _texts.Count > 0;
        _texts.Clear();
    }

    /// <summary>Hands over to the disk what has changed.</summary>
    public void Flush()
    {
        if (!_hasChanges) return;
        _hasChanges = false;
        WriteSoon(_texts.ToArray());
    }

    private Dictionary<string, string> Read(byte[] bytes)
    {
        using var json = JsonDocument.Parse(bytes);
        Dictionary<string, string> texts = [];
        foreach (var entry in json.RootElement.EnumerateObject()) texts[entry.Name] = entry.Value.GetString() ?? "";
        if (texts.Remove(NameKey, out var name) && name != Name) throw new InvalidDataException($"it is {name}");
        // People and earlier versions name no store, but neither writes an empty one.
        return name is null && texts.Count == 0 && _files.HasCopy(_path) ? throw new InvalidDataException("it is empty") : texts;
    }

    /// <summary>The texts of a year are hundreds of kilobytes: too much to write out between two pictures.</summary>
    private void WriteSoon(KeyValuePair<string, string>[] texts) => _files.WriteSoon(_path, () => ToJson(Name, texts));

    private static byte[] ToJson(string name, KeyValuePair<string, string>[] texts)
    {
        var bytes = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(bytes, IndentedJson))
        {
            json.WriteStartObject();
            json.WriteString(NameKey, name);
            foreach (var (key, text) in texts) json.WriteString(key, text);
            json.WriteEndObject();
        }
        return bytes.WrittenSpan.ToArray();
    }
}
