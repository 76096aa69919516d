using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Font, size and spacing of one text style for a group of languages.</summary>
public interface IRichFont
{
    ProjectFontStyle Style { get; }
    FontStyle Asset { get; }
    int FontSize { get; }

    /// <summary>Extra space between lines, relative to the font size.</summary>
    float LineSpace { get; }

    /// <summary>Extra space between letters, relative to the font size.</summary>
    float CharSpace { get; }
}

[PackSafe]
public sealed class RichFont : IRichFont
{
    [Authored]
    public ProjectFontStyle Style { get; set; }

    [Authored]
    public FontStyle Asset { get; set; } = null!;

    [Authored]
    public int FontSize { get; set; }

    [Authored]
    public float LineSpace { get; set; }

    [Authored]
    public float CharSpace { get; set; }
}

/// <summary>
/// Fonts of all text styles for a group of languages. The file is part of the game or of a downloaded pack.
/// </summary>
[PackSafe]
public sealed class RichFontFile
{
    private IRichFont[]? _fonts;

    [Authored]
    public RichFont[] RichFonts = [];

    public IRichFont[] Fonts => _fonts is { Length: > 0 } ? _fonts : _fonts = [.. RichFonts];
}
