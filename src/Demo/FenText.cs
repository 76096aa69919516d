namespace KivoChess.Demo;

/// <summary>Prepares FEN texts from files.</summary>
internal static class FenText
{
    /// <summary>
    /// Puts one space between the fields. Files can have several spaces or a line break there, which the chess engine
    /// cannot read.
    /// </summary>
    public static string NormalizeSpaces(string fen) =>
        string.Join(' ', fen.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
}
