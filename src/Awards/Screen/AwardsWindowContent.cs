using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <param name="OnBackButtonClick">Called when the player closes the awards.</param>
public sealed record AwardsWindowContentData(AwardsManager AwardsManager, Action OnBackButtonClick);

/// <summary>
/// Content of the awards screen. If there are several types of awards, a control above them selects one. It also shows
/// how many new awards of a type the player has not seen yet.
/// </summary>
public sealed class AwardsWindowContent : AbstractWindowContent
{
    [Authored]
    private List<Button> _closeButtons = [];

    [Authored]
    private ToastController _toastController = null!;

    [Authored]
    private SegmentedControlsV2 _segmentedControls = null!;

    [Authored]
    private AwardsTabsViewerBase _viewer = null!;

    /// <summary>How much lower the awards start if the control is visible.</summary>
    [Authored]
    private float _roomForSegmented = 44;

    private AwardsWindowContentData _data = null!;
    private AwardsToastController _toast = null!;
    private List<AwardsTabType> _tabs = [];
    private float _viewerTop;
    private int _currentIndex; // kept when the screen is opened again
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
        _currentIndex = ChooseFirstTab();
        Manager.CheckUnwatched(disableNotify: true);
        ShowSegments();
        _viewer.Box.Insets = _viewer.Box.Insets with
        {
            Top = _viewerTop + (HasSegmentControls ? _roomForSegmented : 0),
        };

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
        foreach (var button in _closeButtons)
            button.Clicked += OnCloseClick;
    }

    public override void OnUnsubscribe()
    {
        _segmentedControls.Unsubscribe();
        _toast.Unsubscribe();
        _viewer.TabChanged -= OnSwiped;
        _viewer.TabActivated -= OnTabActivated;
        foreach (var button in _closeButtons)
            button.Clicked -= OnCloseClick;
    }

    public override void OnUnload() => _toast.OnUnloadScreen();

    public override void OnOrientationChanged()
    {
        if (_toastController.Node.Active)
            _toastController.OnOrientationChanged();
        _viewer.Refresh();
    }

    /// <summary>Updates all texts, for example in another language.</summary>
    public void Refresh()
    {
        if (!_isShown)
            return;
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

    /// <summary>
    /// Returns the tab with the newest award, if the player has not seen it yet. Otherwise, and always on a phone,
    /// returns the tab that was open last.
    /// </summary>
    private int ChooseFirstTab()
    {
        if (ScreenUtils.IsTablet && Manager.FindTabOfNewestUnwatched() is { } tab)
            return _tabs.IndexOf(tab);
        return _currentIndex < _tabs.Count ? _currentIndex : 0;
    }

    private void ShowSegments()
    {
        _segmentedControls.Node.Active = HasSegmentControls;
        if (HasSegmentControls)
            _segmentedControls.Init(
                new(
                    [
                        .. _tabs.Select(tab => new SegmentedControlsSetupItemV2(
                            Manager.GetLocalizedTab(tab),
                            Badge(tab)
                        )),
                    ],
                    OnTabClick,
                    _currentIndex,
                    subscribed: false
                )
            );
    }

    /// <summary>Shows new awards. Those in the visible tab count as seen at once.</summary>
    private void OnAwardsChanged()
    {
        _viewer.Refresh();
        Manager.SetTabWatched(CurrentTab);
    }

    /// <summary>
    /// Updates the number of new awards, because the old catalogue may not have contained all of them.
    /// </summary>
    private void OnCatalogUpdated(bool success)
    {
        if (!success)
            return;
        Manager.SetTabWatched(CurrentTab);
        UpdateBadges();
    }

    private void UpdateBadges()
    {
        for (var i = 0; i < _tabs.Count; i++)
            _segmentedControls.SetControlBadge(i, Badge(_tabs[i]));
    }

    private string? Badge(AwardsTabType tab) =>
        Manager.GetUnwatchedCountByTab(tab) is > 0 and var count ? count.ToString(CultureInfo.InvariantCulture) : null;

    private void OnTabClick(int index)
    {
        Click();
        if (index == _currentIndex)
            return;
        _viewer.Select(index);
        ChangeTab(index);
    }

    private void OnSwiped(int index)
    {
        if (index == _currentIndex)
            return;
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

    /// <summary>Allows the message about missing pictures also for a tab that is only partly visible.</summary>
    private void OnTabActivated(int index) => _toast.AddAwardType(AwardTypeOf(_tabs[index]));

    private void OnCloseClick() => _data.OnBackButtonClick();

    private void Click() => Manager.Sounds.SoundRequest(AwardsSoundPlacements.click);

    private static AwardType AwardTypeOf(AwardsTabType tab) =>
        tab == AwardsTabType.Challenges ? AwardType.Challenge : AwardType.Event;
}
