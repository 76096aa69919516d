namespace KivoChess.Engine;

/// <summary>What happens to text that is larger than its label.</summary>
public enum Overflow
{
    /// <summary>It reaches over the edges.</summary>
    Show,

    /// <summary>What does not fit is left out, and "…" stands in its place.</summary>
    Dots,

    /// <summary>What does not fit is left out.</summary>
    Cut,
}
