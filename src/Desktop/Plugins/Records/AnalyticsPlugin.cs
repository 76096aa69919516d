using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Writes analytics events to a file on the player's computer.</summary>
internal sealed class AnalyticsPlugin(UsageRecords records) : NativePlugin
{
    private readonly Dictionary<string, string> _properties = [];

    public void AnalyticsSetProperty(string key, string value) => _properties[key] = value;

    public void AnalyticsRemoveProperty(string key) => _properties.Remove(key);

    /// <summary>
    /// Adds an event. Parameters that are not valid JSON are saved as text, so that the line stays readable.
    /// </summary>
    public void AnalyticsSendEvent(string name, string parameters) =>
        records.AddEvent(line =>
        {
            line.WriteString("event", name);
            try
            {
                using var json = JsonDocument.Parse(parameters);
                line.WritePropertyName("parameters");
                json.RootElement.WriteTo(line);
            }
            catch (JsonException)
            {
                line.WriteString("unreadable", parameters);
            }
            if (_properties.Count == 0)
                return;
            line.WriteStartObject("always");
            foreach (var (key, value) in _properties)
                line.WriteString(key, value);
            line.WriteEndObject();
        });
}
