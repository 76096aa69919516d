using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The screen of an event that is a road. Who comes back from a level that brought a medal first sees the road as it was; when he has taken
/// the medal, everything that his win has changed happens before his eyes, one thing after the other, and only then he can go on.
/// </summary>
[PackSafe]
public class LiveOpsMapScreenVc : LiveOpsEventScreenBase
{
    private const float PreviewDelay = 0.2f;

    [Authored] private MapController _mapController = null!;
    [Authored] private MapBuildSettings _buildSettings = new();

    /// <summary>A reward waits: the map does not show the last win yet.</summary>
    protected bool IsReward { get; private set; }
    protected PlayRequestData? PlayRequestData { get; private set; }

    public override LiveOpsLevel? CurrentLevel => Progress.GetFirstIncompleteLevel();

    private LiveOpsStageBasedEvent StageBasedGameEvent => Event!.Implementation;
    private LiveOpsStageBasedProgress Progress => StageBasedGameEvent.LevelsProgress!;
    private List<LiveOpsLevel> Levels => Progress.Levels!;
    private LiveOpsLevel? CompletedLevel => Progress.GetLastCompleteLevel();

    /// <summary>The number of levels when all are done.</summary>
    private int FirstOpenLevel => Levels.FindIndex(level => level.State != LiveOpsLevelState.Complete) is >= 0 and var index ? index : Levels.Count;

    protected override void ShowLogic(Action? onComplete)
    {
        Node.Active = true;
        Node.Index = int.MaxValue;
        CheckEventLost(showMethod: true);
        if (!IsLost)
        {
            LiveOpsUiAdapter.AppPopupStateChanged += OnAppPopupStateChanged;
            if (Event!.State == LiveOpsEventState.Won) _timer.Hide();
            else _timer.StartTimer(Event.FinishDate, OnFinishTimer);
            BuildMap();
            TryShowReward();
            FillProgress(withLast: !IsReward);
            MoveToLast(withLast: !IsReward);
            var isTutorialShown = TryShowTutorial();
            ShowPreview(!IsReward && !isTutorialShown);
        }
        onComplete?.Invoke();
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        _mapController.OnRotate(orientation, OnOrientationApplied);
        OnOrientationApplied();
    }

    private void BuildMap()
    {
        _buildSettings.LevelsByStage = [.. Enumerable.Range(0, StageBasedGameEvent.StagesCount).Select(stage => StageBasedGameEvent.GetLevels(stage)!.Count)];
        _buildSettings.MedalsByIncreasing = Progress.GetLevelsWithAward();
        World.LayOutNow();      // the road is as wide as the view lets it be
        _mapController.CreateMap(_buildSettings, OnCellClick, _manager.IsTablet(), (_manager.Orientation & KivoScreenOrientation.Landscape) != 0);
    }

    private void TryShowReward()
    {
        IsReward = false;
        if (Event!.Progress.NotVisitedRewards is not { Count: > 0 } waiting) return;
        var rewards = EventsController.GetRewardsToShow(waiting);
        if (rewards.Count == 0)
        {
            Event.VisitReward();
            return;
        }
        IsReward = true;
        this.LiveOpsDelayFrames(() => _manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(new()
        {
            EventId = Event.Id, EventName = EventAnalyticsId, Rewards = rewards, SegmentId = Event.SegmentId,
            Placement = LiveOpsAnalytics.OpenPlacement.ge_screen, OnCloseCallback = () => WhenArrived(ShowLastWin),
        }, isPopup: true), 1);
    }

    private bool TryShowTutorial()
    {
        if (IsReward || EventsController.CommonProgress.IsTutorialCompleted(Event!.EventType)) return false;
        this.LiveOpsDelayFrames(() => _manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(new() { IsOnBoarding = true }, isPopup: true), 1);
        return true;
    }

    private void ShowPreview(bool isFree)
    {
        if (PreviewController is not { } preview) return;
        preview.HideAnimation(animated: false);
        if (isFree) preview.ShowAnimation(animated: true, delay: PreviewDelay);
    }

    /// <param name="withLast">Off, the last win is still to come: its level is the current one, and the next one locked.</param>
    private void FillProgress(bool withLast)
    {
        var lastWon = withLast || CompletedLevel is not { } completed ? -1 : Levels.IndexOf(completed);
        var focus = -1;
        for (var i = 0; i < Levels.Count; i++)
        {
            var level = Levels[i];
            var state = lastWon >= 0 && i == lastWon ? MapLevelStateType.Current
                : lastWon >= 0 && i == lastWon + 1 ? MapLevelStateType.Locked
                : level.State.ToMapType();
            if (state == MapLevelStateType.Current && i != lastWon) _mapController.SetLevelProgress(i, level.Progress, state);
            _mapController.SetLevelState(i, state);
            if (state == MapLevelStateType.Current) focus = i;
        }
        if (!withLast) focus = Math.Max(lastWon, 0);
        else if (focus < 0) focus = Levels.Count - 1;
        for (var bridge = 0; bridge < Levels[focus].Stage; bridge++) _mapController.GetBridgeByIndex(bridge).SetState(isUnlocked: true, isAnimated: false, null);
    }

    private void MoveToLast(bool withLast)
    {
        if (CurrentLevel is { } current)
        {
            // A level on the edge of its stage is shown together with the bridge beside it.
            var neighbour = Levels.ElementAtOrDefault(withLast ? current.LevelNum : current.LevelNum - 2);
            if (neighbour is not null && neighbour.Stage != current.Stage)
            {
                _mapController.GoToBridge(withLast ? neighbour.Stage : current.Stage);
                return;
            }
        }
        var level = CompletedLevel is { } completed ? completed.LevelNum - (withLast ? 0 : 1) : 0;
        _mapController.GoToLevel(Math.Min(level, Levels.Count - 1), GetCurrentStage(withLast), isAnimated: false);
    }

    private int GetCurrentStage(bool withLast) =>
        CurrentLevel is not { } current ? StageBasedGameEvent.StagesCount - 1
        : withLast || current.LevelNum == 1 ? current.Stage
        : Levels[current.LevelNum - 2].Stage;

    // From here on each step begins when the one before it has ended. The last one gives the player his input back.

    private void ShowLastWin()
    {
        CheckEventLost(showMethod: true);
        if (IsLost) return;
        Unsubscribe();
        IsReward = false;
        _mapController.SetLevelState(FirstOpenLevel - 1, MapLevelStateType.Done, isAnimated: true, OnLevelAnimationFinished);
    }

    private void OnLevelAnimationFinished()
    {
        var next = FirstOpenLevel;
        var bridge = Event!.Progress.EventStage - 1;
        if (Event.State == LiveOpsEventState.Won) GiveInputBack();
        else if (GetCurrentStage(withLast: true) != GetCurrentStage(withLast: false) && _mapController.IsUnlockAnimation(bridge))
            _mapController.RunUnlockAnimation(bridge, OnUnlockAnimationFinished);
        else if (next <= 0) OnUnlockAnimationFinished();
        else _mapController.GoToLevel(next, GetCurrentStage(withLast: true), isAnimated: true, OnUnlockAnimationFinished);
    }

    private void OnUnlockAnimationFinished()
    {
        if (FirstOpenLevel == Levels.Count) GiveInputBack();
        else _mapController.SetLevelState(FirstOpenLevel, MapLevelStateType.Current, isAnimated: true, GiveInputBack);
    }

    /// <summary>Unless the player was led away meanwhile.</summary>
    private void GiveInputBack()
    {
        if (IsShown) Subscribe();
    }

    private void OnCellClick(int index, Box playButton)
    {
        if (!IsSubscribed) return;
        SoundClick();
        if (Event!.State != LiveOpsEventState.Started) return;
        var level = Levels[index];
        PlayRequestData = new(Event.Config.LevelPack!.Id, level.LevelId, level.LevelNum, level.Difficulty, level.Progress, playButton);
        EventsController.AppStateSender.RequestLevelStart(PlayRequestData);
    }

    private void OnOrientationApplied()
    {
        if (Event is null || IsLost || _mapController.LevelsCount == 0) return;
        MoveToLast(withLast: !IsReward);
        PlayRequestData?.InvokeTransformUpdated();
    }

    /// <summary>The screen stays; whoever is in the middle of a level may finish it.</summary>
    private void OnFinishTimer()
    {
        if (!IsSubscribed) return;
        _timer.Hide();
        this.DelayFrames(() => Event!.SetCustomValue(LiveOpsEventProgress.LastLevel, null), 1);
    }
}
