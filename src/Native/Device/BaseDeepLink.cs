using System.Text.RegularExpressions;

namespace KivoChess.Native;

/// <summary>
/// A link into the game, such as "zuridozodududadoveza://tournaments?from=mail". All parts are converted to lower case.
/// </summary>
public partial class BaseDeepLink
{
    private const string SchemeSeparator = "://";

    /// <param name="text">A text for which <see cref="IsDeepLink"/> returns true.</param>
    protected BaseDeepLink(string text)
    {
        text = text.ToLowerInvariant();
        var colon = text.IndexOf(':', StringComparison.Ordinal);
        var rest = text[Math.Min(text.Length, colon + SchemeSeparator.Length)..];
        var question = rest.IndexOf('?', StringComparison.Ordinal);
        (UrlScheme, Target, Parameters) =
            question < 0
                ? (text[..colon], rest, null)
                : (text[..colon], rest[..question], ReadParameters(rest[(question + 1)..]));
    }

    public string UrlScheme { get; }
    public string Target { get; }

    /// <summary>Parameters of the link, or null if it has none. The value of a parameter can be null too.</summary>
    public IReadOnlyDictionary<string, string?>? Parameters { get; }

    /// <summary>Returns whether the text is a link into the game and not a web address.</summary>
    public static bool IsDeepLink(string? text) => text is not null && LinkRegex.IsMatch(text);

    /// <summary>
    /// Reads a link. Returns null if the text is no link into the game, or if its target is not supported.
    /// </summary>
    public static BaseDeepLink? ParseDeepLink(string? text, IReadOnlyCollection<string> supportedTargets) =>
        IsDeepLink(text) && new BaseDeepLink(text!) is var link && supportedTargets.Contains(link.Target) ? link : null;

    public bool TryGetParameter(string key, out string? value)
    {
        value = null;
        return Parameters?.TryGetValue(key, out value) == true;
    }

    public override string ToString() =>
        UrlScheme
        + SchemeSeparator
        + Target
        + string.Concat(
            (Parameters ?? new Dictionary<string, string?>()).Select(
                static (pair, i) => $"{(i == 0 ? '?' : '&')}{pair.Key}={pair.Value}"
            )
        );

    /// <summary>Returns the parameters. If a key occurs twice, the last value is used.</summary>
    private static Dictionary<string, string?>? ReadParameters(string text)
    {
        if (text.Length == 0)
            return null;
        Dictionary<string, string?> parameters = [];
        foreach (var part in text.Split('&'))
        {
            var equals = part.IndexOf('=', StringComparison.Ordinal);
            if (equals == 0)
                continue;
            var (key, value) = equals < 0 ? (part, "") : (part[..equals], part[(equals + 1)..]);
            parameters[key] = value.Length > 0 ? value : null;
        }
        return parameters;
    }

    // The scheme before "://" is matched backwards from there. A pattern that starts with it would be tried again from
    // each letter of a long word.
    [GeneratedRegex(@"(?<=[\w-[htps]]\w*)://.")]
    private static partial Regex LinkRegex { get; }
}
