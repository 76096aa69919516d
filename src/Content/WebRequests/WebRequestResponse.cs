using System.Text;

namespace KivoChess.Content;

/// <summary>Result of a request.</summary>
/// <param name="Success">Whether there was a response with a status below 400.</param>
/// <param name="Headers">
/// Headers of the response. Their names are not case-sensitive. After an error, "responseCode" contains the status.
/// Null if there was no response in time.
/// </param>
/// <param name="Bytes">Decompressed content of the response.</param>
/// <param name="WebRequest">Handle of the request, or null if it was refused.</param>
/// <param name="ClientTimedOut">Whether the whole request took too long, or the download stopped.</param>
/// <param name="ServerTimedOut">Whether no byte was received in time.</param>
/// <param name="Code">Status code. 0 if there was no response, -1 if the request was refused or given up.</param>
public sealed record WebRequestResponse(
    bool Success,
    IReadOnlyDictionary<string, string>? Headers,
    byte[]? Bytes,
    WebRequest? WebRequest,
    bool ClientTimedOut,
    bool ServerTimedOut,
    long Code,
    string? Error
)
{
    /// <summary>
    /// Whether the response is an HTML page. Networks that require a login return one for every request, so the service
    /// has not received it.
    /// </summary>
    public bool IsHtmlPage => GetHeader("Content-Type").StartsWith("text/html", StringComparison.OrdinalIgnoreCase);

    public string GetText() => Bytes is null ? "" : Encoding.UTF8.GetString(Bytes);

    public string GetHeader(string key) => Headers?.GetValueOrDefault(key) ?? "";
}
