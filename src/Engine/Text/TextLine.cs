namespace KivoChess.Engine;

/// <summary>
/// A line of a laid-out label. First and count are places in the text as it was given, tags included; the space or the
/// line feed at which it was broken belongs to no line.
/// </summary>
public readonly record struct TextLine(int First, int Count, float Width, float Height)
{
    internal int FirstGlyph { get; init; }
    internal int EndGlyph { get; init; }

    /// <summary>Both count from the upper edge of the whole text downwards.</summary>
    internal float BaseLine { get; init; }
    internal float Bottom { get; init; }

    /// <summary>Something was left out where the line would go on, and three dots say so.</summary>
    internal bool Dots { get; init; }
}
