using System.Text;

namespace KivoChess.Content;

/// <summary>How a request ended.</summary>
/// <param name="Success">An answer came, and its status is below 400.</param>
/// <param name="Headers">Found by name in any case. After an error also "responseCode", the status as text. Null where nothing was answered in time.</param>
/// <param name="Bytes">The body, unpacked if it came packed.</param>
/// <param name="WebRequest">Null for a request that was refused.</param>
/// <param name="ClientTimedOut">The whole took too long, or the download stood still.</param>
/// <param name="ServerTimedOut">Not a single byte came in time.</param>
/// <param name="Code">The status; 0 without any answer, -1 for a refusal and for a download that was given up.</param>
public sealed record WebRequestResponse(
    bool Success, IReadOnlyDictionary<string, string>? Headers, byte[]? Bytes, WebRequest? WebRequest, bool ClientTimedOut, bool ServerTimedOut, long Code, string? Error)
{
    /// <summary>Networks that want a login first answer everything with a page, and call it a success. The service has heard nothing then.</summary>
    public bool IsHtmlPage => GetHeader("Content-Type").StartsWith("text/html", StringComparison.OrdinalIgnoreCase);

    public string GetText() => Bytes is null ? "" : Encoding.UTF8.GetString(Bytes);
    public string GetHeader(string key) => Headers?.GetValueOrDefault(key) ?? "";
}
