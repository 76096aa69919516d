namespace KivoChess.Demo;

/// <summary>Positions as people copy them into files.</summary>
internal static class FenText
{
    /// <summary>Between its fields may be several blanks or a new line, where the chess engine expects one blank.</summary>
    public static string NormalizeSpaces(string fen) => string.Join(' ', fen.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
}
