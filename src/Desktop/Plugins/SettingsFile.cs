using System.Text;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Named values in a JSON file that people may edit, even while the game is running. The file may contain comments.
/// Missing values have the game's defaults, which are listed in a second file beside it. There is a backup copy only of
/// a file that the game itself has written, for example to save the player's consent.
/// </summary>
internal sealed class SettingsFile
{
    private static readonly JsonDocumentOptions _parseOptions = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    private readonly World _world;
    private readonly string _path;
    private readonly Dictionary<string, JsonElement> _defaults;
    private Dictionary<string, JsonElement> _values = [];
    private DateTime _readVersion;
    private string? _readError; // why the current content of the file cannot be read
    private byte[]? _savedByGame; // content of the file when the game has saved it last

    public SettingsFile(World world, string folder, string name)
    {
        _world = world;
        _path = Path.Combine(folder, name + ".json");
        var defaults = world.Assets.Load<byte[]>($"data/device/{name}.json");
        _defaults = Parse(defaults);
        var copy = Path.Combine(folder, name + "-defaults.json");
        if (_defaults.Count > 0 && !HasContent(copy, defaults))
            TryWrite(copy, defaults);
        if (!world.Files.Exists(_path))
            TryWrite(_path, "{\n}\n"u8.ToArray());
        ReadIfChanged();
    }

    public event Action? Changed;

    public bool Has(string name) => Get(name) is not null;

    public bool Flag(string name) => Get(name) is { ValueKind: JsonValueKind.True };

    public double Number(string name) =>
        Get(name) is { ValueKind: JsonValueKind.Number } number ? number.GetDouble() : 0;

    public string Text(string name) => Get(name) is { ValueKind: JsonValueKind.String } text ? text.GetString()! : "";

    /// <summary>Changes a value and saves the file.</summary>
    public void Set(string name, bool value)
    {
        using var json = JsonDocument.Parse(value ? "true" : "false");
        _values[name] = json.RootElement.Clone();
        if (_readError is not null)
            _world.Files.SetAside(_path, _readError);
        _readError = null;
        _world.Files.WriteSoon(_path, _savedByGame = ToBytes(_values, indented: true));
        _world.Log.Notify(Changed, static listener => listener());
    }

    /// <summary>Returns all values as JSON without comments.</summary>
    /// <param name="also">Additional values, which are used only if the file does not contain them.</param>
    public string ToJson(params (string Name, string Text)[] also)
    {
        var all = new Dictionary<string, JsonElement>(_defaults);
        foreach (var (name, value) in _values)
            all[name] = value;
        return Encoding.UTF8.GetString(ToBytes(all, indented: false, also));
    }

    public void ReadIfChanged() => ReadIfChanged(LastWriteTime);

    /// <summary>
    /// Reads the file if it has changed. If it cannot be read, this is logged, and the previous values stay.
    /// </summary>
    /// <param name="lastWriteTime">Current <see cref="LastWriteTime"/> of the file.</param>
    public void ReadIfChanged(DateTime lastWriteTime)
    {
        if (lastWriteTime == _readVersion)
            return;
        var isFirst = _readVersion == default;
        _readVersion = lastWriteTime;
        try
        {
            var bytes = _world.Files.Read(_path) ?? "{}"u8.ToArray();
            if (_savedByGame is not null && bytes.AsSpan().SequenceEqual(_savedByGame))
                return;
            _savedByGame = null;
            _values = Parse(bytes);
            _world.Files.UpdateCopy(_path, bytes);
        }
        catch (Exception problem)
            when (problem is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Uses the copy only at the start. Later, somebody may still be editing the file.
            if (isFirst && _world.Files.HasCopy(_path) && _world.Files.SetAside(_path, problem.Message))
            {
                _readVersion = default;
                ReadIfChanged();
                return;
            }
            _readError = problem.Message;
            _world.Log.Error($"{_path} cannot be read, so its previous values stay in use: {problem.Message}");
            return;
        }
        _readError = null;
        _world.Log.Notify(Changed, static listener => listener());
    }

    /// <summary>Time of the last change in UTC. Can be called from any thread.</summary>
    public DateTime LastWriteTime
    {
        get
        {
            try
            {
                return File.GetLastWriteTimeUtc(_path);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                return default;
            }
        }
    }

    private bool HasContent(string path, byte[] bytes)
    {
        try
        {
            return _world.Files.Read(path) is { } found && found.AsSpan().SequenceEqual(bytes);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private JsonElement? Get(string name) =>
        _values.TryGetValue(name, out var value) || _defaults.TryGetValue(name, out value) ? value : null;

    private static Dictionary<string, JsonElement> Parse(byte[] bytes)
    {
        // Reads from a stream, because the parser then skips a byte order mark.
        using var document = JsonDocument.Parse(new MemoryStream(bytes), _parseOptions);
        Dictionary<string, JsonElement> values = [];
        foreach (var value in document.RootElement.EnumerateObject())
            values[value.Name] = value.Value.Clone();
        return values;
    }

    private static byte[] ToBytes(
        Dictionary<string, JsonElement> values,
        bool indented,
        params (string Name, string Text)[] also
    )
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream, new() { Indented = indented }))
        {
            json.WriteStartObject();
            foreach (var (name, value) in values)
            {
                json.WritePropertyName(name);
                value.WriteTo(json);
            }
            foreach (var (name, text) in also)
                if (!values.ContainsKey(name))
                    json.WriteString(name, text);
            json.WriteEndObject();
        }
        return stream.ToArray();
    }

    /// <summary>
    /// Writes a file that only people read. Errors are logged, because the game does not need the file.
    /// </summary>
    private void TryWrite(string path, byte[] bytes)
    {
        try
        {
            _world.Files.Write(path, bytes);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _world.Log.Error(problem, path);
        }
    }
}
