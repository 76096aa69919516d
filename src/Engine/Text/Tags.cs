using System.Globalization;

namespace KivoChess.Engine;

/// <summary>Colour, opacity and size from tags. Null means the label's own value.</summary>
internal readonly record struct TextLook(Color? Color, float? Alpha, float? Size);

/// <summary>
/// Reads the tags in a text: &lt;color=#RRGGBB[AA]&gt;, &lt;alpha=#AA&gt; and &lt;size=N&gt;. An end tag restores the
/// previous value. Anything else in angle brackets is text.
/// </summary>
internal sealed class Tags
{
    /// <summary>
    /// Maximum size, larger than any screen. Without a limit, a wrong number could need gigabytes for one glyph.
    /// </summary>
    public const float MaxSize = 1000;

    private const int MaxTagLength = 24;

    private readonly Stack<Color?> _colors = new();
    private readonly Stack<float?> _alphas = new();
    private readonly Stack<float?> _sizes = new();

    public TextLook Look { get; private set; }

    /// <summary>
    /// Applies the tag at the start of <paramref name="text"/> and returns its length, or 0 if there is no tag.
    /// </summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text[..Math.Min(text.Length, MaxTagLength)].IndexOf('>');
        if (text[0] != '<' || end < 0)
            return 0;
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
        if (
            tag.StartsWith("alpha=#")
            && tag.Length == 9
            && byte.TryParse(tag[7..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var alpha)
        )
        {
            _alphas.Push(Look.Alpha);
            Look = Look with { Alpha = alpha / 255f };
            return true;
        }
        if (
            tag.StartsWith("size=")
            && float.TryParse(tag[5..], NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var size)
            && size is > 0 and <= MaxSize
        )
        {
            _sizes.Push(Look.Size);
            Look = Look with { Size = size };
            return true;
        }
        return false;
    }

    /// <summary>
    /// Returns the value before the tag. An end tag without a start is removed from the text too, and restores the
    /// label's value.
    /// </summary>
    private static T? RestorePrevious<T>(Stack<T?> previous)
        where T : struct => previous.TryPop(out var value) ? value : null;
}
