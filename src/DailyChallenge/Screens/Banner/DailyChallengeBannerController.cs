/*
 * Shows today's progress on the menu and keeps it current. Show draws the view and attaches the
 * listeners for theme, migration and date, which stay until Hide. Subscribe and Unsubscribe attach
 * and detach only the tap and the session listener. Day and month key are read from the clock at
 * each use, so a redraw after midnight shows the new day without any stored date to reset.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Banner of the daily challenge on the menu. A tap starts today's level, or opens the calendar if the level is won.
/// </summary>
public sealed partial class DailyChallengeBannerController : Component, IMenuEntry
{
    /// <summary>
    /// Upper limit of the bar's fill, so that a day at 0.98 that does not yet count as done is
    /// drawn at 0.95 and does not look full.
    /// </summary>
    private const float MaxProgress = 0.95f;
    private const float CompletedStarScale = 1.2f;

    [Authored]
    private Button _button = null!;

    [Authored]
    private LocalizedRichTextField _dateText = null!;

    [Authored]
    private LocalizedRichTextField _buttonText = null!;

    [Authored]
    private Label _buttonLabel = null!;

    [Authored]
    private Image _buttonImage = null!;

    [Authored]
    private Image _completedDayBackground = null!;

    [Authored]
    private Image _imageDisc = null!;

    [Authored]
    private Image _imageStar = null!;

    [Authored]
    private Image _progressImage = null!;

    [Authored]
    private Node _progressImageRoot = null!;
    /// <summary>
    /// True between Show and Hide. OnDestroyed reads it to know whether listeners still have to be
    /// removed.
    /// </summary>
    private bool _isShown;

    /// <summary>Never raised, because the banner is either always or never offered.</summary>
    public event Action? Changed
    {
        add { }
        remove { }
    }

    /// <summary>
    /// Accepts a missing controller and then returns false, so the menu can ask before the
    /// challenge is set up.
    /// </summary>
    public bool IsOffered => DailyChallengeContext.GetInstance<DailyChallengeController>() is { IsInitialized: true };
    public bool HasContent => true;

    private static DailyChallengeController Controller => DailyChallengeContext.Service<DailyChallengeController>();
    private static IKivoAppController AppController => DailyChallengeContext.Service<IKivoAppController>();
    private static DailyChallengeDataController Days => DailyChallengeContext.Service<DailyChallengeDataController>();
    private static DateTime Today => DailyChallengeTimeManager.Today;
    private static string ActualKey => DailyChallengeUtils.ToDateStringBackend(Today);

    void IMenuEntry.Show(IMenu menu)
    {
        // Must be set before a tap is handled, because errors are shown in this menu's windows.
        _menu = menu;
        _isShown = true;
        CheckBannerState();
        UpdateView();
        ThemeManager.OnThemeChanged += UpdateView;
        Days.MigrationCompleted += UpdateView;
        // Adds the listener here and not in Subscribe, because the date can also change while a window covers the menu.
        Controller.OnDateChanged += OnDateChanged;
    }

    void IMenuEntry.Subscribe()
    {
        _button.Clicked += BannerClick;
        AppController.SessionStateChanged += OnSessionStateChanged;
    }

    void IMenuEntry.Unsubscribe()
    {
        _button.Clicked -= BannerClick;
        AppController.SessionStateChanged -= OnSessionStateChanged;
    }

    void IMenuEntry.Hide()
    {
        _isShown = false;
        ThemeManager.OnThemeChanged -= UpdateView;
        Days.MigrationCompleted -= UpdateView;
        Controller.OnDateChanged -= OnDateChanged;
        // Ends a wait for a download, so that a pack arriving later does not start a level from a
        // hidden banner.
        StopWaiting();
    }

    protected override void OnDestroyed()
    {
        if (!_isShown)
            return;
        ((IMenuEntry)this).Hide();
        // Hide does not remove this listener, because it belongs to Subscribe. If Unsubscribe has
        // already run, removing it again has no effect.
        AppController.SessionStateChanged -= OnSessionStateChanged;
    }

    private void OnSessionStateChanged(KivoSessionState state)
    {
        // A new session can need a new report even if the pack's state is the same.
        if (state == KivoSessionState.started)
            CheckBannerState();
    }

    private void OnDateChanged()
    {
        // The awaited pack may belong to the previous month now. The wait ends without an error or
        // a level, and the player has to tap again.
        if (_isWaiting)
            CloseLoadingScreen();
        UpdateView();
    }

    private void UpdateView()
    {
        // Each property is set for both states, because the same banner goes from done back to
        // playable when the date changes. For example, 0.4 gives the continue text and a fill of
        // 0.4, and 0 gives the play text.
        var progress = Controller.GetProgressForDay(Today);
        var isDone = Constants.IsDone(progress);
        _dateText.Values = [new DayOfMonth(Today.Day)];
        _dateText.KeyProperty = string.Create(CultureInfo.InvariantCulture, $"month_{Today.Month:00}_day");
        _buttonText.KeyProperty =
            isDone ? "dc_banner_completed"
            : progress > 0 ? "dc_banner_continue"
            : "dc_banner_play";
        _buttonImage.Enabled = !isDone;
        _completedDayBackground.Node.Active = isDone;
        _progressImageRoot.Active = !isDone;
        _progressImage.Fill = Math.Clamp(progress, 0, MaxProgress);
        _imageStar.Box.Scale = new(isDone ? CompletedStarScale : 1);
        Color(_imageDisc, isDone ? "calendar_progress_bar_star_back" : "banner_button_default");
        Color(_imageStar, isDone ? "banner_star_unlocked" : "banner_star_locked");
        Color(_buttonLabel, isDone ? "dc_banner_button_text_completed" : "text_banner_default");

        static void Color(Visual visual, string key)
        {
            // If the theme has no such color, the visual keeps its present one.
            if (ThemeManager.GetColorStatic(key, out var color))
                visual.Color = color;
        }
    }
}
