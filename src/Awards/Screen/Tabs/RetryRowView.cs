using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Shown in a tab whose awards could not be loaded. It requests them when it is first shown and when the connection
/// returns. The player can also retry with a button. Once the awards are loaded, the tab replaces this row.
/// </summary>
public sealed class RetryRowView : Component
{
    private const double CheckSeconds = 1;

    [Authored]
    private Node _retryContent = null!;

    [Authored]
    private Node _loaderContent = null!;

    [Authored]
    private LocalizedRichTextField _title = null!;

    [Authored]
    private LocalizedRichTextField _description = null!;

    [Authored]
    private Button _retryButton = null!;

    private AwardsManager? _manager;

    public void SetupView(AwardsManager manager)
    {
        var isNew = _manager is null;
        _manager = manager;
        if (isNew)
        {
            _retryButton.Clicked += OnRetry;
            manager.OnCatalogUpdated += OnCatalogUpdated;
            Start(RequestWhenConnected());
        }
        ShowState();
    }

    protected override void OnDestroyed()
    {
        if (_manager is not null)
            _manager.OnCatalogUpdated -= OnCatalogUpdated;
    }

    private IEnumerator<Wait> RequestWhenConnected()
    {
        yield return Wait.NextFrame; // the list is still being filled, and cached awards could change it at once
        var wasConnected = false;
        while (true)
        {
            var isConnected = ApplicationUtils.IsInternetConnection;
            if (isConnected && !wasConnected)
                RequestAwards();
            else if (isConnected != wasConnected)
                ShowState();
            wasConnected = isConnected;
            yield return Wait.RealSeconds(CheckSeconds);
        }
    }

    private void RequestAwards()
    {
        if (!_manager!.AwardsMetaManager.IsUpdating)
            _manager.AwardsMetaManager.UpdateAwardsCatalog();
        _manager.ShowChallengesAwardsRetry();
        ShowState();
    }

    private void OnRetry()
    {
        _manager!.Sounds.SoundRequest(AwardsSoundPlacements.click);
        if (_manager.AwardsMetaManager.IsUpdating)
            return;
        Analytics.Action(AwardsActions.retry);
        RequestAwards();
    }

    private void OnCatalogUpdated(bool success) => ShowState();

    private void ShowState()
    {
        var isLoading = _manager!.AwardsMetaManager.IsUpdating;
        _retryContent.Active = !isLoading;
        _loaderContent.Active = isLoading;
        (_title.KeyProperty, _description.KeyProperty) = AwardsManager.GetRetryKeys(
            isOffline: !ApplicationUtils.IsInternetConnection
        );
    }
}
