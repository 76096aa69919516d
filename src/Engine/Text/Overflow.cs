namespace KivoChess.Engine;

/// <summary>How a label shows text that is too large for its box.</summary>
public enum Overflow
{
    /// <summary>The text extends beyond the edges.</summary>
    Show,

    /// <summary>Text that does not fit is replaced by "…".</summary>
    Dots,

    /// <summary>Text that does not fit is removed.</summary>
    Cut,
}
