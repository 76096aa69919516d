using KivoChess.Engine;

namespace KivoChess.Awards;

public sealed partial class AwardsManager
{
    private AwardPictures _pictures = null!;

    internal int PictureUsageCount => _pictures.UsageCount;

    /// <summary>Gives the picture now or later, or fails. Who gets it gives it back with <see cref="ReleaseSprite"/>.</summary>
    public void ProvideSprite(uint awardId, AwardResourceType resourceType, Action<Picture> onSuccess, Action? onFailed) =>
        _pictures.ProvideSprite(awardId, resourceType, onSuccess, onFailed);

    /// <summary>The same for the awards screen, which also tells the player of a failure.</summary>
    /// <param name="callback">Gets null when there is no picture to be had.</param>
    public void GetAwardSpriteAsync(AbstractAwardModel award, AwardResourceType resourceType, Action<AbstractAwardModel, Picture?> callback) =>
        ProvideSprite(award.AwardId, resourceType, sprite => callback(award, sprite), () =>
        {
            World.Current.Log.Why($"Why has award {award.AwardId} no picture?", IsCatalogDownloaded() ? "It could not be fetched." : "There is no catalogue yet.");
            Notify(AwardLoadFail, listener => listener(award.Type, award.AwardId));
            callback(award, null);
        });

    /// <summary>Fetches a picture that will be wanted soon.</summary>
    public void CacheSprite(uint awardId, AwardResourceType resourceType) => _pictures.CacheSprite(awardId, resourceType);

    public void ReleaseSprite(Picture? sprite) => _pictures.ReleaseSprite(sprite);
}
