/*
 * Wraps texts in colour tags; the public methods differ only in the colour name that they pass to
 * Colored.
 */
namespace KivoChess.Core;

/// <summary>Adds colour tags to texts, for log viewers that support them.</summary>
public static class DebugStringExtension
{
    public static string Red(this string text) => Colored(text, "red");

    public static string Green(this string text) => Colored(text, "green");

    public static string Yellow(this string text) => Colored(text, "yellow");

    public static string Blue(this string text) => Colored(text, "blue");

    public static string Pink(this string text) => Colored(text, "magenta");

    /// <summary>
    /// A null text gives the two tags with nothing between them.
    /// </summary>
    private static string Colored(string text, string color) => $"<color={color}>{text}</color>";
}
