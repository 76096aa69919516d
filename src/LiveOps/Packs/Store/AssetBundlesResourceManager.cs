using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Reads packs with templates and pictures. A pack stays open until its event is unloaded, because its assets can load
/// others later. If an asset cannot be used, its file and line are logged, and null is returned.
/// </summary>
public sealed class AssetBundlesResourceManager(CacheManager cacheManager)
{
    private readonly Dictionary<string, Bundle> _loadedBundles = [];

    public Bundle? LoadAssetBundle(string name)
    {
        if (_loadedBundles.TryGetValue(name, out var known))
            return known;
        if (!cacheManager.IsFileExists(name))
            return null;
        try
        {
            return _loadedBundles[name] = World.Current.Assets.Open(cacheManager.GetFilePath(name));
        }
        catch (AssetException problem)
        {
            Log(name, problem);
            return null;
        }
    }

    /// <summary>Returns whether the game can use all assets of a pack.</summary>
    public bool CanLoadAllAssets(string name) => TryLoad(name, static bundle =>
        {
            bundle.LoadAll();
            return bundle;
        }) is not null;

    /// <summary>Returns the first asset of this type.</summary>
    public T? LoadAsset<T>(string name)
        where T : class => TryLoad(name, static bundle => bundle.First<T>());

    /// <summary>Returns the asset with this path in the pack.</summary>
    public T? LoadAsset<T>(string name, string assetName)
        where T : class => TryLoad(name, bundle => bundle.Load<T>(assetName));

    /// <summary>Returns the banner's data and view, or null for both if one of them is missing.</summary>
    public (LiveOpsBannerData? Data, LiveOpsBannerVcBase? View) LoadBannerDataAndView(string name) =>
        LoadAsset<LiveOpsBannerData>(name) is { } data
        && LoadAsset<LiveOpsBannerVcBase>(name, data.GetBannerPath()) is { } view
            ? (data, view)
            : default;

    /// <param name="keepLoaded">Whether loaded assets stay as long as they are in use.</param>
    public void UnloadBundle(string name, bool keepLoaded)
    {
        if (_loadedBundles.Remove(name, out var bundle))
            bundle.Close(keepLoaded);
    }

    public IEnumerable<string> OpenBundleNames => [.. _loadedBundles.Keys];

    private T? TryLoad<T>(string name, Func<Bundle, T?> load)
        where T : class
    {
        if (LoadAssetBundle(name) is not { } bundle)
            return null;
        try
        {
            return load(bundle);
        }
        catch (AssetException problem)
        {
            Log(name, problem);
            return null;
        }
    }

    private static void Log(string name, Exception problem) =>
        World.Current.Log.Error(
            $"{LiveOpsSettings.Tag}[{nameof(AssetBundlesResourceManager)}] error: {name}: {problem.Message}"
        );
}
