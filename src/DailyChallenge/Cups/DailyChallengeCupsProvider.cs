using KivoChess.Awards;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Loads the pictures of the cups. The current month's pictures are downloaded in advance.</summary>
public sealed class DailyChallengeCupsProvider
{
    private readonly DailyChallengeResourceManager _resourceManager;
    private readonly AwardsManager _awards;

    public DailyChallengeCupsProvider(DailyChallengeResourceManager resourceManager, AwardsManager awards)
    {
        _resourceManager = resourceManager;
        _awards = awards;
        awards.OnCatalogUpdated += success => CatalogUpdated?.Invoke(success);
        TryCacheCupsForCurrentMonth();
    }

    public event Action<bool>? CatalogUpdated;

    /// <summary>
    /// Loads the picture of a month's cup. The receiver has to release it with <see cref="UnloadSprite"/>.
    /// </summary>
    /// <param name="onFailed">
    /// Gets true if the cup's picture cannot be loaded, and false if the month has no cup.
    /// </param>
    public void LoadCupSprite(
        DateTime date,
        Action<Picture, DateTime> onSuccess,
        Action<bool> onFailed,
        AwardResourceType resourceType
    )
    {
        var content = _resourceManager.GetContentByDate(date);
        if (content is null)
            DailyChallengeAnalytics.DailyChallengeError(ErrorCode.NoExpectedData, $"{date.Month}", ErrorType.cup);
        if (content is not { AwardId: > 0 })
            onFailed(false);
        else
            _awards.ProvideSprite(
                content.AwardId,
                resourceType,
                sprite => onSuccess(sprite, date),
                () => onFailed(true)
            );
    }

    public void UnloadSprite(Picture sprite) => _awards.ReleaseSprite(sprite);

    /// <summary>Downloads the large picture of a cup that the player may win soon.</summary>
    public void CacheHResCupForMonth(string monthKey)
    {
        if (_awards.IsInitialized && _resourceManager.GetContentByDate(monthKey) is { AwardId: > 0 } content)
            _awards.CacheSprite(content.AwardId, AwardResourceType.Fullscreen);
    }

    public void UpdateAwardsCatalog() => _awards.UpdateAwardsCatalog();

    /// <summary>Downloads the pictures as soon as all data for that is available.</summary>
    private void TryCacheCupsForCurrentMonth()
    {
        _awards.OnInitialized -= TryCacheCupsForCurrentMonth;
        _awards.OnDataActualized -= TryCacheCupsForCurrentMonth;
        _resourceManager.OnContentUpdated -= TryCacheCupsForCurrentMonth;
        if (!_awards.IsInitialized || !_awards.DataActualized)
        {
            _awards.OnInitialized += TryCacheCupsForCurrentMonth;
            _awards.OnDataActualized += TryCacheCupsForCurrentMonth;
        }
        else if (_resourceManager.GetContentByDate(DailyChallengeTimeManager.Today) is { AwardId: > 0 } content)
        {
            _awards.CacheSprite(content.AwardId, AwardResourceType.Thumbnail);
            _awards.CacheSprite(content.AwardId, AwardResourceType.Fullscreen);
        }
        else
            _resourceManager.OnContentUpdated += TryCacheCupsForCurrentMonth;
    }
}
