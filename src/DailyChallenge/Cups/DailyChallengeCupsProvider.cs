using KivoChess.Awards;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>The pictures of the cups. That of the present month is fetched before anybody asks.</summary>
public sealed class DailyChallengeCupsProvider
{
    private readonly DailyChallengeResourceManager _resourceManager;
    private readonly AwardsManager _awards;

    public DailyChallengeCupsProvider(DailyChallengeResourceManager resourceManager, AwardsManager awards)
    {
        (_resourceManager, _awards) = (resourceManager, awards);
        awards.OnCatalogUpdated += success => CatalogUpdated?.Invoke(success);
        TryCacheCupsForCurrentMonth();
    }

    public event Action<bool>? CatalogUpdated;

    /// <summary>Gives the month's cup now or later. Who gets it gives it back with <see cref="UnloadSprite"/>.</summary>
    /// <param name="onFailed">True when there is a cup but no picture of it; false when the month has none.</param>
    public void LoadCupSprite(DateTime date, Action<Picture, DateTime> onSuccess, Action<bool> onFailed, AwardResourceType resourceType)
    {
        var content = _resourceManager.GetContentByDate(date);
        if (content is null) DailyChallengeAnalytics.DailyChallengeError(ErrorCode.NoExpectedData, $"{date.Month}", ErrorType.cup);
        if (content is not { AwardId: > 0 }) onFailed(false);
        else _awards.ProvideSprite(content.AwardId, resourceType, sprite => onSuccess(sprite, date), () => onFailed(true));
    }

    public void UnloadSprite(Picture sprite) => _awards.ReleaseSprite(sprite);

    /// <summary>The cup may be handed over soon, in full size.</summary>
    public void CacheHResCupForMonth(string monthKey)
    {
        if (_awards.IsInitialized && _resourceManager.GetContentByDate(monthKey) is { AwardId: > 0 } content) _awards.CacheSprite(content.AwardId, AwardResourceType.Fullscreen);
    }

    public void UpdateAwardsCatalog() => _awards.UpdateAwardsCatalog();

    /// <summary>Waits for whatever is still missing.</summary>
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
        else _resourceManager.OnContentUpdated += TryCacheCupsForCurrentMonth;
    }
}
