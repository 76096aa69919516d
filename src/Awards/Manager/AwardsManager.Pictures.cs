using KivoChess.Engine;

namespace KivoChess.Awards;

public sealed partial class AwardsManager
{
    private AwardPictures _pictures = null!;

    internal int PictureUsageCount => _pictures.UsageCount;

    /// <summary>Loads a picture of an award. The receiver has to release it with <see cref="ReleaseSprite"/>.</summary>
    public void ProvideSprite(
        uint awardId,
        AwardResourceType resourceType,
        Action<Picture> onSuccess,
        Action? onFailed
    ) => _pictures.ProvideSprite(awardId, resourceType, onSuccess, onFailed);

    /// <summary>Loads a picture for the awards screen, and also reports a failure to the player.</summary>
    /// <param name="callback">Gets null if the picture cannot be loaded.</param>
    public void GetAwardSpriteAsync(
        AbstractAwardModel award,
        AwardResourceType resourceType,
        Action<AbstractAwardModel, Picture?> callback
    ) =>
        ProvideSprite(
            award.AwardId,
            resourceType,
            sprite => callback(award, sprite),
            () =>
            {
                World.Current.Log.Explain(
                    $"Why has award {award.AwardId} no picture?",
                    IsCatalogDownloaded() ? "It could not be downloaded." : "There is no catalogue yet."
                );
                Notify(AwardLoadFail, listener => listener(award.Type, award.AwardId));
                callback(award, null);
            }
        );

    /// <summary>Downloads a picture that will be needed soon.</summary>
    public void CacheSprite(uint awardId, AwardResourceType resourceType) =>
        _pictures.CacheSprite(awardId, resourceType);

    public void ReleaseSprite(Picture? sprite) => _pictures.ReleaseSprite(sprite);
}
