/*
 * Shows won rewards as pages in a popup and leads to the event's screen when the player is done.
 * Open stores the settings and sets the width, and has to run before ShowLogic, which lays out the
 * pages and marks the rewards as visited. LayOut lets the viewer create the pages, then sizes the
 * popup from the height that the viewer returns. The viewer takes its templates from the current
 * event, so without an event there are no pages.
 */
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>Settings for the reward popup.</summary>
public sealed class EventRewardPopupSettings
{
    /// <summary>The rewards, each with a page of its own.</summary>
    public required IReadOnlyList<LiveOpsRewardItem_v3> Rewards { get; init; }
    public int EventId { get; init; }

    /// <summary>Name of the event in the reports.</summary>
    public string EventName { get; init; } = "";
    public int SegmentId { get; init; } = -1;
    public OpenPlacement Placement { get; init; }

    /// <summary>
    /// Called when the player has closed the popup. The event's screen is already opening, but may not be visible yet.
    /// </summary>
    public Action? OnCloseCallback { get; init; }
    /// <summary>
    /// Counts the pages that are shown, not the entries of Rewards: if the first reward has no
    /// template, page 0 shows the second one.
    /// </summary>
    public int TargetRewardPage { get; init; }
}

/// <summary>Shows the rewards that the player has just won. After that, they no longer count as new.</summary>
[PackSafe]
public class EventRewardPopUpVc : LiveOpsPagesPopUpVc, IOpen<EventRewardPopupSettings>
{
    [Authored]
    private LiveOpsRewardedPopupDynamicConfigurator _dynamicConfigurator = null!;

    [Authored]
    private LiveOpsRewardsPagesViewer _pagesViewer = null!;

    private EventRewardPopupSettings _settings = null!;
    /// <summary>
    /// Taken in Open, so ShowLogic marks the rewards of that event even if the current event has
    /// changed since. Null if there was none.
    /// </summary>
    private LiveOpsEvent? _gameEvent;

    public override string ScreenId => "event_reward_popup";

    public virtual void Open(EventRewardPopupSettings value)
    {
        _settings = value;
        _dynamicConfigurator.ConfigureWidth(_manager as WindowsManager);
        LiveopsPopupOpen(value.EventName, value.EventId, PopupType.g_event_reward, value.Placement, value.SegmentId);
        _gameEvent = Controller.CurrentEvent;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        LayOut(_settings.TargetRewardPage);
        _gameEvent?.VisitReward();
        Controller.Sounds.PlaySound(SoundPlacement.WinSound);
    }

    protected override void LayOut(int page)
    {
        // The order matters: the pages need the width, their count decides about the title and the
        // paginator, and the popup's height needs both the title and the page height.
        var width = _dynamicConfigurator.Width;
        _pagesViewer.ShowPages(_settings.Rewards, Controller, width, out var height);
        var title = ShowPages(_pagesViewer.PagesCount, width, page);
        _dynamicConfigurator.ConfigureHeight(title, height, withPaginator: _pagesViewer.PagesCount > 1);
    }

    protected override void ClearPages() => _pagesViewer.ClearPages();

    protected override void OnDone()
    {
        SoundClick();
        LiveopsPopupClose(
            _settings.EventName,
            _settings.EventId,
            PopupType.g_event_reward,
            CloseAction.claim,
            _settings.SegmentId
        );
        // Read before the event's screen opens and called afterwards, so the callback does not
        // depend on what opening does to this popup.
        var onClose = _settings.OnCloseCallback;
        OpenEventScreen(new() { Placement = OpenPlacement.none, OpenPlacement = LiveOpsScreenPlacement.RewardPopup });
        onClose?.Invoke();
    }
}

/// <summary>Creates a page for each reward. Rewards that the event has no page for are left out.</summary>
[PackSafe]
public sealed class LiveOpsRewardsPagesViewer : LiveOpsPagesViewerBase<LiveOpsSliderPageRewardBase>
{
    private LiveOpsRewardPopupPagesScriptable? _settings;
    private List<LiveOpsRewardItem_v3> _items = [];

    public void ShowPages(
        IReadOnlyList<LiveOpsRewardItem_v3> items,
        LiveOpsController controller,
        float pageWidth,
        out float requiredHeight
    )
    {
        // Has to come before the next line, because ClearPages also sets _settings to null.
        ClearPages();
        _settings = controller.CurrentEvent?.Resources.GetRewardsPopupSettings();
        // Of three rewards with one lacking a template, two remain. Without settings the
        // comparison fails for each item, so the list is empty.
        _items = [.. items.Where(item => _settings?.GetTemplate(item.Type) is not null)];
        PrepareViewer(_items.Count, pageWidth);
        CreatePages();
        // Read only after the pages have been created and could be measured.
        requiredHeight = Height;
    }

    public override void ClearPages()
    {
        base.ClearPages();
        _settings = null;
    }

    /// <summary>
    /// Neither value can be null for an index in _items, because ShowPages kept only items with a
    /// template.
    /// </summary>
    protected override LiveOpsSliderPageRewardBase GetPageTemplate(int index) =>
        _settings!.GetTemplate(_items[index].Type)!;

    protected override float ShowAndGetPageHeight(LiveOpsSliderPageRewardBase page, int index) =>
        page.ShowAndGetHeight(_items[index]);

    protected override void ClearPageAction(LiveOpsSliderPageRewardBase page)
    {
        // The page may already have been destroyed, in which case only the base class cleans up.
        if (page.Alive)
            page.Hide();
        base.ClearPageAction(page);
    }
}
