using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// Base class of the tournament's full screens, with their buttons to go back, open the tutorial and play.
/// </summary>
public abstract class TournamentsScreen : AbstractWindowViewController, IOpen<TournamentUISettings>
{
    [Authored]
    private Button? _backButton;

    [Authored]
    private Button? _helpButton;

    [Authored]
    private Button? _actionButton;

    /// <summary>Settings with which the screen was opened. Null while the screen is closed.</summary>
    protected TournamentUISettings? Settings { get; private set; }
    protected TournamentEvent? Tournament => Settings?.Tournament;
    protected static TournamentsController Controller => TournamentsController.Instance!;

    /// <summary>Name of the screen in the reports.</summary>
    protected abstract PopupType AnalyticsPopUpType { get; }
    protected virtual bool HasTutorial => true;

    /// <summary>Whether the tutorial is about to open by itself.</summary>
    protected bool IsTutorialDue =>
        HasTutorial && Tournament is not null && !Controller.UiController.IsTutorialPopUpShown;

    /// <summary>Called when the tournament has changed while the screen is open.</summary>
    protected abstract void OnTournamentChanged();

    public void Open(TournamentUISettings settings) => Settings = settings;

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _backButton?.Clicked += OnBackButton;
        _helpButton?.Clicked += OnInfoButton;
        _actionButton?.Clicked += OnPlayButton;
        _manager.OnEscape = OnBackButton;
        if (IsTutorialDue)
            PostIfSubscribed(Controller.UiController.ShowTutorialPopUp);
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _backButton?.Clicked -= OnBackButton;
        _helpButton?.Clicked -= OnInfoButton;
        _actionButton?.Clicked -= OnPlayButton;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        if (Controller.Settings.ScreenSortingOrder is >= 0 and var order)
            Node.Get<Canvas>()?.Order = new(order);
        if (Tournament is { } tournament)
        {
            tournament.Data.VisitedTournamentScreen = true;
            Controller.TournamentUpdated += OnTournamentUpdated;
        }
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        Controller.TournamentUpdated -= OnTournamentUpdated;
        Settings = null;
        base.HideLogic(onComplete);
        Controller.UiController.CloseTournamentsScreen();
    }

    /// <summary>Cleans up if the scene was unloaded while the screen was open.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!IsShown)
            return;
        Controller.TournamentUpdated -= OnTournamentUpdated;
        Controller.UiController.CloseTournamentsScreen();
    }

    protected virtual void Close() => _manager.Back(new Dissolve(KivoTransitionType.Back));

    /// <summary>Runs an action in the next frame, because a window above the screen may still be closing.</summary>
    protected void PostIfSubscribed(Action action) =>
        World.Post(() =>
        {
            if (Alive && IsSubscribed)
                action();
        });

    protected void ReportAction(CloseAction action)
    {
        if (Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreenAction(tournament.Name, AnalyticsPopUpType, action);
    }

    protected static void Click() => Controller.Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);

    protected virtual void OnBackButton()
    {
        ReportAction(CloseAction.back);
        Click();
        Close();
    }

    private void OnInfoButton()
    {
        ReportAction(CloseAction.info);
        Click();
        Controller.UiController.ShowTutorialPopUp();
    }

    private void OnPlayButton()
    {
        ReportAction(CloseAction.play);
        Click();
        Controller.Data.AppStateSender.PlayLevelRequested(_actionButton!.Box);
    }

    private void OnTournamentUpdated()
    {
        if (Controller.CurrentTournament is not null)
        {
            OnTournamentChanged();
            return;
        }
        ReportAction(CloseAction.close);
        if (IsSubscribed)
            Close();
    }
}
