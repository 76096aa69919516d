/*
 * Shows how a tournament, or the trial games before it, has ended, in popups that share one life
 * cycle. Open stores the settings and reports the popup to analytics, ShowLogic applies the
 * drawing order and the content of the subclass, and the button closes the popup through the
 * manager. AfterHide then clears the settings and posts the caller's callback. Settings is filled
 * by Open and emptied by AfterHide, so the code between them reads it with null checks.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// A popup with one button that shows how something has ended. Its callback runs after it has closed.
/// </summary>
public abstract class FinishPopUpBase<T> : AbstractWindowViewController, IOpen<T>
    where T : TournamentUISettings
{
    [Authored]
    private Button? _actionButton;

    [Authored]
    private Canvas? _canvas;

    protected T? Settings { get; private set; }
    protected static TournamentsController Controller => TournamentsController.Instance!;
    protected abstract PopupType AnalyticsPopUpType { get; }

    public virtual void Open(T settings)
    {
        Settings = settings;
        // Without a tournament the popup still opens, but nothing is sent to analytics.
        if (settings.Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreen(tournament.Name, AnalyticsPopUpType, settings.Placement, -1);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _actionButton?.Clicked += OnButtonPressed;
        // Escape runs the same handler as the button, so it also reports the action and requests
        // the click sound.
        _manager.OnEscape = OnButtonPressed;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _actionButton?.Clicked -= OnButtonPressed;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        // Zero counts as a real order: 0 gives the canvas order 0, while -1 or missing settings
        // give it null.
        _canvas?.Order = Settings is { SortingOrder: >= 0 } settings ? new(settings.SortingOrder) : null;
        base.ShowLogic(onComplete);
    }

    protected override void AfterHide()
    {
        base.AfterHide();
        // Must be read before Settings is cleared on the next line, or the callback would be lost.
        var onClose = Settings?.OnClose;
        Settings = null;
        if (onClose is not null)
            World.Post(onClose); // one frame later, because the popup is still being closed
    }

    private void OnButtonPressed()
    {
        if (Settings?.Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreenAction(tournament.Name, AnalyticsPopUpType, CloseAction.ok);
        Controller.Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);
        _manager.Back();
    }
}

/// <summary>Tells the player that he has joined the leaderboard.</summary>
[PackSafe]
public sealed class TournamentsCalibrationFinishedPopUpVc : FinishPopUpBase<TournamentUISettings>
{
    [Authored]
    private LocalizedRichTextField? _description;

    public override string ScreenId => "tournaments_calibration_finished_pop_up";
    protected override PopupType AnalyticsPopUpType => PopupType.tr_event_calibration;

    protected override void ShowLogic(Action? onComplete)
    {
        // A null or empty key leaves the text that the field already has.
        if (Controller.Settings.CalibrationFinishKey is { Length: > 0 } key)
            _description?.KeyProperty = key;
        base.ShowLogic(onComplete);
    }
}

/// <summary>Shown at the end of a tournament in which the player has won nothing.</summary>
[PackSafe]
public sealed class TournamentsNextTimePopUpVc : FinishPopUpBase<TournamentUISettings>
{
    public override string ScreenId => "tournaments_tournament_next_time_pop_up";
    protected override PopupType AnalyticsPopUpType => PopupType.tr_event_next_time;
}

/// <summary>Shows the medal of a player who has won only one.</summary>
[PackSafe]
public sealed class TournamentsFinishedWithAward : FinishPopUpBase<TournamentAwardPopUpSettings>
{
    [Authored]
    private TournamentsAwardPageView? _page;

    public override string ScreenId => "tournaments_finish_award";
    protected override PopupType AnalyticsPopUpType => PopupType.tr_event_reward;

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // The award id of an achievement has to be parsed before it can be compared with MedalId.
        // If no achievement matches, Find returns null, and the page then only clears itself.
        if (Settings is { Tournament: { } tournament } settings)
            _page?.Show(
                tournament.Achievements.Find(won =>
                    TournamentsAwardsController.ParseAwardId(won.AwardId) == settings.MedalId
                ),
                isOnlyOne: true
            );
    }

    protected override void AfterHide()
    {
        _page?.Release();
        base.AfterHide();
    }
}
