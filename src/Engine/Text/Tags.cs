using System.Globalization;

namespace KivoChess.Engine;

/// <summary>What tags say about a piece of text. Where they say nothing, the label's own values hold.</summary>
internal readonly record struct TextLook(Color? Color, float? Alpha, float? Size);

/// <summary>
/// Follows a text through its tags: &lt;color=#RRGGBB[AA]&gt;, &lt;alpha=#AA&gt; and &lt;size=N&gt;. The end of a tag brings back
/// what was before it. Anything else in angle brackets is text.
/// </summary>
internal sealed class Tags
{
    /// <summary>Larger than any screen, so that a wrong number does not ask for glyphs of gigabytes.</summary>
    public const float MaxSize = 1000;

    private const int MaxTagLength = 24;

    private readonly Stack<Color?> _colors = new();
    private readonly Stack<float?> _alphas = new();
    private readonly Stack<float?> _sizes = new();

    public TextLook Look { get; private set; }

    /// <summary>The length of the tag at the beginning of <paramref name="text"/>, after taking over what it says; 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text[..Math.Min(text.Length, MaxTagLength)].IndexOf('>');
        if (text[0] != '<' || end < 0) return 0;
        return Apply(text[1..end]) ? end + 1 : 0;
    }

    private bool Apply(ReadOnlySpan<char> tag)
    {
        switch (tag)
        {
            case "/color":
                Look = Look with { Color = RestorePrevious(_colors) };
                return true;
            case "/alpha":
                Look = Look with { Alpha = RestorePrevious(_alphas) };
                return true;
            case "/size":
                Look = Look with { Size = RestorePrevious(_sizes) };
                return true;
        }
        if (tag.StartsWith("color=#") && Color.TryParse(tag[7..], out var color))
        {
            _colors.Push(Look.Color);
            Look = Look with { Color = color };
            return true;
        }
        if (tag.StartsWith("alpha=#") && tag.Length == 9 && byte.TryParse(tag[7..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var alpha))
        {
            _alphas.Push(Look.Alpha);
            Look = Look with { Alpha = alpha / 255f };
            return true;
        }
        if (tag.StartsWith("size=") && float.TryParse(tag[5..], NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var size) && size is > 0 and <= MaxSize)
        {
            _sizes.Push(Look.Size);
            Look = Look with { Size = size };
            return true;
        }
        return false;
    }

    /// <summary>An end without a beginning is a tag too: it says nothing.</summary>
    private static T? RestorePrevious<T>(Stack<T?> previous) where T : struct => previous.TryPop(out var value) ? value : null;
}
