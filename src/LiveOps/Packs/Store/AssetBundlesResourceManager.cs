using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Reads packs with templates and pictures. One stays open from its first use until its event goes: what is loaded out of it may still load
/// more. What cannot be used is logged with its file and line, and answers null.
/// </summary>
public sealed class AssetBundlesResourceManager(CacheManager cacheManager)
{
    private readonly Dictionary<string, Bundle> _loadedBundles = [];

    public Bundle? LoadAssetBundle(string name)
    {
        if (_loadedBundles.TryGetValue(name, out var known)) return known;
        if (!cacheManager.IsFileExists(name)) return null;
        try { return _loadedBundles[name] = World.Current.Assets.Open(cacheManager.GetFilePath(name)); }
        catch (AssetException problem)
        {
            Log(name, problem);
            return null;
        }
    }

    /// <summary>Whether this game can use all that is in it.</summary>
    public bool CanLoadAllAssets(string name) => TryLoad(name, static bundle =>
    {
        bundle.LoadAll();
        return bundle;
    }) is not null;

    /// <summary>The first asset of a type.</summary>
    public T? LoadAsset<T>(string name) where T : class => TryLoad(name, static bundle => bundle.First<T>());

    /// <summary>An asset by its path in the pack.</summary>
    public T? LoadAsset<T>(string name, string assetName) where T : class => TryLoad(name, bundle => bundle.Load<T>(assetName));

    /// <summary>Both are null where one is missing.</summary>
    public (LiveOpsBannerData? Data, LiveOpsBannerVcBase? View) LoadBannerDataAndView(string name) =>
        LoadAsset<LiveOpsBannerData>(name) is { } data && LoadAsset<LiveOpsBannerVcBase>(name, data.GetBannerPath()) is { } view ? (data, view) : default;

    /// <param name="keepLoaded">What was loaded stays as long as somebody shows it.</param>
    public void UnloadBundle(string name, bool keepLoaded)
    {
        if (_loadedBundles.Remove(name, out var bundle)) bundle.Close(keepLoaded);
    }

    public IEnumerable<string> OpenBundleNames => [.. _loadedBundles.Keys];

    private T? TryLoad<T>(string name, Func<Bundle, T?> load) where T : class
    {
        if (LoadAssetBundle(name) is not { } bundle) return null;
        try { return load(bundle); }
        catch (AssetException problem)
        {
            Log(name, problem);
            return null;
        }
    }

    private static void Log(string name, Exception problem) =>
        World.Current.Log.Error($"{LiveOpsSettings.Tag}[{nameof(AssetBundlesResourceManager)}] error: {name}: {problem.Message}");
}
