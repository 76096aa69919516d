/*
 * Turns a header dictionary into log text with one line per header; a null dictionary gives the
 * word null, an empty one an empty text.
 */
using System.Text;

namespace KivoChess.Content;

public static class WebRequestHelper
{
    /// <summary>Returns the headers as a text for the log.</summary>
    public static string HeadersToString(IReadOnlyDictionary<string, string>? headers)
    {
        if (headers is null)
            return "null";
        var lines = new StringBuilder();
        foreach (var (key, value) in headers)
            lines.Append('|').Append(key).Append(" : ").Append(value).AppendLine("| ");
        return lines.ToString();
    }
}
