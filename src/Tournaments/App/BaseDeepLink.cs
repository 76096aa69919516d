/*
 * Splits a link into scheme, target and parameters, and accepts it only if the caller supports its
 * target. Callers start at ParseDeepLink, since the constructor is private. It tests the text with
 * the Link pattern, cuts it apart and passes what follows "?" to GetDeeplinkParameters. The values
 * are then read with TryGetParameter.
 */
using System.Text.RegularExpressions;

namespace KivoChess.Tournaments;

/// <summary>A link into the game, such as "kivochess://tournaments?from=mail".</summary>
public sealed partial class BaseDeepLink
{
    private const string AfterScheme = "://";

    private BaseDeepLink(string scheme, string target, Dictionary<string, string?>? parameters, IReadOnlyCollection<string> supportedTargets) =>
        (UrlScheme, Target, Parameters, SupportedTargets) = (scheme, target, parameters, supportedTargets);

    public string UrlScheme { get; }
    public string Target { get; }
    public IReadOnlyCollection<string> SupportedTargets { get; }
    public bool IsTargetDeepLink => SupportedTargets.Contains(Target);

    /// <summary>Null for a link without "?".</summary>
    public IReadOnlyDictionary<string, string?>? Parameters { get; }

    /// <summary>Web addresses are none.</summary>
    public static bool IsDeepLink(string? text) => text is not null && Link.IsMatch(text);

    /// <summary>Null for a link to somewhere else. Everything in it is read in small letters.</summary>
    public static BaseDeepLink? ParseDeepLink(string? text, IReadOnlyCollection<string> supportedTargets)
    {
        // Past this check the text contains "://", so the search for the colon cannot return -1.
        if (!IsDeepLink(text)) return null;
        text = text!.ToLowerInvariant();
        var colon = text.IndexOf(':', StringComparison.Ordinal);
        var rest = text[Math.Min(text.Length, colon + AfterScheme.Length)..];
        var question = rest.IndexOf('?', StringComparison.Ordinal);
        var target = question < 0 ? rest : rest[..question];
        var link = new BaseDeepLink(text[..colon], target, question < 0 ? null : GetDeeplinkParameters(rest[(question + 1)..]), supportedTargets);
        // The target is in small letters by now, so a supported target with a capital letter
        // matches only if the collection itself ignores case.
        return link.IsTargetDeepLink ? link : null;
    }

    /// <summary>Of a key that comes twice, the last value counts.</summary>
    public static Dictionary<string, string?>? GetDeeplinkParameters(string text)
    {
        if (text.Length == 0) return null;
        Dictionary<string, string?> parameters = [];
        // "from=mail&flag&x=&=1" gives "mail" for "from" and null for "flag" and "x". "=1" has no
        // key and is skipped.
        foreach (var part in text.Split('&'))
        {
            var equals = part.IndexOf('=', StringComparison.Ordinal);
            if (equals == 0) continue;
            var (key, value) = equals < 0 ? (part, "") : (part[..equals], part[(equals + 1)..]);
            parameters[key] = value.Length > 0 ? value : null;
        }
        return parameters;
    }

    /// <summary>
    /// True with a null value means that the key is there without a value. Keys have to be passed
    /// in small letters.
    /// </summary>
    public bool TryGetParameter(string key, out string? value)
    {
        value = null;
        return Parameters?.TryGetValue(key, out value) == true;
    }

    /// <summary>
    /// A key without a value comes back with "=", so "?flag" becomes "?flag=".
    /// </summary>
    public override string ToString() =>
        UrlScheme + AfterScheme + Target + string.Concat((Parameters ?? new Dictionary<string, string?>()).Select(static (pair, i) => $"{(i == 0 ? '?' : '&')}{pair.Key}={pair.Value}"));

    [GeneratedRegex(@"(?![https?])\w+:\/\/.+")]
    private static partial Regex Link { get; }
}
