using System.Globalization;
using System.Text.RegularExpressions;

namespace KivoChess.LiveOps;

public enum LiveOpsDeeplinkType { any = 0, themed = 1, universal = 2 }

/// <summary>A link that may lead to an event: "scheme://liveops?eventid=12". Capitals don't count.</summary>
public sealed partial class LiveOpsDeeplink
{
    private const string EventType = "eventtype", EventId = "eventid";

    private LiveOpsDeeplink(string scheme, string target, Dictionary<string, string?>? parameters) => (UrlScheme, Target, Parameters) = (scheme, target, parameters);

    public string UrlScheme { get; }
    public string Target { get; }

    /// <summary>Null for a link without any. A name alone has no value.</summary>
    public IReadOnlyDictionary<string, string?>? Parameters { get; }

    public bool IsLiveOpsLink => Target is "liveops" or "universal";

    /// <summary>Ordinary web links are none.</summary>
    public static bool IsValid(string? deeplink) => deeplink is not null && ValidityPattern().IsMatch(deeplink);

    public static LiveOpsDeeplink? Parse(string? deeplink)
    {
        if (!IsValid(deeplink)) return null;
        var link = deeplink!.ToLowerInvariant();
        var schemeEnd = link.IndexOf("://", StringComparison.Ordinal);
        var rest = link[(schemeEnd + 3)..];
        var query = rest.IndexOf('?', StringComparison.Ordinal);
        return query < 0 ? new(link[..schemeEnd], rest, null) : new(link[..schemeEnd], rest[..query], GetDeeplinkParameters(rest[(query + 1)..]));
    }

    /// <summary>Of a name that comes twice, the last value holds. Null for an empty text.</summary>
    public static Dictionary<string, string?>? GetDeeplinkParameters(string parametersStr)
    {
        if (parametersStr.Length == 0) return null;
        Dictionary<string, string?> parameters = [];
        foreach (var piece in parametersStr.Split('&'))
        {
            var sign = piece.IndexOf('=', StringComparison.Ordinal);
            if (sign == 0) continue;
            var hasValue = sign > 0 && sign < piece.Length - 1;
            parameters[sign > 0 ? piece[..sign] : piece] = hasValue ? piece[(sign + 1)..] : null;
        }
        return parameters;
    }

    public bool IsParameter(string key, out string? value)
    {
        value = null;
        return Parameters?.TryGetValue(key, out value) == true;
    }

    public bool IsEventTypeParameter(out LiveOpsDeeplinkType value)
    {
        value = LiveOpsDeeplinkType.any;
        return IsParameter(EventType, out var text) && Enum.TryParse(text, out value);
    }

    public bool IsEventIdParameter(out int value)
    {
        value = 0;
        return IsParameter(EventId, out var text) && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);
    }

    public override string ToString() =>
        $"{UrlScheme}://{Target}{string.Concat((Parameters ?? new Dictionary<string, string?>()).Select((pair, i) => $"{(i == 0 ? '?' : '&')}{pair.Key}={pair.Value}"))}";

    [GeneratedRegex(@"(?![https?])\w+:\/\/.+")]
    private static partial Regex ValidityPattern();
}
