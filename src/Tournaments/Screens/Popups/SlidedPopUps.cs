/*
 * Adds tournament analytics, sounds and drawing order to popups with several pages, one for the
 * tutorial and one for a set of medals. The generic base turns each page change into a "continue"
 * or "back" action. The tutorial also reports each page that it shows, while the medal popup
 * reports itself once on opening and once on collecting. The medal popup fills its pages in
 * ShowLogic and must release them in AfterHide, because they hold loaded pictures.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Base class of the tournament popups that have pages.</summary>
public abstract class TournamentsSlidedPopUpVcBase<T> : SlidedPopUpVc<T>
    where T : TournamentWithStepsSettings
{
    [Authored]
    private Canvas? _canvas;

    protected static TournamentsController Controller => TournamentsController.Instance!;
    protected abstract PopupType AnalyticsPopUpType { get; }
    protected override bool DoesBackKeyClose => true;

    protected override void ShowLogic(Action? onComplete)
    {
        // Only an order of 0 or more is passed on; a negative one resets the canvas order to null.
        _canvas?.Order = Settings is { SortingOrder: >= 0 } settings ? new(settings.SortingOrder) : null;
        base.ShowLogic(onComplete);
    }

    protected override void RequestButtonSound() =>
        Controller.Data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);

    protected override void SendOnBoardingStep(int step, int fromStep)
    {
        // The step sent is the page being left, not the one being entered. Going from 2 to 3 sends
        // "continue" with 2, going from 3 to 2 sends "back" with 3, and an unchanged page sends
        // nothing.
        if (step != fromStep && Settings?.Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreenActionWithStep(
                tournament.Name,
                AnalyticsPopUpType,
                fromStep < step ? CloseAction.@continue : CloseAction.back,
                fromStep
            );
    }
}

/// <summary>Explains the tournament. Opens once by itself, and whenever the player asks.</summary>
[PackSafe]
public sealed class TournamentsTutorialPopUpVc : TournamentsSlidedPopUpVcBase<TournamentWithStepsSettings>
{
    public override string ScreenId => "tournaments_tutorial_popup";
    protected override PopupType AnalyticsPopUpType => PopupType.tr_onboarding;

    protected override void OnOpen()
    {
        base.OnOpen();
        // Page numbers in analytics start at 1. The first page is reported here, and later ones by
        // SendOnBoardingStep.
        ReportStep(1);
    }

    protected override void SendOnBoardingStep(int step, int fromStep)
    {
        // The base call reports the action on the old page first, so analytics receives it before
        // the display of the new page.
        base.SendOnBoardingStep(step, fromStep);
        if (step != fromStep)
            ReportStep(step);
    }

    protected override void ClosePopUp()
    {
        // The number of pages serves as the step, which is the last page when counting from 1: a
        // tutorial with 4 pages sends 4.
        if (Settings is { Tournament: { } tournament } settings)
            TournamentsAnalytics.TournamentScreenActionWithStep(
                tournament.Name,
                AnalyticsPopUpType,
                CloseAction.ok,
                settings.Pages.Pages.Count
            );
        base.ClosePopUp();
    }

    private void ReportStep(int step)
    {
        if (Settings is { Tournament: { } tournament } settings)
            TournamentsAnalytics.TournamentScreenWithStep(
                tournament.Name,
                AnalyticsPopUpType,
                settings.Placement,
                step
            );
    }
}

/// <summary>Shows several medals, one on each page.</summary>
[PackSafe]
public sealed class TournamentsFinishedWithAwards : TournamentsSlidedPopUpVcBase<TournamentAwardsPopUpSettings>
{
    [Authored]
    private Node? _pages;

    public override string ScreenId => "tournaments_finish_awards";
    protected override PopupType AnalyticsPopUpType => PopupType.tr_event_reward;

    protected override void OnOpen()
    {
        base.OnOpen();
        if (Settings is { Tournament: { } tournament } settings)
            TournamentsAnalytics.TournamentScreen(tournament.Name, AnalyticsPopUpType, settings.Placement, -1);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        if (Settings is not { } settings)
            return;
        // Zip pairs pages and medals in order and stops at the shorter list. With 5 pages and 3
        // medals, the last 2 pages are not filled here.
        foreach (var (page, medal) in Views.Zip(settings.Medals))
            page.Show(medal, isOnlyOne: false);
    }

    protected override void ClosePopUp()
    {
        if (Settings?.Tournament is { } tournament)
            TournamentsAnalytics.TournamentScreenAction(tournament.Name, AnalyticsPopUpType, CloseAction.collect);
        base.ClosePopUp();
    }

    protected override void AfterHide()
    {
        // Read before base.AfterHide, so the callback does not depend on what the base class does
        // with Settings.
        var onClose = Settings?.OnClose;
        foreach (var page in Views)
            page.Release();
        base.AfterHide();
        if (onClose is not null)
            World.Post(onClose);
    }

    /// <summary>
    /// Evaluated anew on each use, in the order of the child nodes. OfType drops children without a
    /// page view, so they do not use up a medal in the Zip above, and a missing container gives an
    /// empty sequence.
    /// </summary>
    private IEnumerable<TournamentsAwardPageView> Views =>
        _pages?.Children.Select(static page => page.Get<TournamentsAwardPageView>()).OfType<TournamentsAwardPageView>()
        ?? [];
}
