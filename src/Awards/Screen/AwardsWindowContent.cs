using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <param name="OnBackButtonClick">The player has seen enough.</param>
public sealed record AwardsWindowContentData(AwardsManager AwardsManager, Action OnBackButtonClick);

/// <summary>
/// The awards, below a control that chooses between their kinds where there is more than one. What is new is counted there until the player
/// has had it before his eyes.
/// </summary>
public sealed class AwardsWindowContent : AbstractWindowContent
{
    [Authored] private List<Button> _closeButtons = [];
    [Authored] private ToastController _toastController = null!;
    [Authored] private SegmentedControlsV2 _segmentedControls = null!;
    [Authored] private AwardsTabsViewerBase _viewer = null!;

    /// <summary>How much further down the awards begin with the control than without.</summary>
    [Authored] private float _roomForSegmented = 44;

    private AwardsWindowContentData _data = null!;
    private AwardsToastController _toast = null!;
    private List<AwardsTabType> _tabs = [];
    private float _viewerTop;
    private int _currentIndex;      // stays for the next time
    private bool _isShown;

    private AwardsManager Manager => _data.AwardsManager;
    private bool HasSegmentControls => _tabs.Count > 1;
    private AwardsTabType CurrentTab => _tabs.ElementAtOrDefault(_currentIndex);

    public override void OnInit(object? data)
    {
        _data = (AwardsWindowContentData)data!;
        _toast = new(Manager, _toastController);
        _viewer.Initialize(Manager);
        _viewerTop = _viewer.Box.Insets.Top;
    }

    public override void ShowLogic()
    {
        Analytics.Open();
        _tabs = Manager.GetAllTabs();
        if (_currentIndex >= _tabs.Count) _currentIndex = 0;
        Manager.CheckUnwatched(disableNotify: true);
        ShowSegments();
        _viewer.Box.Insets = _viewer.Box.Insets with { Top = _viewerTop + (HasSegmentControls ? _roomForSegmented : 0) };

        Manager.UnwatchedCountChanged += UpdateBadges;
        Manager.AwardsCountChanged += OnAwardsChanged;
        Manager.OnCatalogUpdated += OnCatalogUpdated;
        Manager.SetTabWatched(CurrentTab);
        _toast.OnShowScreen();
        _toast.AddAwardType(AwardTypeOf(CurrentTab));
        _viewer.Show(_tabs, _currentIndex);
        _isShown = true;
    }

    public override void HideLogic()
    {
        _isShown = false;
        _toast.OnHideScreen(animated: false);
        Manager.UnwatchedCountChanged -= UpdateBadges;
        Manager.AwardsCountChanged -= OnAwardsChanged;
        Manager.OnCatalogUpdated -= OnCatalogUpdated;
        _viewer.Hide();
    }

    public override void OnSubscribe()
    {
        _segmentedControls.Subscribe();
        _toast.Subscribe();
        _viewer.TabChanged += OnSwiped;
        _viewer.TabActivated += OnTabActivated;
        foreach (var button in _closeButtons) button.Clicked += OnCloseClick;
    }

    public override void OnUnsubscribe()
    {
        _segmentedControls.Unsubscribe();
        _toast.Unsubscribe();
        _viewer.TabChanged -= OnSwiped;
        _viewer.TabActivated -= OnTabActivated;
        foreach (var button in _closeButtons) button.Clicked -= OnCloseClick;
    }

    public override void OnUnload() => _toast.OnUnloadScreen();

    public override void OnOrientationChanged()
    {
        if (_toastController.Node.Active) _toastController.OnOrientationChanged();
        _viewer.Refresh();
    }

    /// <summary>Writes everything anew, in another language for example.</summary>
    public void Refresh()
    {
        if (!_isShown) return;
        ShowSegments();
        _segmentedControls.Subscribe();
        _viewer.Refresh();
    }

    public void BeforeHideWithTransition()
    {
        Click();
        Analytics.Action(AwardsActions.back);
        _toast.OnHideScreen(animated: true);
    }

    private void ShowSegments()
    {
        _segmentedControls.Node.Active = HasSegmentControls;
        if (HasSegmentControls)
            _segmentedControls.Init(new([.. _tabs.Select(tab => new SegmentedControlsSetupItemV2(Manager.GetLocalizedTab(tab), Badge(tab)))], OnTabClick, _currentIndex, subscribed: false));
    }

    /// <summary>What comes while the player looks at it is seen at once.</summary>
    private void OnAwardsChanged()
    {
        _viewer.Refresh();
        Manager.SetTabWatched(CurrentTab);
    }

    /// <summary>Awards that the old catalogue did not know are in the tabs now, and count from now on.</summary>
    private void OnCatalogUpdated(bool success)
    {
        if (!success) return;
        Manager.SetTabWatched(CurrentTab);
        UpdateBadges();
    }

    private void UpdateBadges()
    {
        for (var i = 0; i < _tabs.Count; i++) _segmentedControls.SetControlBadge(i, Badge(_tabs[i]));
    }

    private string? Badge(AwardsTabType tab) => Manager.GetUnwatchedCountByTab(tab) is > 0 and var count ? count.ToString(CultureInfo.InvariantCulture) : null;

    private void OnTabClick(int index)
    {
        Click();
        if (index == _currentIndex) return;
        _viewer.Select(index);
        ChangeTab(index);
    }

    private void OnSwiped(int index)
    {
        if (index == _currentIndex) return;
        Click();
        ChangeTab(index);
    }

    private void ChangeTab(int index)
    {
        _currentIndex = index;
        _segmentedControls.SelectControl(index, animated: true);
        _toast.SetAwardType(AwardTypeOf(CurrentTab));
        Manager.SetTabWatched(CurrentTab);
        UpdateBadges();
    }

    /// <summary>A tab that is half in view may complain about missing pictures, too.</summary>
    private void OnTabActivated(int index) => _toast.AddAwardType(AwardTypeOf(_tabs[index]));

    private void OnCloseClick() => _data.OnBackButtonClick();
    private void Click() => Manager.Sounds.SoundRequest(AwardsSoundPlacements.click);
    private static AwardType AwardTypeOf(AwardsTabType tab) => tab == AwardsTabType.Challenges ? AwardType.Challenge : AwardType.Event;
}
