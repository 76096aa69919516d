/*
 * Shows the tutorial pages of the current event and reports the steps of a first viewing. Open
 * decides whether this is a first viewing and has to run before the pages are shown, because
 * ReportStep depends on that result. LayOut has the viewer create the pages from the event's
 * resources and then fits the popup to them. OnDone leads to the event's screen, or just back if
 * no settings were given.
 */
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsConstants;

namespace KivoChess.LiveOps;

/// <summary>
/// The tutorial of an event. It opens by itself once for each type of event, and whenever the player asks for it.
/// </summary>
[PackSafe]
public class LiveOpsEventTutorialPopUpVc : LiveOpsPagesPopUpVc, IOpen<EventScreenSettings>
{
    [Authored]
    private LiveOpsTutorialPopupDynamicConfigurator _dynamicConfigurator = null!;

    [Authored]
    private LiveOpsTutorialPagesViewer _pagesViewer = null!;

    private EventScreenSettings? _uiScreenSettings;

    /// <summary>Whether the player has seen this tutorial before. Then his steps are not reported.</summary>
    private bool _isTutorialCompleted;

    public override string ScreenId => "event_tutorial_popup";

    public virtual void Open(EventScreenSettings value)
    {
        _dynamicConfigurator.ConfigureWidth(_manager as WindowsManager);
        _uiScreenSettings = value;
        if (Controller.CurrentEvent is not { } current)
            return;
        // Read before CompleteTutorial. In the other order even the first viewing would count as
        // seen, and no step would be reported.
        _isTutorialCompleted = Controller.CommonProgress.IsTutorialCompleted(current.EventType);
        // Marked when the popup opens, so a tutorial that is closed halfway also counts as seen.
        if (!_isTutorialCompleted)
            Controller.CommonProgress.CompleteTutorial(current.EventType);
        if (value.IsOnBoarding)
            current.SetCustomValue(LiveOpsEventProgress.Tutorial, null);
        ReportStep(OnBoardingStep.Tutorial);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        LayOut(_uiScreenSettings?.TargetTutorialPage ?? 0);
    }

    protected override void LayOut(int page)
    {
        var width = _dynamicConfigurator.Width;
        _pagesViewer.ShowPages(Controller, width, out var height);
        var title = ShowPages(_pagesViewer.PagesCount, width, page);
        _dynamicConfigurator.ConfigureHeight(title, height);
    }

    protected override void ClearPages() => _pagesViewer.ClearPages();

    /// <summary>
    /// Pages count from 0 but are reported from 1, so page 0 adds "1" to the prefix. The invariant
    /// format keeps the digits the same in each language.
    /// </summary>
    protected override void OnPageShown(int page) =>
        ReportStep(FormattableString.Invariant($"{OnBoardingStep.TutorialPrefix}{page + 1}"));

    protected override void OnDone()
    {
        SoundClick();
        if (_uiScreenSettings is not { } settings)
            _manager.Back();
        else
            OpenEventScreen(
                new()
                {
                    CurrentPage = settings.CurrentPage,
                    Placement = LiveOpsAnalytics.OpenPlacement.none,
                    OpenPlacement = LiveOpsScreenPlacement.Tutorial,
                }
            );
    }

    /// <summary>
    /// The flag does not change after Open, so a first viewing reports its later pages too,
    /// although the tutorial is already stored as completed.
    /// </summary>
    private void ReportStep(string step)
    {
        if (!_isTutorialCompleted)
            Controller.CurrentEvent?.ReportOnBoarding(step);
    }
}

[PackSafe]
public sealed class LiveOpsTutorialPagesViewer : LiveOpsPagesViewerBase<LiveOpsSliderPage>
{
    private Asset<LiveOpsSliderPage>[] _pages = [];

    public void ShowPages(LiveOpsController controller, float pageWidth, out float requiredHeight)
    {
        ClearPages();
        // Without an event or tutorial pages the array is empty, and the viewer is prepared for 0
        // pages.
        _pages = controller.CurrentEvent?.Resources.GetTutorialPages()?.GetPages() ?? [];
        PrepareViewer(_pages.Length, pageWidth);
        CreatePages();
        requiredHeight = Height;
    }

    /// <summary>
    /// The index refers to the array that ShowPages stored, and the asset's value is read only when
    /// its page is requested.
    /// </summary>
    protected override LiveOpsSliderPage GetPageTemplate(int index) => _pages[index].Value;
}
