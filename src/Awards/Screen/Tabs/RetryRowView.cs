using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Stands where awards should be but cannot be had. It asks for them once by itself each time it is shown, and when the connection comes
/// back; else the player decides. When they come, the tab shows them in its place.
/// </summary>
public sealed class RetryRowView : Component
{
    private const double CheckSeconds = 1;

    [Authored] private Node _retryContent = null!, _loaderContent = null!;
    [Authored] private LocalizedRichTextField _title = null!, _description = null!;
    [Authored] private Button _retryButton = null!;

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
        if (_manager is not null) _manager.OnCatalogUpdated -= OnCatalogUpdated;
    }

    private IEnumerator<Wait> RequestWhenConnected()
    {
        yield return Wait.NextFrame;        // whoever has awards may report them at once, and the list that shows this row is still being filled
        var wasConnected = false;
        while (true)
        {
            var isConnected = ApplicationUtils.IsInternetConnection;
            if (isConnected && !wasConnected) RequestAwards();
            else if (isConnected != wasConnected) ShowState();
            wasConnected = isConnected;
            yield return Wait.RealSeconds(CheckSeconds);
        }
    }

    private void RequestAwards()
    {
        if (!_manager!.AwardsMetaManager.IsUpdating) _manager.AwardsMetaManager.UpdateAwardsCatalog();
        _manager.ShowChallengesAwardsRetry();
        ShowState();
    }

    private void OnRetry()
    {
        _manager!.Sounds.SoundRequest(AwardsSoundPlacements.click);
        if (_manager.AwardsMetaManager.IsUpdating) return;
        Analytics.Action(AwardsActions.retry);
        RequestAwards();
    }

    private void OnCatalogUpdated(bool success) => ShowState();

    private void ShowState()
    {
        var isLoading = _manager!.AwardsMetaManager.IsUpdating;
        (_retryContent.Active, _loaderContent.Active) = (!isLoading, isLoading);
        (_title.KeyProperty, _description.KeyProperty) = AwardsManager.GetRetryKeys(isOffline: !ApplicationUtils.IsInternetConnection);
    }
}
