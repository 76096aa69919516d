using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Font files for each group of languages. If a language is in two groups, the first one is used.</summary>
public sealed class RichFontsControllerSettings
{
    [Authored]
    public RichFontFileMeta[] Fonts = [];
}

/// <summary>Font file for a group of languages.</summary>
public sealed class RichFontFileMeta
{
    [Authored]
    public string[] Languages = [];

    /// <summary>Built-in font file.</summary>
    [Authored]
    public Asset<RichFontFile> FontFileReference;

    /// <summary>
    /// Whether the content service has better fonts. The built-in fonts are used until these are downloaded.
    /// </summary>
    public bool IsExternal => !IsDynamic;

    /// <summary>Whether there are only the built-in fonts.</summary>
    [Authored]
    public bool IsDynamic = true;

    /// <summary>Name of the pack with the better fonts on the content service.</summary>
    [Authored]
    public string KamsLink = "";
}

/// <summary>Services and callbacks that the fonts need.</summary>
public sealed class RichFontsControllerSetup
{
    public required IResourceFiles ResourcesProvider { get; init; }

    /// <summary>Called with the name of a pack that could not be downloaded.</summary>
    public Action<string>? DownloadFailed { get; init; }

    /// <summary>Called with the path of a downloaded pack that could not be read.</summary>
    public Action<string>? ReadFailed { get; init; }
}

/// <summary>
/// Provides the fonts for the active language. Downloaded fonts replace the built-in ones as soon as they are
/// available.
/// </summary>
public sealed class RichFontsController(
    LocalizationControllerBase localization,
    RichFontsControllerSettings settings,
    RichFontsControllerSetup setup
) : RichFontsControllerBase
{
    private readonly RichFontsProvider _provider = new(settings, setup);
    private RichFontFileMeta? _meta;
    private RichFontFile? _fontFile;
    private string _code = "";

    /// <summary>Whether there are fonts for the active language.</summary>
    public bool IsFontReady => _fontFile is not null;

    /// <param name="forWholeGame">
    /// Whether all labels use this controller. Otherwise only labels of certain classes do.
    /// </param>
    public void Initialize(bool forWholeGame = true)
    {
        if (forWholeGame)
            Instance = this;
        _provider.FontsUpdated += OnFontUpdated;
        localization.OnLanguageChange += OnLanguageChanged;
        OnLanguageChanged();
    }

    public override IRichFont? GetFont(ProjectFontStyle style) =>
        Array.Find(_fontFile?.Fonts ?? [], font => font.Style == style);

    private void OnLanguageChanged()
    {
        var code = localization.Provider.GetActualCode();
        var same = _provider.IsSameFonts(_code, code);
        _code = code;
        if (same)
            return;
        _provider.UnloadFont(_meta);
        _meta = _provider.SelectFontFileMeta(code);
        LoadFontFile();
    }

    /// <summary>
    /// Uses the downloaded fonts, unless the player has chosen a language with other fonts in the meantime.
    /// </summary>
    private void OnFontUpdated(RichFontFileMeta meta)
    {
        if (meta == _meta)
            LoadFontFile();
    }

    private void LoadFontFile()
    {
        _fontFile = _provider.GetFontFile(_meta);
        InvokeFontsUpdated();
    }
}
