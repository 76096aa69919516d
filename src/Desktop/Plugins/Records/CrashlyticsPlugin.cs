using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Writes errors that did not end the game to a file, together with the log messages that the game has sent before the
/// error.
/// </summary>
internal sealed class CrashlyticsPlugin(UsageRecords records) : NativePlugin
{
    private const int MaxNotes = 64;

    private readonly Dictionary<string, string> _values = [];
    private readonly Queue<string> _notes = [];

    public void LogToFirebase(string text)
    {
        if (_notes.Count == MaxNotes)
            _notes.Dequeue();
        _notes.Enqueue(text);
    }

    public void SetFirebaseCustomValue(string key, string value) => _values[key] = value;

    /// <param name="stack">The stack trace, with one call on each line.</param>
    public void LogEngineException(string message, string stack) =>
        records.AddCrash(line =>
        {
            line.WriteString("error", message);
            WriteTexts("stack", stack.Split('\n', StringSplitOptions.RemoveEmptyEntries));
            if (_notes.Count > 0)
                WriteTexts("notes", _notes);
            _notes.Clear();
            if (_values.Count == 0)
                return;
            line.WriteStartObject("values");
            foreach (var (key, value) in _values)
                line.WriteString(key, value);
            line.WriteEndObject();

            void WriteTexts(string name, IEnumerable<string> texts)
            {
                line.WriteStartArray(name);
                foreach (var text in texts)
                    line.WriteStringValue(text);
                line.WriteEndArray();
            }
        });
}
