using KivoChess.Ui;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>
/// One live event as it runs for this player: when it begins, when and how it ends, what it has brought. Every change is stored at once.
/// What it is played with is up to its <see cref="Implementation"/>.
/// </summary>
public sealed partial class LiveOpsEvent
{
    /// <summary>From the first time zone to the last. Whatever is more, the service has another date now.</summary>
    private static readonly TimeSpan _maxTimeZoneShift = TimeSpan.FromHours(26);

    private readonly LiveOpsEventInitializationData _initializationData;

    public LiveOpsEvent(LiveOpsEventConfig config, LiveOpsEventProgress progress, List<ILiveOpsConditionChecker>? checkers, LiveOpsEventInitializationData initializationData)
    {
        (Config, Progress, _initializationData) = (config, progress, initializationData);
        Implementation = LiveOpsImplementationFactory.GetImplementation(config.SeasonalType, initializationData, this);
        StartConditions = new(checkers, OnStartConditionsReached);
        Resources = new(initializationData.ResourceManager, config);
        Awards = new([.. (config.CustomAwards?.Awards ?? []).OfType<LiveOpsCustomAwardItemMeta>()], config.Id);
        PackagesValidation = new(config, initializationData.ResourceManager, () => initializationData.Controller.AppStateSender.GetBannerType(),
            new(ValidateSequence, OnValidatedBanner, OnValidatedResources, OnValidatedLocalization, OnValidatedLevels, OnPackRejected));
    }

    public LiveOpsEventConfig Config { get; }
    public LiveOpsEventProgress Progress { get; }
    public LiveOpsStageBasedEvent Implementation { get; }
    public LiveOpsEventStartConditionsManager StartConditions { get; }
    public LiveOpsEventResourcesManager Resources { get; }
    public LiveOpsEventAwardsManager Awards { get; }
    public LiveOpsEventPackagesValidationManager PackagesValidation { get; }

    /// <summary>These come with the packs; null until then.</summary>
    public LiveOpsBundleData? BundleData { get; private set; }
    public LiveOpsBannerData? BannerData { get; private set; }
    public LiveOpsBannerVcBase? BannerVc { get; private set; }
    public LocalizationTextFiles? LocalizationFiles { get; private set; }
    public LocalizationTextFiles? LocalizationFilesBanner { get; private set; }

    /// <summary>It is, or was, the current event.</summary>
    public bool IsEventInitialized { get; private set; }
    public bool CanShowBanner { get; private set; }

    /// <summary>All packs are there: the event can be opened.</summary>
    public bool CanShowFullUi { get; private set; }

    public int Id => Config.Id;
    public string AnalyticsId => Config.AnalyticsId ?? "";
    public bool IsStartEvent => Config.StartEvent;
    public LiveOpsEventType EventType => Config.SeasonalType;
    public bool IsUniversal => Config.IsUniversal;
    public bool IsLevelPreview => Config.IsPreview;
    public bool IsInternalBanner => Config.BannerPack is null;
    public int SegmentId => Progress.Segment;
    public int CompletePercent => Implementation.CompletePercent;

    /// <summary>Both are now for an event that has not begun.</summary>
    public DateTime StartDate => LiveOpsTimeManager.FromLiveopsLong(Progress.StartTimeLong);
    public DateTime FinishDate => Progress.FinishTimeLong == 0 ? LiveOpsTimeManager.Now : GetFinishDate(Config, Progress);

    /// <summary>False for one that was started by a clock that was ahead.</summary>
    public bool IsStartDateReached => HasReachedStartDate(Config, Progress);

    public LiveOpsEventState State
    {
        get => Progress.State;
        set
        {
            if (value == Progress.State) return;
            if (!Enum.IsDefined(value)) throw new ArgumentOutOfRangeException(nameof(value), value, null);
            Progress.State = value;
            OnStateChanged(value);
        }
    }

    /// <summary>By the date that the service gave it, which holds in all time zones. Where that was put off, whoever has begun goes on.</summary>
    public static bool HasReachedStartDate(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        (config.GetStartDate(out var start) && !IsPostponed(config, progress) ? start : LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong)) <= LiveOpsTimeManager.Now;

    /// <summary>For all others it begins on a later day than it did for this player.</summary>
    public static bool IsPostponed(LiveOpsEventConfig config, LiveOpsEventProgress progress) => progress.StartTimeLong != 0
        && config.GetStartDate(out var start) && start - LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong) >= TimeSpan.FromDays(1);

    /// <summary>As it was promised when the event began, at the same moment wherever the player has travelled since.</summary>
    public static DateTime GetFinishDate(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        var hasDate = config.GetStartDate(out var start);
        if (progress.FinishTimeLong == 0) return hasDate ? start.AddSeconds(config.Duration) : LiveOpsTimeManager.Now;
        var (end, shift) = (LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong), start - LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong));
        return hasDate && shift.Duration() <= _maxTimeZoneShift ? end + shift : end;
    }

    /// <summary>The event becomes the current one: what was downloaded of it is opened.</summary>
    public void InitializeEvent()
    {
        IsEventInitialized = true;
        PackagesValidation.AllowValidation();
        TryStartAndShowEvent();
    }

    public void StartChecking()
    {
        if (State != LiveOpsEventState.Idle && IsStartDateReached) StartConditions.ManualSetReached();
        else if (!StartConditions.IsStarted) StartConditions.StartChecking(Config.GetConditionsMeta(), Progress.Current);
    }

    public void StopChecking() => StartConditions.StopChecking();

    /// <summary>Ends the event if it is won, or if its time is over. True if it ended.</summary>
    /// <param name="allowFinish">Also if the player could still finish the level that he has begun.</param>
    public bool UpdateState(bool allowFinish)
    {
        if (State != LiveOpsEventState.Started) return false;
        if (CheckWinCondition())
        {
            Progress.ActualFinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
            State = LiveOpsEventState.Won;
            return true;
        }
        if (LiveOpsTimeManager.Now < FinishDate || (IsEventInitialized && IsLastChance() && !allowFinish)) return false;
        Progress.ActualFinishTimeLong = Progress.FinishTimeLong;
        // The levels may still be opened; that one was won is known without them.
        State = Progress.EventStage != 0 || CompletePercent != 0 || IsCustomValue(LiveOpsEventProgress.HasDoneLevels) ? LiveOpsEventState.Lost : LiveOpsEventState.Missed;
        return true;
    }

    public bool IsLastChance() => Implementation.IsLastChance() && !_initializationData.Controller.IsUiTimeFinished(FinishDate);
    public bool CheckWinCondition() => IsEventInitialized && Implementation.IsInitialized && Implementation.CheckWinCondition();

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);
    public bool GetCustomValue(string key, out string? value) => Progress.GetCustomValue(key, out value);

    public bool SetCustomValue(string key, string? value)
    {
        if (!Progress.SetCustomValue(key, value)) return false;
        Save();
        return true;
    }

    /// <summary>Reports a step of the player into his first event, once.</summary>
    public void ReportOnBoarding(string step)
    {
        if (Progress.CompletedOnBoardingSteps.Contains(step)) return;
        LiveOpsOnBoarding(AnalyticsId, Id, step, LiveOpsConstants.OnBoardingStep.TotalSteps, SegmentId);
        Progress.CompletedOnBoardingSteps.Add(step);
        Save();
    }

    public bool IsNeedToMerge(LiveOpsEventProgress? syncProgress) => Progress.IsNeedToMerge(syncProgress);

    /// <summary>Takes over what another copy of the player's data has ahead of this one.</summary>
    public bool Merge(ILiveOpsProgressCollection syncCollection, LiveOpsEventProgress syncProgress, bool syncLevelsInProgress)
    {
        var changed = Progress.Merge(syncProgress);
        if (State != LiveOpsEventState.Idle) StartConditions.ManualSetReached();
        changed |= Implementation.OnMerge(syncCollection, syncLevelsInProgress);
        if (!changed) return false;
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

    /// <summary>The clock of an event begins to run as soon as its banner can be seen; levels and screens may come later.</summary>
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
