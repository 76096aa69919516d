using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Writes the game's events into a file of the player's own.</summary>
internal sealed class AnalyticsPlugin(Records records) : NativePlugin
{
    private readonly Dictionary<string, string> _properties = [];

    public void AnalyticsSetProperty(string key, string value) => _properties[key] = value;
    public void AnalyticsRemoveProperty(string key) => _properties.Remove(key);

    /// <summary>Parameters that are no JSON are kept as a text, so that every line can be read.</summary>
    public void AnalyticsSendEvent(string name, string parameters) => records.AddEvent(line =>
    {
        line.WriteString("event", name);
        try
        {
            using var json = JsonDocument.Parse(parameters);
            line.WritePropertyName("parameters");
            json.RootElement.WriteTo(line);
        }
        catch (JsonException) { line.WriteString("unreadable", parameters); }
        if (_properties.Count == 0) return;
        line.WriteStartObject("always");
        foreach (var (key, value) in _properties) line.WriteString(key, value);
        line.WriteEndObject();
    });
}
