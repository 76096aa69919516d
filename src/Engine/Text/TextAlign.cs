namespace KivoChess.Engine;

/// <summary>
/// Position of a text in its label: one of the first three values combined with one of the others. The numbers are
/// saved in data.
/// </summary>
[Flags]
public enum TextAlign
{
    Left = 1,
    Center = 2,
    Right = 4,

    Top = 256,
    Middle = 512,
    Bottom = 1024,

    /// <summary>The first baseline is in the middle of the label.</summary>
    Baseline = 2048,

    /// <summary>Has the same effect as <see cref="Middle"/>.</summary>
    Midline = 4096,
    Capline = 8192,
}
