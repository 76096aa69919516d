using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Which languages have which fonts; a language in two groups belongs to the first.</summary>
public sealed class RichFontsControllerSettings
{
    [Authored] public RichFontFileMeta[] Fonts = [];
}

/// <summary>The fonts of a group of languages.</summary>
public sealed class RichFontFileMeta
{
    [Authored] public string[] Languages = [];

    /// <summary>Ships with the game.</summary>
    [Authored] public Asset<RichFontFile> FontFileReference;

    /// <summary>Better fonts can be fetched from the content service. The built-in ones serve until they are there.</summary>
    public bool IsExternal => !IsDynamic;

    /// <summary>The built-in fonts are all there is.</summary>
    [Authored] public bool IsDynamic = true;

    /// <summary>What the content service calls the package with the better fonts.</summary>
    [Authored] public string KamsLink = "";
}

/// <summary>What the fonts need from the rest of the game.</summary>
public sealed class RichFontsControllerSetup
{
    public required IResourceFiles ResourcesProvider { get; init; }

    /// <summary>Hears of the package that could not be fetched, and of the file that could not be read.</summary>
    public Action<string>? DownloadFailed { get; init; }
    public Action<string>? ReadFailed { get; init; }
}

/// <summary>The game's fonts: the active language decides on a group, and downloaded ones take over as soon as they are there.</summary>
public sealed class RichFontsController(LocalizationControllerBase localization, RichFontsControllerSettings settings, RichFontsControllerSetup setup)
    : RichFontsControllerBase
{
    private readonly RichFontsProvider _provider = new(settings, setup);
    private RichFontFileMeta? _meta;
    private RichFontFile? _fontFile;
    private string _code = "";

    /// <summary>False without fonts for the active language.</summary>
    public bool IsFontReady => _fontFile is not null;

    /// <param name="forWholeGame">Otherwise only those labels ask it that are told to.</param>
    public void Initialize(bool forWholeGame = true)
    {
        if (forWholeGame) Instance = this;
        _provider.FontsUpdated += OnFontUpdated;
        localization.OnLanguageChange += OnLanguageChanged;
        OnLanguageChanged();
    }

    public override IRichFont? GetFont(ProjectFontStyle style) => Array.Find(_fontFile?.Fonts ?? [], font => font.Style == style);

    private void OnLanguageChanged()
    {
        var code = localization.Provider.GetActualCode();
        var same = _provider.IsSameFonts(_code, code);
        _code = code;
        if (same) return;
        _provider.UnloadFont(_meta);
        _meta = _provider.SelectFontFileMeta(code);
        LoadFontFile();
    }

    /// <summary>The player may have gone on to another language meanwhile.</summary>
    private void OnFontUpdated(RichFontFileMeta meta)
    {
        if (meta == _meta) LoadFontFile();
    }

    private void LoadFontFile()
    {
        _fontFile = _provider.GetFontFile(_meta);
        InvokeFontsUpdated();
    }
}
