using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>
/// Loads the pictures of awards. Each is in a bundle of its own. A picture is disposed when all callers have released
/// it. If several callers request the same picture, it is loaded only once.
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

    /// <summary>Number of uses by all callers together.</summary>
    public int UsageCount => _loadedSpritesUsages.Values.Sum();

    public void ProvideSprite(uint awardId, AwardResourceType resourceType, Action<Picture> onSuccess, Action? onFailed)
    {
        if (FindContent(awardId, resourceType) is not var (path, crc))
        {
            onFailed?.Invoke();
            return;
        }
        if (
            _loadedSprites.TryGetValue(path, out var sprite)
            && sprite.Alive
            && _loadedSpritesUsages.TryGetValue(sprite, out var uses)
        )
        {
            _loadedSpritesUsages[sprite] = uses + 1;
            onSuccess(sprite);
            return;
        }
        var isNew = !_loadingSprites.TryGetValue(path, out var request);
        if (isNew)
            _loadingSprites[path] = request = new();
        request!.OnSuccess += onSuccess;
        request.OnFailed += onFailed;
        request.Subscribers++;
        if (isNew)
            content.RequestContent(
                path,
                null,
                bundle => OnBundleReceived(path, bundle),
                () => CompleteRequest(path, null),
                crc,
                catalogue.ProvideCdns()
            );
    }

    /// <summary>Downloads a picture that will be needed later.</summary>
    public void CacheSprite(uint awardId, AwardResourceType resourceType)
    {
        if (FindContent(awardId, resourceType) is var (path, crc))
            content.RequestContent(path, null, null, null, crc, catalogue.ProvideCdns());
    }

    public void ReleaseSprite(Picture? sprite)
    {
        if (!sprite.IsAlive() || !_loadedSpritesUsages.TryGetValue(sprite, out var uses))
            return;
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
        return catalogue.ProvideResponseAwardModel(awardId) is { } entry
            ? ($"{entry.Res}/{folder}", entry.GetCrc((int)resourceType))
            : null;
    }

    /// <summary>
    /// Decodes the picture on another thread, because many at once would block the game for a moment.
    /// </summary>
    private void OnBundleReceived(string path, Bundle bundle) =>
        bundle.PreparePictures(() => OnPicturePrepared(path, bundle));

    private void OnPicturePrepared(string path, Bundle bundle)
    {
        Picture? sprite = null;
        try
        {
            string[] names = [.. bundle.Names];
            if (names is [var name])
                sprite = bundle.Load<Picture>(name);
        }
        catch (Exception damage)
        {
            World.Current.Log.Warn($"The award's picture '{path}' is damaged: {damage.Message}");
            content.InvalidateContent(path); // the next request downloads it again
        }
        bundle.Close(keepLoaded: sprite is not null);
        CompleteRequest(path, sprite);
    }

    /// <summary>
    /// Updates the state before the callbacks run, because they may release the picture or request it again.
    /// </summary>
    private void CompleteRequest(string path, Picture? sprite)
    {
        if (!_loadingSprites.Remove(path, out var request))
            return;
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
