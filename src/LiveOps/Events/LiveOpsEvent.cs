using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>
/// One live event with this player's progress: its state, start, end and rewards. Saves all changes at once. <see
/// cref="Implementation"/> defines how the event is played.
/// </summary>
public sealed partial class LiveOpsEvent
{
    /// <summary>
    /// Largest possible difference between two time zones. If a start date has moved further, the service has changed
    /// it.
    /// </summary>
    private static readonly TimeSpan _maxTimeZoneShift = TimeSpan.FromHours(26);

    private readonly LiveOpsEventInitializationData _initializationData;

    public LiveOpsEvent(
        LiveOpsEventConfig config,
        LiveOpsEventProgress progress,
        List<ILiveOpsConditionChecker>? checkers,
        LiveOpsEventInitializationData initializationData
    )
    {
        Config = config;
        Progress = progress;
        _initializationData = initializationData;
        Implementation = LiveOpsImplementationFactory.GetImplementation(config.EventType, initializationData, this);
        StartConditions = new(checkers, OnStartConditionsReached);
        Resources = new(initializationData.ResourceManager, config);
        Awards = new([.. (config.CustomAwards?.Awards ?? []).OfType<LiveOpsCustomAwardItemMeta>()], config.Id);
        PackagesValidation = new(
            config,
            initializationData.ResourceManager,
            () => initializationData.Controller.AppStateSender.GetBannerType(),
            new(
                ValidateSequence,
                OnValidatedBanner,
                OnValidatedResources,
                OnValidatedLocalization,
                OnValidatedLevels,
                OnPackRejected
            )
        );
    }

    public LiveOpsEventConfig Config { get; }
    public LiveOpsEventProgress Progress { get; }
    public LiveOpsStageBasedEvent Implementation { get; }
    public LiveOpsEventStartConditionsManager StartConditions { get; }
    public LiveOpsEventResourcesManager Resources { get; }
    public LiveOpsEventAwardsManager Awards { get; }
    public LiveOpsEventPackagesValidationManager PackagesValidation { get; }

    // Contents of the event's packs. Each is null until its pack is loaded.
    public LiveOpsBundleData? BundleData { get; private set; }
    public LiveOpsBannerData? BannerData { get; private set; }
    public LiveOpsBannerVcBase? BannerVc { get; private set; }
    public LocalizationTextFiles? LocalizationFiles { get; private set; }
    public LocalizationTextFiles? LocalizationFilesBanner { get; private set; }

    /// <summary>Whether this is, or was, the current event.</summary>
    public bool IsEventInitialized { get; private set; }
    public bool CanShowBanner { get; private set; }

    /// <summary>Whether all packs are loaded, so that the event can be opened.</summary>
    public bool CanShowFullUi { get; private set; }

    public int Id => Config.Id;
    public string AnalyticsId => Config.AnalyticsId ?? "";
    public bool IsStartEvent => Config.StartEvent;
    public LiveOpsEventType EventType => Config.EventType;
    public bool IsUniversal => Config.IsUniversal;
    public bool IsLevelPreview => Config.IsPreview;
    public bool IsInternalBanner => Config.BannerPack is null;
    public int SegmentId => Progress.Segment;
    public int CompletePercent => Implementation.CompletePercent;

    // Both dates are the current time if the event has not started.
    public DateTime StartDate => LiveOpsTimeManager.FromLiveopsLong(Progress.StartTimeLong);
    public DateTime FinishDate =>
        Progress.FinishTimeLong == 0 ? LiveOpsTimeManager.Now : GetFinishDate(Config, Progress);

    /// <summary>
    /// Whether the start date has come. False if a clock that was set ahead has started the event too early.
    /// </summary>
    public bool IsStartDateReached => HasReachedStartDate(Config, Progress);

    public LiveOpsEventState State
    {
        get => Progress.State;
        set
        {
            if (value == Progress.State)
                return;
            if (!Enum.IsDefined(value))
                throw new ArgumentOutOfRangeException(nameof(value), value, null);
            Progress.State = value;
            OnStateChanged(value);
        }
    }

    /// <summary>
    /// Returns whether the start date has come, which is the same moment in all time zones. If the service has
    /// postponed the event since this player started it, uses the date on which he started.
    /// </summary>
    public static bool HasReachedStartDate(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        (
            config.GetStartDate(out var start) && !IsPostponed(config, progress)
                ? start
                : LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong)
        ) <= LiveOpsTimeManager.Now;

    /// <summary>
    /// Returns whether the event starts at least a day later for all others than it did for this player.
    /// </summary>
    public static bool IsPostponed(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        progress.StartTimeLong != 0
        && config.GetStartDate(out var start)
        && start - LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong) >= TimeSpan.FromDays(1);

    /// <summary>
    /// Returns the end that was announced at the start. It stays the same moment if the player travels to another time
    /// zone.
    /// </summary>
    public static DateTime GetFinishDate(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        var hasDate = config.GetStartDate(out var start);
        if (progress.FinishTimeLong == 0)
            return hasDate ? start.AddSeconds(config.Duration) : LiveOpsTimeManager.Now;
        var (end, shift) = (
            LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong),
            start - LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong)
        );
        return hasDate && shift.Duration() <= _maxTimeZoneShift ? end + shift : end;
    }

    /// <summary>Makes this the current event and opens its downloaded packs.</summary>
    public void InitializeEvent()
    {
        IsEventInitialized = true;
        PackagesValidation.AllowValidation();
        TryStartAndShowEvent();
    }

    public void StartChecking()
    {
        if (State != LiveOpsEventState.Idle && IsStartDateReached)
            StartConditions.ManualSetReached();
        else if (!StartConditions.IsStarted)
            StartConditions.StartChecking(Config.GetConditionsMeta(), Progress.Current);
    }

    public void StopChecking() => StartConditions.StopChecking();

    /// <summary>Ends the event if it is won or its time is over. Returns whether it ended.</summary>
    /// <param name="allowFinish">
    /// Whether to end the event even if the player could still finish a started level.
    /// </param>
    public bool UpdateState(bool allowFinish)
    {
        if (State != LiveOpsEventState.Started)
            return false;
        if (CheckWinCondition())
        {
            Progress.ActualFinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
            State = LiveOpsEventState.Won;
            return true;
        }
        if (LiveOpsTimeManager.Now < FinishDate || (IsEventInitialized && IsLastChance() && !allowFinish))
            return false;
        Progress.ActualFinishTimeLong = Progress.FinishTimeLong;
        // The event is lost if the player has won at least one level, otherwise missed. The saved values show this even
        // if the levels are not loaded.
        State =
            Progress.EventStage != 0 || CompletePercent != 0 || IsCustomValue(LiveOpsEventProgress.HasDoneLevels)
                ? LiveOpsEventState.Lost
                : LiveOpsEventState.Missed;
        return true;
    }

    public bool IsLastChance() =>
        Implementation.IsLastChance() && !_initializationData.Controller.IsUiTimeFinished(FinishDate);

    public bool CheckWinCondition() =>
        IsEventInitialized && Implementation.IsInitialized && Implementation.CheckWinCondition();

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);

    public bool GetCustomValue(string key, out string? value) => Progress.GetCustomValue(key, out value);

    public bool SetCustomValue(string key, string? value)
    {
        if (!Progress.SetCustomValue(key, value))
            return false;
        Save();
        return true;
    }

    /// <summary>Reports a step of the player's way into the event. Each step is reported once.</summary>
    public void ReportOnBoarding(string step)
    {
        if (Progress.CompletedOnBoardingSteps.Contains(step))
            return;
        LiveOpsOnBoarding(AnalyticsId, Id, step, LiveOpsConstants.OnBoardingStep.TotalSteps, SegmentId);
        Progress.CompletedOnBoardingSteps.Add(step);
        Save();
    }

    public bool IsNeedToMerge(LiveOpsEventProgress? syncProgress) => Progress.IsNeedToMerge(syncProgress);

    /// <summary>
    /// Merges the progress of another copy of the player's data into this one. Returns whether anything has changed.
    /// </summary>
    public bool Merge(
        ILiveOpsProgressCollection syncCollection,
        LiveOpsEventProgress syncProgress,
        bool syncLevelsInProgress
    )
    {
        var changed = Progress.Merge(syncProgress);
        if (State != LiveOpsEventState.Idle)
            StartConditions.ManualSetReached();
        changed |= Implementation.OnMerge(syncCollection, syncLevelsInProgress);
        if (!changed)
            return false;
        Save();
        UpdateState(allowFinish: false);
        return true;
    }

    internal void Save()
    {
        _initializationData.ProgressCollection.SetProgress(Id, Progress);
        _initializationData.ProgressChanged(this, Progress);
    }

    private void OnStartConditionsReached()
    {
        TryStartAndShowEvent();
        _initializationData.Controller.OnConditionsReached(this);
    }

    /// <summary>Starts the event as soon as its banner can be shown. Levels and screens may be loaded later.</summary>
    private void TryStartAndShowEvent()
    {
        if (IsEventInitialized && StartConditions.IsReached && PackagesValidation.CanShowBanner())
        {
            if (State < LiveOpsEventState.Started)
            {
                TrySelectSegment();
                State = LiveOpsEventState.Started;
            }
            if (!CanShowBanner)
            {
                CanShowBanner = true;
                _initializationData.CanShowBanner(this);
            }
            if (PackagesValidation.IsPackagesValidAll && !CanShowFullUi)
            {
                SetCustomValue(LiveOpsEventProgress.WasInitialized, null);
                LiveOpsState(this, AnalyticsEventState.state_active);
                CanShowFullUi = true;
                _initializationData.CanShowFullUi(this);
                return;
            }
        }
        LiveOpsState(this, AnalyticsEventState.state_wait, EventToToAnalyticsStates(this));
    }

    private void OnStateChanged(LiveOpsEventState state)
    {
        switch (state)
        {
            case LiveOpsEventState.Started:
                var start = Config.GetStartDate(out var date) ? date : LiveOpsTimeManager.Now;
                Progress.StartTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start);
                Progress.FinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(start.AddSeconds(Config.Duration));
                LiveOpsStarted(this);
                break;
            case LiveOpsEventState.Lost or LiveOpsEventState.Missed:
                LiveopsFinish(Config, FinishReason.timeout, Progress.EventStage, SegmentId);
                break;
            case LiveOpsEventState.Won:
                LiveopsFinish(Config, FinishReason.win, Progress.EventStage, SegmentId);
                break;
        }
        _initializationData.StateChanged(this, state);
        Save();
    }
}
