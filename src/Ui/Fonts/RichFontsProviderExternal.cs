using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Downloads and loads fonts from the content service, with one pack for each group of languages.</summary>
internal sealed class RichFontsProviderExternal(RichFontsControllerSetup setup)
{
    private readonly IResourceFiles _resources = setup.ResourcesProvider;
    private readonly Dictionary<RichFontFileMeta, Bundle> _packages = [];

    public event Action<RichFontFileMeta>? FontDownloaded;

    /// <summary>Returns whether the pack is cached. If not, starts its download.</summary>
    public bool IsFontDownloaded(RichFontFileMeta meta)
    {
        if (_resources.IsResourceCached(meta.KamsLink))
            return true;
        _resources.GetResourcePathAsync(
            meta.KamsLink,
            OnArrived,
            () => setup.DownloadFailed?.Invoke(meta.KamsLink),
            OnArrived,
            priority: 0
        );
        return false;

        void OnArrived(string path) => FontDownloaded?.Invoke(meta);
    }

    /// <summary>Returns the fonts, or null if the pack is missing or cannot be read.</summary>
    public RichFontFile? GetFontFile(RichFontFileMeta meta)
    {
        if (!_resources.GetResourcePath(meta.KamsLink, out var path) || path is null)
            return null;
        UnloadFont(meta); // because the cache may contain a newer pack than the loaded one
        Bundle? package = null;
        try
        {
            package = World.Current.Assets.Open(path);
            var file = package.First<RichFontFile>() ?? throw new AssetException($"The pack {path} contains no fonts");
            _packages[meta] = package;
            return file;
        }
        catch (AssetException problem)
        {
            package?.Close(keepLoaded: false);
            World.Current.Log.Error(problem, this);
            setup.ReadFailed?.Invoke(path);
            _resources.InvalidateResource(meta.KamsLink);
            return null;
        }
    }

    public void UnloadFont(RichFontFileMeta meta)
    {
        if (_packages.Remove(meta, out var package))
            package.Close(keepLoaded: false);
    }
}
