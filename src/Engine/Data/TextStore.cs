using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KivoChess.Engine;

/// <summary>
/// Saves small texts by key in one file, which is written after each frame with changes. If the file cannot be read,
/// its copy is used. Without a copy the store starts empty. Main thread only.
/// </summary>
public sealed class TextStore
{
    /// <summary>
    /// Key under which the file's own name is saved. A failing disk may return the content of another file, which is
    /// noticed by this name.
    /// </summary>
    private const string NameKey = "";

    private static readonly JsonWriterOptions IndentedJson = new()
    {
        Indented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly Dictionary<string, string> _texts;
    private readonly Files _files;
    private readonly string _path;
    private bool _hasChanges;

    public TextStore(Files files, string name = "store.json")
    {
        _files = files;
        _path = Path.Combine(files.Data, name);
        _texts = files.Read(_path, Read) ?? [];
    }

    private string Name => Path.GetFileName(_path);

    /// <summary>Returns the text, or null if there is none.</summary>
    public string? Get(string key) => _texts.GetValueOrDefault(key);

    public bool Has(string key) => _texts.ContainsKey(key);

    /// <summary>Sets a text, or deletes it if it is null.</summary>
    public void Set(string key, string? text)
    {
        if (text is null)
            Delete(key);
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

    /// <summary>Starts to write the texts if any have changed.</summary>
    public void Flush()
    {
        if (!_hasChanges)
            return;
        _hasChanges = false;
        WriteSoon(_texts.ToArray());
    }

    private Dictionary<string, string> Read(byte[] bytes)
    {
        using var json = JsonDocument.Parse(bytes);
        Dictionary<string, string> texts = [];
        foreach (var entry in json.RootElement.EnumerateObject())
            texts[entry.Name] = entry.Value.GetString() ?? "";
        if (texts.Remove(NameKey, out var name) && name != Name)
            throw new InvalidDataException($"it contains the texts of {name}");
        // An empty file without its own name is damaged: files of this version contain their name, and files that were
        // written by hand or by earlier versions contain at least one text.
        return name is null && texts.Count == 0 && _files.HasCopy(_path)
            ? throw new InvalidDataException("it is empty")
            : texts;
    }

    /// <summary>
    /// Converts the texts to JSON on another thread, because after a year there can be hundreds of kilobytes, too much
    /// for one frame.
    /// </summary>
    private void WriteSoon(KeyValuePair<string, string>[] texts) => _files.WriteSoon(_path, () => ToJson(Name, texts));

    private static byte[] ToJson(string name, KeyValuePair<string, string>[] texts)
    {
        var bytes = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(bytes, IndentedJson))
        {
            json.WriteStartObject();
            json.WriteString(NameKey, name);
            foreach (var (key, text) in texts)
                json.WriteString(key, text);
            json.WriteEndObject();
        }
        return bytes.WrittenSpan.ToArray();
    }
}
