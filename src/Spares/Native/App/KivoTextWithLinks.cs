namespace KivoChess.Native;

public sealed record KivoUrl(string Key, string Value);

/// <summary>A message in which some words are links.</summary>
public sealed class KivoTextWithLinks(string message = "", KivoUrl[]? urls = null)
{
    /// <summary>
    /// The message with a tag around the first occurrence of each link, such as "read the &lt;a&gt;terms&lt;/a&gt;".
    /// </summary>
    public string Message
    {
        get
        {
            var text = message;
            foreach (var url in urls ?? [])
            {
                var link = url.Value.Trim();
                var at = text.IndexOf(link, StringComparison.Ordinal);
                if (at >= 0 && link.Length > 0)
                    text = $"{text[..at]}<a>{link}</a>{text[(at + link.Length)..]}";
            }
            return text;
        }
    }

    public string[] Urls => [.. (urls ?? []).Select(url => url.Key)];
}
