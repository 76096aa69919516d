namespace KivoChess.Core;

/// <summary>Colours for texts in the log, for readers that show them.</summary>
public static class DebugStringExtension
{
    public static string Red(this string text) => Colored(text, "red");
    public static string Green(this string text) => Colored(text, "green");
    public static string Yellow(this string text) => Colored(text, "yellow");
    public static string Blue(this string text) => Colored(text, "blue");
    public static string Pink(this string text) => Colored(text, "magenta");

    private static string Colored(string text, string color) => $"<color={color}>{text}</color>";
}
