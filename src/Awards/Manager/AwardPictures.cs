using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>
/// The awards' pictures, out of bundles that hold one each. Who gets a picture uses it until he gives it back; with its last use it
/// leaves the memory. Several who want the same one wait for one load.
/// </summary>
internal sealed class AwardPictures(AwardsMetaManager catalogue, KCDSContentProvider content)
{
    private sealed class SpriteRequest
    {
        public Action<Picture>? OnSuccess;
        public Action? OnFailed;
        public int Subscribers;
    }

    private readonly Dictionary<string, Picture> _loadedSprites = [];
    private readonly Dictionary<Picture, int> _loadedSpritesUsages = [];
    private readonly Dictionary<string, SpriteRequest> _loadingSprites = [];

    /// <summary>By everybody together.</summary>
    public int UsageCount => _loadedSpritesUsages.Values.Sum();

    public void ProvideSprite(uint awardId, AwardResourceType resourceType, Action<Picture> onSuccess, Action? onFailed)
    {
        if (FindContent(awardId, resourceType) is not var (path, crc))
        {
            onFailed?.Invoke();
            return;
        }
        if (_loadedSprites.TryGetValue(path, out var sprite) && sprite.Alive && _loadedSpritesUsages.TryGetValue(sprite, out var uses))
        {
            _loadedSpritesUsages[sprite] = uses + 1;
            onSuccess(sprite);
            return;
        }
        var isNew = !_loadingSprites.TryGetValue(path, out var request);
        if (isNew) _loadingSprites[path] = request = new();
        request!.OnSuccess += onSuccess;
        request.OnFailed += onFailed;
        request.Subscribers++;
        if (isNew) content.RequestContent(path, null, bundle => OnBundleReceived(path, bundle), () => CompleteRequest(path, null), crc, catalogue.ProvideCdns());
    }

    /// <summary>Fetches the picture for later.</summary>
    public void CacheSprite(uint awardId, AwardResourceType resourceType)
    {
        if (FindContent(awardId, resourceType) is var (path, crc)) content.RequestContent(path, null, null, null, crc, catalogue.ProvideCdns());
    }

    public void ReleaseSprite(Picture? sprite)
    {
        if (!sprite.IsAlive() || !_loadedSpritesUsages.TryGetValue(sprite, out var uses)) return;
        if (uses > 1)
        {
            _loadedSpritesUsages[sprite] = uses - 1;
            return;
        }
        _loadedSpritesUsages.Remove(sprite);
        sprite.Dispose();
    }

    private (string Path, uint Crc)? FindContent(uint awardId, AwardResourceType resourceType)
    {
        var folder = resourceType switch
        {
            AwardResourceType.Thumbnail => "thumbnail",
            AwardResourceType.Fullscreen => "full_screen",
            _ => throw new ArgumentOutOfRangeException(nameof(resourceType)),
        };
        return catalogue.ProvideResponseAwardModel(awardId) is { } entry ? ($"{entry.Res}/{folder}", entry.GetCrc((int)resourceType)) : null;
    }

    /// <summary>A dozen cups that are decoded between two frames would be seen.</summary>
    private void OnBundleReceived(string path, Bundle bundle) => bundle.PreparePictures(() => OnPicturePrepared(path, bundle));

    private void OnPicturePrepared(string path, Bundle bundle)
    {
        Picture? sprite = null;
        try
        {
            string[] names = [.. bundle.Names];
            if (names is [var name]) sprite = bundle.Load<Picture>(name);
        }
        catch (Exception damage)
        {
            World.Current.Log.Warn($"The award's picture '{path}' is damaged: {damage.Message}");
            content.InvalidateContent(path);        // the next one who asks gets a fresh one
        }
        bundle.Close(keepLoaded: sprite is not null);
        CompleteRequest(path, sprite);
    }

    /// <summary>All is settled before anybody hears of it: he may give the picture back at once, or ask for it again.</summary>
    private void CompleteRequest(string path, Picture? sprite)
    {
        if (!_loadingSprites.Remove(path, out var request)) return;
        if (sprite is null)
        {
            World.Current.Log.Notify(request.OnFailed, listener => listener());
            return;
        }
        _loadedSprites[path] = sprite;
        _loadedSpritesUsages[sprite] = request.Subscribers;
        World.Current.Log.Notify(request.OnSuccess, listener => listener(sprite));
    }
}
