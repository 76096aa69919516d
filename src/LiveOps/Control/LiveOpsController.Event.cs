using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>The current event, from the day it is chosen to the farewell.</summary>
public sealed partial class LiveOpsController
{
    private void SetNewCurrentEvent(LiveOpsEvent? liveOpsEvent)
    {
        if (liveOpsEvent == CurrentEvent) return;
        if (CurrentEvent is { } old) UnloadEvent(old);
        CurrentEvent = liveOpsEvent;
        if (liveOpsEvent is not null)
        {
            if (liveOpsEvent.PackagesValidation.GetAllowedToUpdatePacks() is { } free) ResourceManager.ApplyUpdates(free);
            liveOpsEvent.InitializeEvent();
            liveOpsEvent.StartChecking();
            if (liveOpsEvent.State == LiveOpsEventState.Started) StartTimers(liveOpsEvent);
        }
        CommonProgress.CurrentEventId = CurrentEventId;
        World.Log.Notify(EventChanged, static listener => listener());
    }

    private void UnloadEvent(LiveOpsEvent old)
    {
        StopTimers();
        LiveOpsLocalization.RemoveBannerLocalizationIfExists();
        LiveOpsLocalization.RemoveEventLocalizationIfExists();
        _themeProvider.UnloadCurrent();
        WindowsManager.Unload();
        EventsPrepare.RemoveSelectableById(old.Id);
        ResourceManager.UnloadResources();
    }

    /// <summary>Ends the current event if it is time; without one, looks for the next.</summary>
    public void UpdateState(bool allowFinish)
    {
        if (EventsPrepare.RemoveEventStartedTooEarly()) ConfigController.OnSessionChanged();       // the service knows which event runs now
        if (CurrentEvent is { } current) current.UpdateState(allowFinish);
        else EventsPrepare.TryToSelectEvent();
    }

    /// <summary>The player has taken leave of the current event. The next one gets its turn, wherever he is now.</summary>
    /// <param name="isFinishPopupSeen">He has seen the farewell, which therefore never comes again.</param>
    public void SetEventFinished(int eventId, bool isFinishPopupSeen = false)
    {
        if (CurrentEvent is not { } current || current.Id != eventId) return;
        var wasSeen = current.IsCustomValue(LiveOpsEventProgress.BannerShown);
        LiveOpsAnalytics.LiveOpsState(current, LiveOpsAnalytics.AnalyticsEventState.state_finished,
            wasSeen ? nameof(LiveOpsAnalytics.AMessageFinished.hidden) : nameof(LiveOpsAnalytics.AMessageFinished.skipped));
        SetEventFinished(eventId, current.Progress, current.IsStartEvent, isFinishPopupSeen);
        SetNewCurrentEvent(null);
        EventsPrepare.TryToSelectEvent();
    }

    /// <summary>Writes an event down as over; also one that the player never had.</summary>
    public void SetEventFinished(int eventId, LiveOpsEventProgress progress, bool isStartEvent, bool isFinishPopupSeen = false)
    {
        var unseen = isFinishPopupSeen ? null : LiveOpsTimeManager.ToServerTime(World.Clock.Utc);
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, unseen)) SetEventProgress(eventId, progress);
        // One that was over before the player came was shown to him by a wrong clock.
        if (progress.IsCustomValue(LiveOpsEventProgress.BannerShown) && progress.FinishTimeLong > CommonProgress.InstallDateLong) CommonProgress.IsOldUser = true;
        CommonProgress.AddFinishedEvent(eventId, progress.State, progress.FinishTimeLong);
        if (isStartEvent) SetStartEventState(progress.State);
        CommonProgress.SaveCommonProgress();
        World.Log.Notify(EventFinished, listener => listener(eventId, progress.State));
    }

    /// <summary>Whoever watches a condition for the start of an event: one for each that it has.</summary>
    public List<ILiveOpsConditionChecker> GetSelectionCheckers(LiveopsEventConditionsMeta conditions)
    {
        List<ILiveOpsConditionChecker> checkers = [];
        if (!string.IsNullOrEmpty(conditions.StartDate)) checkers.Add(new LiveOpsTimeConditionChecker());
        if (conditions.AfterCompletingTutorial) checkers.Add(new LiveOpsTutorialConditionChecker(AppStateSender));
        if (conditions.DaysSinceInstall > 0)
            checkers.Add(new LiveOpsDayAfterInstallConditionChecker(LiveOpsTimeManager.FromLiveopsLong(CommonProgress.InstallDateLong), LiveOpsConstants.EventStartHour));
        if (conditions.SessionsSinceInstall > 0) checkers.Add(new LiveOpsSessionConditionChecker(AppStateSender));
        if (conditions.LevelsNeed > 0) checkers.Add(new LiveOpsLevelsNeedConditionChecker(AppStateSender));
        return checkers;
    }

    internal void OnConditionsReached(LiveOpsEvent liveOpsEvent) => EventsPrepare.TryToSelectEvent();

    internal void OnSequenceUpdated(LiveOpsStageBasedProgress progress, LiveOpsSequence sequence) =>
        World.Log.Notify(SequenceUpdated, listener => listener(progress, sequence));

    internal void InitializeEventBannerData(LiveOpsEvent liveOpsEvent)
    {
        // All texts may have come before the banner's own.
        if (liveOpsEvent.LocalizationFiles is null) LiveOpsLocalization.AddBannerLocalization(liveOpsEvent.LocalizationFilesBanner);
        _themeProvider.AddBannerSettings();
    }

    internal void InitializeEventResourcesData(LiveOpsEvent liveOpsEvent)
    {
        if (WindowsManager.Node.Get<IBackButtonListener>() is null) WindowsManager.Node.Add<DefaultBackButtonListener>();
        WindowsManager.Initialize(Data.LocalizationListener, [liveOpsEvent.BundleData!.UiScreenSettings]);
        WindowsManager.Node.Get<CanvasScalerUtil>()?.ApplyReferenceResolution();
        if (liveOpsEvent.IsInternalBanner) _themeProvider.AddBannerSettings();
        _themeProvider.AddEventSettings();
    }

    internal void InitializeEventLocalizationData(LiveOpsEvent liveOpsEvent) => LiveOpsLocalization.AddEventLocalization(liveOpsEvent.LocalizationFiles);

    private void OnEventStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state)
    {
        if (state == LiveOpsEventState.Started) StartTimers(liveOpsEvent);
        else
        {
            LiveOpsAnalytics.LiveOpsState(liveOpsEvent, LiveOpsAnalytics.AnalyticsEventState.state_completed,
                state == LiveOpsEventState.Won ? nameof(LiveOpsAnalytics.AMessageCompleted.progress) : nameof(LiveOpsAnalytics.AMessageCompleted.time));
        }
        if (liveOpsEvent.IsStartEvent) SetStartEventState(state);
        World.Log.Notify(EventStateChanged, listener => listener(liveOpsEvent, state));
    }

    private void OnEventProgressChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventProgress progress)
    {
        if (liveOpsEvent == CurrentEvent) World.Log.Notify(ProgressChanged, static listener => listener());
    }

    private void OnCanShowBanner(LiveOpsEvent liveOpsEvent)
    {
        if (liveOpsEvent == CurrentEvent) World.Log.Notify(EventInitializationStateChanged, listener => listener(liveOpsEvent));
    }

    private void OnCanShowFullUi(LiveOpsEvent liveOpsEvent)
    {
        if (liveOpsEvent != CurrentEvent) return;
        OnCanShowBanner(liveOpsEvent);
        UiAdapter.ReadyToShowEvent();
    }

    private void OnApplyEventRewards(int eventId, List<LiveOpsRewardItem_v3> rewards) => World.Log.Notify(ApplyReward, listener => listener(eventId, rewards));

    /// <summary>The final state of the start event is written once.</summary>
    private void SetStartEventState(LiveOpsEventState state)
    {
        if (CommonProgress.StartEventState > LiveOpsEventState.Started || CommonProgress.StartEventState >= state) return;
        CommonProgress.StartEventState = state;
        CommonProgress.SaveCommonProgress();
    }

    private void StartTimers(LiveOpsEvent liveOpsEvent)
    {
        StopTimers();
        _timer = TimerBehaviour.Instance.SetupTimer(liveOpsEvent.FinishDate, OnTimeFinished);
        _timerUiFinish = TimerBehaviour.Instance.SetupTimer(GetUiFinishTime(liveOpsEvent.FinishDate), OnUiTimeFinished);
    }

    private void StopTimers()
    {
        TimerBehaviour.Instance.StopTimer(_timer);
        TimerBehaviour.Instance.StopTimer(_timerUiFinish);
        (_timer, _timerUiFinish) = (null, null);
    }

    private void OnTimeFinished() => UpdateState(allowFinish: false);

    /// <summary>Nobody is left alone on the screen of an event that ended days ago.</summary>
    private void OnUiTimeFinished()
    {
        if (WindowsManager.GetTop() is not null) OpenStartScreen();
    }

    private void OnHideLiveOpsUi() => WindowsManager.CloseTopmost(withOpenPrevious: false);
}
