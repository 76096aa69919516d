namespace KivoChess.Native;

public sealed record KivoUrl(string Key, string Value);

/// <summary>A message some of whose words are links.</summary>
public sealed class KivoTextWithLinks(string message = "", KivoUrl[]? urls = null)
{
    /// <summary>The first place of each link's text is marked, as in "read the &lt;a&gt;terms&lt;/a&gt;".</summary>
    public string Message
    {
        get
        {
            var text = message;
            foreach (var url in urls ?? [])
            {
                var link = url.Value.Trim();
                var at = text.IndexOf(link, StringComparison.Ordinal);
                if (at >= 0 && link.Length > 0) text = $"{text[..at]}<a>{link}</a>{text[(at + link.Length)..]}";
            }
            return text;
        }
    }

    public string[] Urls => [.. (urls ?? []).Select(url => url.Key)];
}
