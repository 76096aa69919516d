/*
 * Builds the headers of one request and reads single values out of response headers. If the
 * request has content, AddContentType has to be called before BuildHeaders, because the content
 * type and the hash are added only when JSON is already stored. The two static readers report a
 * missing header through their result instead of throwing, and BackendErrorResponseController
 * relies on this to choose between its own delays and the time given by the service.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace KivoChess.Tournaments;

/// <summary>Creates the headers of one request. Empty ones are left out.</summary>
public sealed class RequestHeadersBuilder(HeadersInfo info, AppInfoProvider app)
{
    /// <summary>Content of the request as JSON, or null for a type of request without content.</summary>
    private string? _dataJson;

    /// <summary>
    /// The hash covers this exact text, so the body that is sent must match it character for
    /// character.
    /// </summary>
    public void AddContentType(string json) => _dataJson = json;

    public Dictionary<string, string> BuildHeaders()
    {
        Dictionary<string, string> headers = [];
        Add("X-Kivo-Euid", info.AuthToken);
        Add("X-Kivo-Eaid", app.AppId);
        Add("X-Kivo-Version", app.AppVersion);
        Add("user-agent", $"{app.AppId}/{app.AppVersion}");
        Add("X-Kivo-Ab", string.Join(',', app.ActualGroups));
        Add("X-Kivo-State", info.LastState);
        if (info.Reason != RequestReason.empty)
            Add("X-Kivo-Action", info.Reason.ToString());
        Add("X-Kivo-Tournament", info.TournamentId);
        // Leaves out both -1 (no error) and 0 (no response), so only real status codes such as 502
        // are reported.
        if (info.LastErrorCode > 0)
            Add("X-Kivo-Last-Error", LastError);
        if (_dataJson is not null)
        {
            Add("Content-Type", "application/json");
            Add("X-Kivo-Hash", CreateHash(info.LastState, _dataJson, info.AuthToken, app.Secret, app.AppId));
        }
        return headers;

        void Add(string name, string? value)
        {
            if (!string.IsNullOrEmpty(value))
                headers[name] = value;
        }
    }

    /// <summary>Returns a hash that proves that the request comes from the game and is complete.</summary>
    public static string CreateHash(string? state, string body, string token, string secret, string appId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(state + body + token + secret + appId)));

    public static bool RetrieveStringHeader(IReadOnlyDictionary<string, string>? headers, string key, out string value)
    {
        value = headers?.GetValueOrDefault(key) ?? "";
        return value.Length > 0;
    }

    /// <summary>
    /// A missing header and one that is not a whole number both give false, with value 0.
    /// </summary>
    public static bool RetrieveLongHeader(IReadOnlyDictionary<string, string>? headers, string key, out long value)
    {
        value = 0;
        return RetrieveStringHeader(headers, key, out var text)
            && long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
    }

    private string LastError
    {
        get
        {
            // Code 502 with the message "Bad Gateway" gives "502,Bad Gateway"; without a message
            // it is just "502".
            var code = info.LastErrorCode.ToString(CultureInfo.InvariantCulture);
            return string.IsNullOrEmpty(info.LastErrorMessage) ? code : $"{code},{info.LastErrorMessage}";
        }
    }
}
