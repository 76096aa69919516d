using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>How one text style looks in a group of languages.</summary>
public interface IRichFont
{
    ProjectFontStyle Style { get; }
    FontStyle Asset { get; }
    int FontSize { get; }

    /// <summary>Extra room between lines, as a part of the size.</summary>
    float LineSpace { get; }

    /// <summary>Extra room between letters, as a part of the size.</summary>
    float CharSpace { get; }
}

[PackSafe]
public sealed class RichFont : IRichFont
{
    [Authored] public ProjectFontStyle Style { get; set; }
    [Authored] public FontStyle Asset { get; set; } = null!;
    [Authored] public int FontSize { get; set; }
    [Authored] public float LineSpace { get; set; }
    [Authored] public float CharSpace { get; set; }
}

/// <summary>All text styles for a group of languages; ships with the game or comes in a package.</summary>
[PackSafe]
public sealed class RichFontFile
{
    private IRichFont[]? _fonts;

    [Authored] public RichFont[] RichFonts = [];

    public IRichFont[] Fonts => _fonts is { Length: > 0 } ? _fonts : _fonts = [.. RichFonts];
}
