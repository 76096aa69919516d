/*
 * Shows the months as pages of a sliding strip and ties them to the arrows, the tab bar, the play
 * button and the cup pictures. Open only stores the settings; PlayShow then runs the show logic,
 * in which ShowPages sets up the pager first and the rows second, because Fill compares its index
 * with the pager's current page. A page turn passes through OnPageTurned when it starts and
 * OnPageAnimationEnded when it ends, which stores the month in Calendar, so that a later ShowPages
 * stays on it. Input listeners follow OnSubscribe and OnUnsubscribe, while data listeners follow
 * SetListening.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <param name="OnSubscribe">Called when the calendar accepts input.</param>
/// <param name="OnTabBarClick">Called when the player has selected a tab.</param>
/// <param name="StarCorners">
/// Position of the star on the result screen. Null if the player comes from another screen.
/// </param>
/// <param name="LastPlayedDay">
/// The day that the player has just played. Null if he has opened the calendar from elsewhere.
/// </param>
public sealed record DailyChallengeCalendarWindowSettings(
    Action? OnSubscribe,
    Action<TabBarButtonType>? OnTabBarClick,
    Action? OnBackEscape,
    Vector2[]? StarCorners = null,
    DateTime? LastPlayedDay = null
);

/// <summary>
/// The calendar, with a page for each month from the player's first month to the current one. The player selects a day
/// and starts it with the play button.
/// </summary>
public sealed partial class DailyChallengeCalendarWindow
    : AbstractWindowViewController,
        IOpen<DailyChallengeCalendarWindowSettings>,
        IShowAnimation,
        IHideAnimation,
        IRowSource,
        ISizeHook
{
    private const float ShowHideSeconds = 0.1f;
    private const float ArrowFadeSeconds = 0.2f;

    [Authored]
    private PageStrip _pager = null!;

    [Authored]
    private RowList _pages = null!;

    [Authored]
    private Asset<DailyChallengeCalendarMonthBehaviour> _month;

    [Authored]
    private Button _prevButton = null!;

    [Authored]
    private Button _nextButton = null!;

    [Authored]
    private Group _prevButtonCanvasGroup = null!;

    [Authored]
    private Group _nextButtonCanvasGroup = null!;

    [Authored]
    private Box _tabBarRoot = null!;

    [Authored]
    private Box _controls = null!;

    [Authored]
    private Image _fadeImage = null!;

    [Authored]
    private ToastController _toast = null!;

    /// <summary>
    /// The service properties ask the context at their first use and keep the result, so creating
    /// the window needs no service yet.
    /// </summary>
    private DailyChallengeController Controller => field ??= DailyChallengeContext.Service<DailyChallengeController>();
    private IDailyChallengeAppStateSender App =>
        field ??= DailyChallengeContext.Service<IDailyChallengeAppStateSender>();
    private DailyChallengeCalendarDataController Calendar =>
        field ??= DailyChallengeContext.Service<DailyChallengeCalendarDataController>();
    private DailyChallengeDataController DataController =>
        field ??= DailyChallengeContext.Service<DailyChallengeDataController>();
    private DailyChallengeSoundController Sounds =>
        field ??= DailyChallengeContext.Service<DailyChallengeSoundController>();
    private DailyChallengeCupsProvider Cups => field ??= DailyChallengeContext.Service<DailyChallengeCupsProvider>();

    private DailyChallengeCalendarWindowSettings _settings = new(null, null, null);
    private DailyChallengeCalendarMonthBehaviour _monthTemplate = null!;
    private DailyChallengeToasts _toasts = null!;
    private TabBarController _tabBar = null!;
    /// <summary>
    /// The reason that OnPageTurned reports to analytics. TurnPage and GoToPage change it just for
    /// their own call and leave it at swipe, so a later turn that comes from neither counts as a
    /// swipe.
    /// </summary>
    private CalendarMoving _movedBy;
    private DateTime? _completedDay;
    /// <summary>
    /// Only set while PlayShow runs the show logic. Pages that are filled later get null and so do
    /// not select this day again.
    /// </summary>
    private DateTime? _lastPlayedDay;
    private bool _isListening;
    /// <summary>
    /// Whether the window took input when the app's popup opened, and so must take it again when
    /// the popup closes.
    /// </summary>
    private bool _wasSubscribed;
    /// <summary>
    /// The size for which LayOut last ran. OnSizeChanged compares with it to skip needless work.
    /// </summary>
    private Vector2 _layoutSize;

    public override string ScreenId => "dc_calendar";

    /// <summary>Returns the visible page. May be null while the window is opening.</summary>
    public DailyChallengeCalendarMonthBehaviour? GetCurrentMonth() =>
        _pages.RowAt(_pager.Current) as DailyChallengeCalendarMonthBehaviour;

    public void Open(DailyChallengeCalendarWindowSettings value) => _settings = value;

    int IRowSource.Count => Calendar.GetMonthsData().Count;

    Component IRowSource.TemplateOf(int index) => _monthTemplate;

    /// <summary>
    /// A page is as long as the window is wide, so one page fills the view.
    /// </summary>
    float? IRowSource.LengthOf(int index) => Box.Size.X;

    void IRowSource.Fill(Component row, int index)
    {
        var page = (DailyChallengeCalendarMonthBehaviour)row;
        // Removes each listener before it is added, because the same page may be filled several times.
        page.CupImage.ToastRequest -= _toasts.Request;
        page.CupImage.ToastRequest += _toasts.Request;
        page.DaySelected -= OnDaySelected;
        page.DaySelected += OnDaySelected;
        page.SetData(Calendar.GetMonthByIndex(index), _lastPlayedDay);
        // Only the current page loads its cup while the pages are filled. The others wait until
        // they are turned to, which limits the pictures in memory.
        page.LoadOrReleaseCup(index == _pager.Current);
    }

    void IRowSource.Release(Component row) => ((DailyChallengeCalendarMonthBehaviour)row).OnHidden();

    protected override void OnInit()
    {
        _monthTemplate = _month.Value;
        _tabBar = Controller.GetTabBarTemplate()!.Copy(_tabBarRoot);
        _toasts = new(_toast, ToastScreen.calendar, "dc_toast_description", "dc_toast_offline_description");
        // These two handlers stay for the life of the window, so they also run while it takes no
        // input or is hidden.
        _pager.PageTurned += OnPageTurned;
        _pager.SlideFinished += OnPageAnimationEnded;
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // Must be read before ResetCompletedLevel below. A completed level takes precedence over
        // the day in the settings: if the 5th was completed, both fields hold the 5th; if nothing
        // was completed, _completedDay is null and _lastPlayedDay comes from the settings.
        _completedDay = Calendar.IsLevelCompleted ? Calendar.CurrentLevelDate : null;
        _lastPlayedDay = _completedDay ?? _settings.LastPlayedDay;
        showLogic();
        _lastPlayedDay = null; // from now on the player selects the days
        _fadeImage.Node.Active = true;
        // The cover starts opaque, after the pages were filled behind it, and is switched off once
        // it is clear.
        _fadeImage.Uncover(ShowHideSeconds).Ease(Eases.Linear).From(1f).OnDone(() => _fadeImage.Node.Active = false);
        Calendar.ResetCompletedLevel();
        // The routine receives onComplete, so the caller is not told here that the window is
        // ready.
        Start(UpdateDataAndShowAnimations(onComplete));
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        // The cover becomes opaque before hideLogic runs, so the player does not see the pages
        // being cleared. It stays active afterwards, and PlayShow starts again from the opaque
        // state.
        _fadeImage.Node.Active = true;
        _fadeImage
            .FadeTo(1, ShowHideSeconds)
            .Ease(Eases.Linear)
            .From(0f)
            .OnDone(() =>
            {
                hideLogic();
                onComplete?.Invoke();
            });
    }

    protected override void ShowLogic(Action? onComplete)
    {
        SetListening(true);
        _toasts.OnShowScreen();
        _tabBar.Node.Active = true;
        _tabBar.SetButtons(App.GetTabBarButtons(), TabBarButtonType.DailyChallenge);
        _tabBar.Show();
        _popover.Node.Active = false;
        // The base gets null instead of the callback, which is called at the end of this method,
        // when the pages are in place.
        base.ShowLogic(null);
        ShowPages();
        // Reported here and not in ShowPages, because ShowPages also runs at each change of the
        // calendar's data and would count the same visit again.
        DailyChallengeAnalytics.DailyChallengeMonthShow(
            Calendar.GetMonthByIndex(_pager.Current).Month,
            CalendarMoving.show_calendar
        );
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        SetListening(false);
        SetLocked(false);
        _toasts.OnHideScreen();
        FinishStarFlight();
        HideLoadingAnimation(animated: false);
        Controller.EnableAutorotation(); // a stopped animation may have disabled rotation
        // Pages still in the strip have not gone through Release, so they are told here that they
        // are hidden.
        foreach (var (_, page) in _pages.ActiveRows)
            ((DailyChallengeCalendarMonthBehaviour)page).OnHidden();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        _prevButton.Clicked += OnPrevious;
        _nextButton.Clicked += OnNext;
        _playButton.Clicked += OnPlayButtonClick;
        _tabBar.Subscribe(OnTabBarClick, Click);
        // The settings are read when escape is pressed, so a later Open takes effect without
        // subscribing again.
        _manager.OnEscape = () => _settings.OnBackEscape?.Invoke();
        _toasts.Subscribe();
        SubscribeForContent();
        // Called last, when the window's own listeners are in place.
        _settings.OnSubscribe?.Invoke();
    }

    protected override void OnUnsubscribe()
    {
        _prevButton.Clicked -= OnPrevious;
        _nextButton.Clicked -= OnNext;
        _playButton.Clicked -= OnPlayButtonClick;
        _tabBar.Unsubscribe();
        _manager.OnEscape = null;
        _toasts.Unsubscribe();
        UnsubscribeFromContent();
    }

    /// <summary>
    /// Updates the layout after the window was resized or rotated. The pages do the same for themselves.
    /// </summary>
    void ISizeHook.OnSizeChanged()
    {
        if (!IsShown || Box.Size == _layoutSize)
            return;
        // The star's flight is ended before the layout changes, because its target would move away
        // under it.
        FinishStarFlight();
        LayOut();
    }

    protected override void OnDestroyed()
    {
        // Without this, the events of Calendar and App would still hold the destroyed window and
        // call it.
        SetListening(false);
        base.OnDestroyed();
    }

    /// <summary>Updates all pages and shows the month that the calendar has selected.</summary>
    private void ShowPages()
    {
        LayOut();
        // Keeps the index within the months: with 5 months, index 7 becomes 4. The inner Max
        // matters for an empty list, where the upper limit would be -1 and Clamp would throw; it
        // gives page 0 instead.
        var page = Math.Clamp(Calendar.OpeningMonthIndex, 0, Math.Max(Calendar.GetMonthsData().Count - 1, 0));
        _pager.Show(Calendar.GetMonthsData().Count, page);
        // The loading animation belongs to one awaited month, so it must go when another month is
        // now in view.
        if (_awaitedMonth is not null && _awaitedMonth != Calendar.GetMonthByIndex(page).DateKey)
            HideLoadingAnimation(animated: true);
        _pages.Show(this, keepPlace: true);
        UpdatePlayButtonText();
        ShowArrows(animated: false);
    }

    private void LayOut()
    {
        _layoutSize = Box.Size;
        var place = MonthLayout.For(_layoutSize);
        _controls.ExtraSize = place.Size;
        _controls.Scale = new Vector2(place.Scale);
        _playButton.Box.Offset = new(place.PlayX, place.PlayBottomMargin);
        _playButton.Box.Scale = new Vector2(place.PlayScale);
        // The box is scaled as well, so the size is divided by the scale first: a width of 300 at
        // scale 1.5 is set as 200 and appears as 300.
        _playButton.Box.ExtraSize = new Vector2(place.PlayWidth, place.PlayHeight) / place.PlayScale;
        _prevButton.Box.Offset = new(place.PreviousX, -place.ArrowY);
        // NextX is measured from the left edge, but this offset from the right one: with a width
        // of 1000, a NextX of 940 becomes -60.
        _nextButton.Box.Offset = new(place.NextX - place.Size.X, -place.ArrowY);
        _prevButton.Box.Scale = _nextButton.Box.Scale = new Vector2(place.ArrowScale);
    }

    /// <summary>Adds or removes the listeners for changes of the calendar's data and for popups of the app.</summary>
    private void SetListening(bool isListening)
    {
        // Makes repeated calls harmless, such as HideLogic followed by OnDestroyed, and prevents
        // ShowPages from being added twice.
        if (isListening == _isListening)
            return;
        _isListening = isListening;
        if (isListening)
        {
            Calendar.CalendarDataChanged += ShowPages;
            App.AppPopupStateChanged += OnAppPopupStateChanged;
        }
        else
        {
            Calendar.CalendarDataChanged -= ShowPages;
            App.AppPopupStateChanged -= OnAppPopupStateChanged;
        }
    }

    private void OnAppPopupStateChanged(bool opened)
    {
        if (!opened && _wasSubscribed)
            Subscribe();
        // IsSubscribed must be read before Unsubscribe below changes it. On closing, this resets
        // the flag, so one popup restores the input once. If the window took no input before the
        // popup, it takes none afterwards.
        _wasSubscribed = opened && IsSubscribed;
        if (opened)
            Unsubscribe();
    }

    private void OnPrevious() => TurnPage(-1);

    private void OnNext() => TurnPage(1);

    private void TurnPage(int by)
    {
        // The reason is set around the call, so it reaches analytics only if the pager raises
        // PageTurned within Turn.
        _movedBy = CalendarMoving.arrow_tap;
        _pager.Turn(by);
        _movedBy = CalendarMoving.swipe;
    }

    /// <summary>Shows a month that the player has not selected himself.</summary>
    private void GoToPage(int page)
    {
        if (page == _pager.Current)
            return;
        _pager.GoTo(page);
        _movedBy = CalendarMoving.show_calendar;
        // Called directly with the reason set for this one call, so that a jump gets the same
        // sound, cup, button text and arrows as a turn.
        OnPageTurned(page, page);
        _movedBy = CalendarMoving.swipe;
    }

    private void OnPageTurned(int page, int from)
    {
        Click();
        HideLoadingAnimation(animated: true);
        // Uses _movedBy, so callers must set the reason before this point.
        DailyChallengeAnalytics.DailyChallengeMonthShow(Calendar.GetMonthByIndex(page).Month, _movedBy);
        (_pages.RowAt(page) as DailyChallengeCalendarMonthBehaviour)?.LoadOrReleaseCup(true);
        UpdatePlayButtonText();
        ShowArrows(animated: true);
    }

    /// <summary>Releases the cup pictures of all pages that are not visible.</summary>
    private void OnPageAnimationEnded()
    {
        // A slide can end after the window was hidden, or with no pages, when there is no month to
        // store or look up.
        if (!IsShown || _pager.Count == 0)
            return;
        // ShowPages opens this index, so a change of data does not send the player back to an
        // earlier month.
        Calendar.OpeningMonthIndex = _pager.Current;
        UpdatePlayButtonText(); // a distant page did not exist yet when the strip started to move
        foreach (var (index, page) in _pages.ActiveRows)
            ((DailyChallengeCalendarMonthBehaviour)page).LoadOrReleaseCup(index == _pager.Current);
        Cups.CacheHResCupForMonth(Calendar.GetMonthByIndex(_pager.Current).DateKey);
    }

    private void ShowArrows(bool animated)
    {
        // The first page has no previous arrow and the last no next one. With no pages, 0 < -1 is
        // false as well, so both are hidden.
        Show(_prevButtonCanvasGroup, _pager.Current > 0);
        Show(_nextButtonCanvasGroup, _pager.Current < _pager.Count - 1);

        void Show(Group arrow, bool isThere)
        {
            // Input changes at once, even when the opacity fades, so a tap on a vanishing arrow
            // cannot turn past the end.
            arrow.Interactable = arrow.TakesTouches = isThere;
            if (animated)
                arrow.FadeTo(isThere ? 1 : 0, ArrowFadeSeconds);
            else
                arrow.Opacity = isThere ? 1 : 0;
        }
    }

    private void OnTabBarClick(TabBarButtonType button)
    {
        // The calendar is this tab already, so selecting it again must not reach the caller.
        if (button != TabBarButtonType.DailyChallenge)
            _settings.OnTabBarClick?.Invoke(button);
    }

    private void Click() => Sounds.PlaySound(DailyChallengeSoundType.Click);
}
