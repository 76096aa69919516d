using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

public enum KpkTextureType
{
    Standard = 0,
    ETC = 1,
}

/// <summary>Manages the packs of all events: downloads and updates them, and loads their contents.</summary>
public sealed partial class LiveOpsResourceManager : IDisposable
{
    private readonly IJsonProvider _jsonProvider;
    private readonly CacheManager _cacheManager;
    private readonly AssetBundlesResourceManager _rmAssetBundle;
    private readonly KpkResourceManager _rmKpk;
    private readonly Dictionary<uint, Picture> _cachedSprites = [];

    /// <summary>Returns the name of the pack's file, relative to the folder of the packs.</summary>
    public static string GetResourceName(PackId pack) =>
        pack.Type == LiveOpsResourceType.LevelsPack ? $"{pack}.kpk" : $"{pack}";

    public static string GetResourceName(LiveOpsResourceType type, int id) => GetResourceName(new PackId(type, id));

    /// <summary>Returns the version of a saved pack, or null if the pack is not saved.</summary>
    public string? GetResourceVersion(PackId pack) => _cacheManager.GetVersion(GetResourceName(pack));

    public string GetResourceFile(int id, LiveOpsResourceType type) =>
        _cacheManager.GetFilePath(GetResourceName(type, id));

    /// <summary>
    /// Decodes the pictures of a pack on another thread, then calls back. Does not call back if the event has been
    /// unloaded since.
    /// </summary>
    public void PreparePictures(int packId, LiveOpsResourceType type, Action onReady)
    {
        if (_rmAssetBundle.LoadAssetBundle(GetResourceName(type, packId)) is { } bundle)
            bundle.PreparePictures(onReady);
        else
            onReady();
    }

    public bool CanLoadAllAssets(int packId, LiveOpsResourceType type) =>
        _rmAssetBundle.CanLoadAllAssets(GetResourceName(type, packId));

    public (LiveOpsBannerData? Data, LiveOpsBannerVcBase? View) LoadBannerDataAndView(
        int packId,
        LiveOpsResourceType type
    ) => _rmAssetBundle.LoadBannerDataAndView(GetResourceName(type, packId));

    /// <summary>Returns the first asset of this type. If it cannot be used, logs the error and returns null.</summary>
    public T? LoadResource<T>(int packId, LiveOpsResourceType type)
        where T : class => _rmAssetBundle.LoadAsset<T>(GetBundleName(packId, type));

    /// <summary>Returns the asset with this path. If it cannot be used, logs the error and returns null.</summary>
    public T? LoadResource<T>(string resourceUrl, int packId, LiveOpsResourceType type)
        where T : class => _rmAssetBundle.LoadAsset<T>(GetBundleName(packId, type), resourceUrl);

    public string LoadKpkString(string resourceUrl, int id, LiveOpsResourceType type) =>
        _rmKpk.GetResourceString(GetResourceName(type, id), resourceUrl);

    public byte[]? LoadKpkBytes(string resourceUrl, int id, LiveOpsResourceType type) =>
        _rmKpk.GetResourceBytes(GetResourceName(type, id), resourceUrl);

    public KPKPackageParser? GetLevelPackParser(int id) =>
        _rmKpk.GetPackageParser(GetResourceName(LiveOpsResourceType.LevelsPack, id));

    /// <summary>Returns a picture, or null if there is none. It is decoded only once for each event.</summary>
    public Picture? LoadKpkSprite(string resourceUrl, int id, LiveOpsResourceType type, KpkTextureType textureType)
    {
        if (!Enum.IsDefined(textureType))
            throw new ArgumentException("The type of texture obtained is unknown", nameof(textureType));
        var key = HashValue.Hash($"{new PackId(type, id)}/{resourceUrl}");
        if (_cachedSprites.TryGetValue(key, out var known) && known.Alive)
            return known;
        if (
            LoadKpkBytes(resourceUrl, id, type) is not { } bytes
            || LiveOpsUtils.ToSprite(bytes, textureType == KpkTextureType.ETC) is not { } picture
        )
            return null;
        picture.Name = resourceUrl;
        return _cachedSprites[key] = picture;
    }

    /// <summary>
    /// Returns an object that the level pack contains under the name of its type, or null if it is missing or damaged.
    /// </summary>
    public T? LoadFromLevelPack<T>(int packId, string? path = null)
        where T : class
    {
        var text = LoadKpkString(path ?? typeof(T).Name, packId, LiveOpsResourceType.LevelsPack);
        if (text.Length == 0)
            return null;
        try
        {
            return _jsonProvider.FromJson<T>(text);
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(
                $"{LiveOpsSettings.Tag} {path ?? typeof(T).Name} in level pack {packId} cannot be read: "
                    + $"{problem.Message}"
            );
            return null;
        }
    }

    /// <summary>Unloads everything that was loaded for the current event.</summary>
    public void UnloadResources()
    {
        foreach (var picture in _cachedSprites.Values)
            picture.Dispose();
        _cachedSprites.Clear();
        // The banner's pictures stay, because it may still be fading out in the menu.
        foreach (var name in _rmAssetBundle.OpenBundleNames)
            _rmAssetBundle.UnloadBundle(
                name,
                keepLoaded: name.StartsWith(nameof(LiveOpsResourceType.Banner), StringComparison.Ordinal)
            );
    }

    /// <summary>Disposes a picture. Returns false if it was not loaded here.</summary>
    public bool UnloadResource(Picture? picture)
    {
        if (
            picture is null
            || _cachedSprites.FirstOrDefault(pair => pair.Value == picture) is not { Value: not null } found
        )
            return false;
        _cachedSprites.Remove(found.Key);
        picture.Dispose();
        return true;
    }

    /// <summary>Cancels all downloads and retries, and unloads everything.</summary>
    public void Dispose()
    {
        _unusablePacksRemoval?.Stop();
        _downloader.Stop();
        _eventsToLoad.Clear();
        UnloadResources();
        _backendApi.Dispose();
    }

    private static string GetBundleName(int packId, LiveOpsResourceType type) =>
        type == LiveOpsResourceType.LevelsPack
            ? throw new ArgumentException("A level pack has no assets", nameof(type))
            : GetResourceName(type, packId);
}
