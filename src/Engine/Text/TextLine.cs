namespace KivoChess.Engine;

/// <summary>
/// One line of a label. <paramref name="First"/> and <paramref name="Count"/> refer to the original text, tags
/// included. The space or line feed at which a line was broken belongs to no line.
/// </summary>
public readonly record struct TextLine(int First, int Count, float Width, float Height)
{
    internal int FirstGlyph { get; init; }
    internal int EndGlyph { get; init; }

    /// <summary>Distance of the baseline from the top of the whole text.</summary>
    internal float BaseLine { get; init; }
    internal float Bottom { get; init; }

    /// <summary>Whether the line ends with "…" because text was removed.</summary>
    internal bool Dots { get; init; }
}
