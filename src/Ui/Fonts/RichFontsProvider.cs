using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Finds the fonts for a group of languages. Downloaded fonts are preferred to the built-in ones.</summary>
internal sealed class RichFontsProvider
{
    private readonly RichFontFileMeta[] _metas;
    private readonly RichFontsProviderExternal _externalProvider;

    public RichFontsProvider(RichFontsControllerSettings settings, RichFontsControllerSetup setup)
    {
        _metas = settings.Fonts;
        _externalProvider = new(setup);
        _externalProvider.FontDownloaded += meta => World.Current.Log.Notify(FontsUpdated, listener => listener(meta));
    }

    public event Action<RichFontFileMeta>? FontsUpdated;

    public RichFontFileMeta? SelectFontFileMeta(string code) =>
        Array.Find(_metas, meta => meta.Languages.Contains(code));

    /// <summary>
    /// Returns whether two languages use the same fonts. Only the first group of fonts that contains one of the
    /// languages counts: the other language has to be in it too.
    /// </summary>
    public bool IsSameFonts(string before, string now)
    {
        if (before.Length == 0)
            return false;
        if (before == now)
            return true;
        var first = Array.Find(_metas, meta => meta.Languages.Contains(before) || meta.Languages.Contains(now));
        return first is not null && first.Languages.Contains(before) && first.Languages.Contains(now);
    }

    public RichFontFile? GetFontFile(RichFontFileMeta? meta)
    {
        if (meta is null)
            return null;
        if (
            meta.IsExternal
            && _externalProvider.IsFontDownloaded(meta)
            && _externalProvider.GetFontFile(meta) is { } downloaded
        )
            return downloaded;
        return meta.FontFileReference.IsSet ? meta.FontFileReference.Value : null;
    }

    public void UnloadFont(RichFontFileMeta? meta)
    {
        if (meta is { IsExternal: true })
            _externalProvider.UnloadFont(meta);
    }
}
