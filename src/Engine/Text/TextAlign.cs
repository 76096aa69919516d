namespace KivoChess.Engine;

/// <summary>Where a text stands in its label: one of the first three with one of the others. The numbers are stored in data.</summary>
[Flags]
public enum TextAlign
{
    Left = 1,
    Center = 2,
    Right = 4,

    Top = 256,
    Middle = 512,
    Bottom = 1024,

    /// <summary>The first base line runs through the middle of the label.</summary>
    Baseline = 2048,

    /// <summary>As <see cref="Middle"/>, which also centres capital letters.</summary>
    Midline = 4096,
    Capline = 8192,
}
