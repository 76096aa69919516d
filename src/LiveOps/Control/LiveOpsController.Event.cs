/*
 * Keeps at most one event current and moves it through loading, running, ending and removal.
 * EventsPrepare picks an event and hands it to SetNewCurrentEvent, which unloads the old one,
 * starts the new one and tells the listeners. State changes and two timers then drive the event
 * until SetEventFinished records the result, clears the event and asks for the next selection. The
 * timers, CurrentEvent and CommonProgress are shared by these steps, so a result must be recorded
 * before the next event is selected.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>This part manages the current event, from its selection to its finish popup.</summary>
public sealed partial class LiveOpsController
{
    /// <summary>
    /// EventsPrepare gets this method as its callback for a selected event, and SetEventFinished
    /// calls it with null to leave no event current.
    /// </summary>
    private void SetNewCurrentEvent(LiveOpsEvent? liveOpsEvent)
    {
        // Without this check, selecting the same event again would unload its resources and start
        // it anew.
        if (liveOpsEvent == CurrentEvent)
            return;
        if (CurrentEvent is { } old)
            UnloadEvent(old);
        CurrentEvent = liveOpsEvent;
        if (liveOpsEvent is not null)
        {
            // Updates are applied before the event is initialized, so that its packs are not
            // replaced after it has begun to use them.
            if (liveOpsEvent.PackagesValidation.GetAllowedToUpdatePacks() is { } free)
                ResourceManager.ApplyUpdates(free);
            liveOpsEvent.InitializeEvent();
            liveOpsEvent.StartChecking();
            // An event that is already running needs its timers now, while one that starts later
            // gets them from OnEventStateChanged. If both happen, StartTimers replaces the first
            // pair, so no timer runs twice.
            if (liveOpsEvent.State == LiveOpsEventState.Started)
                StartTimers(liveOpsEvent);
        }
        // The id is stored before the listeners run, so that they find the event and its saved id
        // in agreement.
        CommonProgress.CurrentEventId = CurrentEventId;
        World.Log.Notify(EventChanged, static listener => listener());
    }

    /// <summary>
    /// Releases what the event has loaded but leaves CurrentEvent as it is, so the caller must
    /// replace or clear it afterwards.
    /// </summary>
    private void UnloadEvent(LiveOpsEvent old)
    {
        // Stops the timers first, so that neither can fire for an event whose windows and
        // resources are gone.
        StopTimers();
        LiveOpsLocalization.RemoveBannerLocalizationIfExists();
        LiveOpsLocalization.RemoveEventLocalizationIfExists();
        _themeProvider.UnloadCurrent();
        WindowsManager.Unload();
        // Takes the event out of the candidates, so that the next selection does not start from an
        // unloaded event.
        EventsPrepare.RemoveSelectableById(old.Id);
        ResourceManager.UnloadResources();
    }

    /// <summary>
    /// Ends the current event if it is won or its time is over. If there is none, selects the next event.
    /// </summary>
    public void UpdateState(bool allowFinish)
    {
        if (EventsPrepare.RemoveEventStartedTooEarly())
            ConfigController.OnSessionChanged(); // requests the configuration, because another event may be running now
        // A current event only updates itself here. A new one is selected in this call only if
        // there was none.
        if (CurrentEvent is { } current)
            current.UpdateState(allowFinish);
        else
            EventsPrepare.TryToSelectEvent();
    }

    /// <summary>
    /// Removes the current event, because the player is done with it, and selects the next one at once.
    /// </summary>
    /// <param name="isFinishPopupSeen">
    /// Whether the player has seen the finish popup, which is then never shown again.
    /// </param>
    public void SetEventFinished(int eventId, bool isFinishPopupSeen = false)
    {
        // A late call for an event that has already been replaced must not end its successor.
        if (CurrentEvent is not { } current || current.Id != eventId)
            return;
        // The finish is reported as hidden if the banner was shown, and as skipped if it was not.
        var wasSeen = current.IsCustomValue(LiveOpsEventProgress.BannerShown);
        LiveOpsAnalytics.LiveOpsState(
            current,
            LiveOpsAnalytics.AnalyticsEventState.state_finished,
            wasSeen
                ? nameof(LiveOpsAnalytics.AMessageFinished.hidden)
                : nameof(LiveOpsAnalytics.AMessageFinished.skipped)
        );
        // The order matters: the result is recorded while the event is still at hand, then the
        // place is cleared, and only then is the next event selected, with the finished one
        // already on record.
        SetEventFinished(eventId, current.Progress, current.IsStartEvent, isFinishPopupSeen);
        SetNewCurrentEvent(null);
        EventsPrepare.TryToSelectEvent();
    }

    /// <summary>Saves that an event is over, even if the player never had it.</summary>
    public void SetEventFinished(
        int eventId,
        LiveOpsEventProgress progress,
        bool isStartEvent,
        bool isFinishPopupSeen = false
    )
    {
        // The Finished value holds the current UTC time while the popup is still to be seen, and
        // null once it has been. The progress is written only if SetCustomValue returns true.
        var unseen = isFinishPopupSeen ? null : LiveOpsTimeManager.FormatForServer(World.Clock.Utc);
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, unseen))
            SetEventProgress(eventId, progress);
        // An event that ended before the installation was only shown because the clock was wrong, and does not count.
        if (
            progress.IsCustomValue(LiveOpsEventProgress.BannerShown)
            && progress.FinishTimeLong > CommonProgress.InstallDateLong
        )
            CommonProgress.IsOldUser = true;
        CommonProgress.AddFinishedEvent(eventId, progress.State, progress.FinishTimeLong);
        if (isStartEvent)
            SetStartEventState(progress.State);
        // Saves the finished event and the old user mark together, before the listeners run, so
        // that they act on stored data.
        CommonProgress.SaveCommonProgress();
        World.Log.Notify(EventFinished, listener => listener(eventId, progress.State));
    }

    /// <summary>Returns a checker for each start condition of an event.</summary>
    public List<ILiveOpsConditionChecker> GetSelectionCheckers(LiveopsEventConditionsMeta conditions)
    {
        // A condition that is empty, false or zero adds no checker, so the list can be empty. The
        // required numbers are not passed on here: with DaysSinceInstall at 3, the checker gets
        // only the installation date and the start hour.
        List<ILiveOpsConditionChecker> checkers = [];
        if (!string.IsNullOrEmpty(conditions.StartDate))
            checkers.Add(new LiveOpsTimeConditionChecker());
        if (conditions.AfterCompletingTutorial)
            checkers.Add(new LiveOpsTutorialConditionChecker(AppStateSender));
        if (conditions.DaysSinceInstall > 0)
            checkers.Add(
                new LiveOpsDayAfterInstallConditionChecker(
                    LiveOpsTimeManager.FromLiveopsLong(CommonProgress.InstallDateLong),
                    LiveOpsConstants.EventStartHour
                )
            );
        if (conditions.SessionsSinceInstall > 0)
            checkers.Add(new LiveOpsSessionConditionChecker(AppStateSender));
        if (conditions.LevelsNeed > 0)
            checkers.Add(new LiveOpsLevelsNeedConditionChecker(AppStateSender));
        return checkers;
    }

    /// <summary>
    /// EventsPrepare makes the choice, so the event that has just met its conditions is not
    /// necessarily the one that becomes current.
    /// </summary>
    internal void OnConditionsReached(LiveOpsEvent liveOpsEvent) => EventsPrepare.TryToSelectEvent();

    internal void OnSequenceUpdated(LiveOpsStageBasedProgress progress, LiveOpsSequence sequence) =>
        World.Log.Notify(SequenceUpdated, listener => listener(progress, sequence));

    internal void InitializeEventBannerData(LiveOpsEvent liveOpsEvent)
    {
        // Adds the banner's texts, unless all texts of the event are already loaded.
        if (liveOpsEvent.LocalizationFiles is null)
            LiveOpsLocalization.AddBannerLocalization(liveOpsEvent.LocalizationFilesBanner);
        _themeProvider.AddBannerSettings();
    }

    /// <summary>
    /// Must be called only once the event's bundle is loaded, because BundleData is read without a
    /// null check.
    /// </summary>
    internal void InitializeEventResourcesData(LiveOpsEvent liveOpsEvent)
    {
        // The window node outlives a single event, so the listener is added only if none is there
        // yet.
        if (WindowsManager.Node.Get<IBackButtonListener>() is null)
            WindowsManager.Node.Add<DefaultBackButtonListener>();
        WindowsManager.Initialize(Data.LocalizationListener, [liveOpsEvent.BundleData!.UiScreenSettings]);
        WindowsManager.Node.Get<CanvasScalerUtil>()?.ApplyReferenceResolution();
        if (liveOpsEvent.IsInternalBanner)
            _themeProvider.AddBannerSettings();
        _themeProvider.AddEventSettings();
    }

    internal void InitializeEventLocalizationData(LiveOpsEvent liveOpsEvent) =>
        LiveOpsLocalization.AddEventLocalization(liveOpsEvent.LocalizationFiles);

    /// <summary>
    /// Any state other than Started is reported as completed, with the reason "progress" for Won
    /// and "time" for the rest. The timers are not stopped here, so the later one can still close
    /// the event's screen after the end.
    /// </summary>
    private void OnEventStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state)
    {
        if (state == LiveOpsEventState.Started)
            StartTimers(liveOpsEvent);
        else
        {
            LiveOpsAnalytics.LiveOpsState(
                liveOpsEvent,
                LiveOpsAnalytics.AnalyticsEventState.state_completed,
                state == LiveOpsEventState.Won
                    ? nameof(LiveOpsAnalytics.AMessageCompleted.progress)
                    : nameof(LiveOpsAnalytics.AMessageCompleted.time)
            );
        }
        if (liveOpsEvent.IsStartEvent)
            SetStartEventState(state);
        World.Log.Notify(EventStateChanged, listener => listener(liveOpsEvent, state));
    }

    private void OnEventProgressChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventProgress progress)
    {
        // Other events can change their progress too, for example in a merge, but ProgressChanged
        // concerns the current one alone.
        if (liveOpsEvent == CurrentEvent)
            World.Log.Notify(ProgressChanged, static listener => listener());
    }

    private void OnCanShowBanner(LiveOpsEvent liveOpsEvent)
    {
        if (liveOpsEvent == CurrentEvent)
            World.Log.Notify(EventInitializationStateChanged, listener => listener(liveOpsEvent));
    }

    private void OnCanShowFullUi(LiveOpsEvent liveOpsEvent)
    {
        if (liveOpsEvent != CurrentEvent)
            return;
        // Listeners learn of the new state before the adapter is told that the event is ready to
        // show.
        OnCanShowBanner(liveOpsEvent);
        UiAdapter.ReadyToShowEvent();
    }

    private void OnApplyEventRewards(int eventId, List<LiveOpsRewardItem_v3> rewards) =>
        World.Log.Notify(ApplyReward, listener => listener(eventId, rewards));

    /// <summary>Saves the state of the start event. A final state never changes.</summary>
    private void SetStartEventState(LiveOpsEventState state)
    {
        // The state only moves up in the order of the enum. A second Started after a stored
        // Started, for example, changes and saves nothing.
        if (CommonProgress.StartEventState > LiveOpsEventState.Started || CommonProgress.StartEventState >= state)
            return;
        CommonProgress.StartEventState = state;
        CommonProgress.SaveCommonProgress();
    }

    /// <summary>
    /// Sets one timer for the end of the event and one for closing its screen. Earlier timers are
    /// stopped first, so repeated calls leave a single pair.
    /// </summary>
    private void StartTimers(LiveOpsEvent liveOpsEvent)
    {
        StopTimers();
        _timer = TimerBehaviour.Instance.SetupTimer(liveOpsEvent.FinishDate, OnTimeFinished);
        _timerUiFinish = TimerBehaviour.Instance.SetupTimer(GetUiFinishTime(liveOpsEvent.FinishDate), OnUiTimeFinished);
    }

    /// <summary>
    /// Also runs before the first start, when both fields are null. Clearing them keeps a stopped
    /// timer from being stopped again.
    /// </summary>
    private void StopTimers()
    {
        TimerBehaviour.Instance.StopTimer(_timer);
        TimerBehaviour.Instance.StopTimer(_timerUiFinish);
        _timer = null;
        _timerUiFinish = null;
    }

    /// <summary>
    /// The timer does not end the event itself but lets it check its own state. If no event is
    /// current, this selects one.
    /// </summary>
    private void OnTimeFinished() => UpdateState(allowFinish: false);

    /// <summary>Returns to the menu if the screen of an event is still open days after its end.</summary>
    private void OnUiTimeFinished()
    {
        // Without an open window the player is not on an event screen, and nothing has to be
        // closed.
        if (WindowsManager.GetTop() is not null)
            OpenStartScreen();
    }

    private void OnHideLiveOpsUi() => WindowsManager.CloseTopmost(withOpenPrevious: false);
}
