using System.Text;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Named values in a JSON file that people may edit, also while the game runs. What it leaves out has the value that
/// ships with the game; a file with all of those lies beside it to be looked at. Comments are allowed.
/// </summary>
internal sealed class EditableFile
{
    private static readonly JsonDocumentOptions _lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private readonly World _world;
    private readonly string _path;
    private readonly Dictionary<string, JsonElement> _shipped;
    private Dictionary<string, JsonElement> _values;
    private DateTime _readAt;

    public EditableFile(World world, string folder, string name)
    {
        (_world, _path) = (world, Path.Combine(folder, name + ".json"));
        var shipped = world.Assets.Load<byte[]>($"data/device/{name}.json");
        _values = _shipped = Parse(shipped);
        Write(Path.Combine(folder, name + "-defaults.json"), shipped);
        if (!File.Exists(_path)) Write(_path, "{\n}\n"u8);
        ReadIfChanged();
    }

    public event Action? Changed;

    public bool Flag(string name) => Get(name) is { ValueKind: JsonValueKind.True };
    public double Number(string name) => Get(name) is { ValueKind: JsonValueKind.Number } number ? number.GetDouble() : 0;
    public string Text(string name) => Get(name) is { ValueKind: JsonValueKind.String } text ? text.GetString()! : "";

    /// <summary>All values as strict JSON.</summary>
    /// <param name="also">Goes in unless the file says something else.</param>
    public string ToJson(params (string Name, string Text)[] also)
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream))
        {
            json.WriteStartObject();
            foreach (var (name, value) in _values)
            {
                json.WritePropertyName(name);
                value.WriteTo(json);
            }
            foreach (var (name, text) in also)
                if (!_values.ContainsKey(name)) json.WriteString(name, text);
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    /// <summary>A file that cannot be read is reported, and what was read last stays.</summary>
    public void ReadIfChanged()
    {
        var written = File.GetLastWriteTimeUtc(_path);
        if (written == _readAt) return;
        _readAt = written;
        try
        {
            var values = new Dictionary<string, JsonElement>(_shipped);
            foreach (var (name, value) in Parse(_world.Files.Read(_path) ?? "{}"u8.ToArray())) values[name] = value;
            _values = values;
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            _world.Log.Error($"{_path} cannot be read and is left out: {problem.Message}");
            return;
        }
        _world.Log.Notify(Changed, static listener => listener());
    }

    private JsonElement? Get(string name) => _values.TryGetValue(name, out var value) ? value : null;

    private static Dictionary<string, JsonElement> Parse(byte[] bytes)
    {
        using var document = JsonDocument.Parse(bytes, _lenient);
        Dictionary<string, JsonElement> values = [];
        foreach (var value in document.RootElement.EnumerateObject()) values[value.Name] = value.Value.Clone();
        return values;
    }

    private void Write(string path, ReadOnlySpan<byte> bytes)
    {
        try { _world.Files.Write(path, bytes); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _world.Log.Error(problem, path); }
    }
}
