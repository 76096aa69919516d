using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The screen of an event with a map. After a level that has brought a medal, the map first looks as before. When the
/// reward popup has closed, the map shows all changes one after another. Only then can the player continue.
/// </summary>
[PackSafe]
public class LiveOpsMapScreenVc : LiveOpsEventScreenBase
{
    private const float PreviewDelay = 0.2f;

    [Authored]
    private MapController _mapController = null!;

    [Authored]
    private MapBuildSettings _buildSettings = new();

    /// <summary>Whether a reward popup is open. The map does not show the last win yet.</summary>
    protected bool IsReward { get; private set; }
    protected PlayRequestData? PlayRequestData { get; private set; }

    public override LiveOpsLevel? CurrentLevel => Progress.GetFirstIncompleteLevel();

    private LiveOpsStageBasedEvent StageBasedGameEvent => Event!.Implementation;
    private LiveOpsStageBasedProgress Progress => StageBasedGameEvent.LevelsProgress!;
    private List<LiveOpsLevel> Levels => Progress.Levels!;
    private LiveOpsLevel? CompletedLevel => Progress.GetLastCompleteLevel();

    /// <summary>Index of the first level that is not done, or the number of levels if all are done.</summary>
    private int FirstUnfinishedLevel =>
        Levels.FindIndex(level => level.State != LiveOpsLevelState.Complete) is >= 0 and var index
            ? index
            : Levels.Count;

    protected override void ShowLogic(Action? onComplete)
    {
        Node.Active = true;
        Node.Index = int.MaxValue;
        CheckEventLost(showMethod: true);
        if (!IsLost)
        {
            LiveOpsUiAdapter.AppPopupStateChanged += OnAppPopupStateChanged;
            if (Event!.State == LiveOpsEventState.Won)
                _timer.Hide();
            else
                _timer.StartTimer(Event.FinishDate, OnFinishTimer);
            BuildMap();
            TryShowReward();
            FillProgress(includeLastWin: !IsReward);
            MoveToLast(includeLastWin: !IsReward);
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
        _buildSettings.LevelsByStage =
        [
            .. Enumerable
                .Range(0, StageBasedGameEvent.StagesCount)
                .Select(stage => StageBasedGameEvent.GetLevels(stage)!.Count),
        ];
        _buildSettings.MedalsByIncreasing = Progress.GetLevelsWithAward();
        World.LayOutNow(); // the path's width depends on the size of the view
        _mapController.CreateMap(
            _buildSettings,
            OnCellClick,
            _manager.IsTablet(),
            (_manager.Orientation & KivoScreenOrientation.Landscape) != 0
        );
    }

    private void TryShowReward()
    {
        IsReward = false;
        if (Event!.Progress.NotVisitedRewards is not { Count: > 0 } waiting)
            return;
        var rewards = EventsController.GetRewardsToShow(waiting);
        if (rewards.Count == 0)
        {
            Event.VisitReward();
            return;
        }
        IsReward = true;
        this.LiveOpsDelayFrames(
            () =>
                _manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(
                    new()
                    {
                        EventId = Event.Id,
                        EventName = EventAnalyticsId,
                        Rewards = rewards,
                        SegmentId = Event.SegmentId,
                        Placement = LiveOpsAnalytics.OpenPlacement.ge_screen,
                        OnCloseCallback = () => RunWhenSubscribed(ShowLastWin),
                    },
                    isPopup: true
                ),
            1
        );
    }

    private bool TryShowTutorial()
    {
        if (IsReward || EventsController.CommonProgress.IsTutorialCompleted(Event!.EventType))
            return false;
        this.LiveOpsDelayFrames(
            () =>
                _manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(
                    new() { IsOnBoarding = true },
                    isPopup: true
                ),
            1
        );
        return true;
    }

    private void ShowPreview(bool isVisible)
    {
        if (PreviewController is not { } preview)
            return;
        preview.HideAnimation(animated: false);
        if (isVisible)
            preview.ShowAnimation(animated: true, delay: PreviewDelay);
    }

    /// <param name="includeLastWin">
    /// Whether the map shows the last win. Otherwise its level is shown as the current one, and the next level as
    /// locked.
    /// </param>
    private void FillProgress(bool includeLastWin)
    {
        var lastWon = includeLastWin || CompletedLevel is not { } completed ? -1 : Levels.IndexOf(completed);
        var focus = -1;
        for (var i = 0; i < Levels.Count; i++)
        {
            var level = Levels[i];
            var state =
                lastWon >= 0 && i == lastWon ? MapLevelStateType.Current
                : lastWon >= 0 && i == lastWon + 1 ? MapLevelStateType.Locked
                : level.State.ToMapType();
            if (state == MapLevelStateType.Current && i != lastWon)
                _mapController.SetLevelProgress(i, level.Progress, state);
            _mapController.SetLevelState(i, state);
            if (state == MapLevelStateType.Current)
                focus = i;
        }
        if (!includeLastWin)
            focus = Math.Max(lastWon, 0);
        else if (focus < 0)
            focus = Levels.Count - 1;
        for (var bridge = 0; bridge < Levels[focus].Stage; bridge++)
            _mapController.GetBridgeByIndex(bridge).SetState(isUnlocked: true, isAnimated: false, null);
    }

    private void MoveToLast(bool includeLastWin)
    {
        if (CurrentLevel is { } current)
        {
            // If the level is beside a bridge, the bridge has to be visible as well.
            var neighbour = Levels.ElementAtOrDefault(includeLastWin ? current.LevelNum : current.LevelNum - 2);
            if (neighbour is not null && neighbour.Stage != current.Stage)
            {
                _mapController.GoToBridge(includeLastWin ? neighbour.Stage : current.Stage);
                return;
            }
        }
        var level = CompletedLevel is { } completed ? completed.LevelNum - (includeLastWin ? 0 : 1) : 0;
        _mapController.GoToLevel(Math.Min(level, Levels.Count - 1), GetCurrentStage(includeLastWin), isAnimated: false);
    }

    private int GetCurrentStage(bool includeLastWin) =>
        CurrentLevel is not { } current ? StageBasedGameEvent.StagesCount - 1
        : includeLastWin || current.LevelNum == 1 ? current.Stage
        : Levels[current.LevelNum - 2].Stage;

    // Each of the following steps starts when the previous one has ended. The last one enables the input again.

    private void ShowLastWin()
    {
        CheckEventLost(showMethod: true);
        if (IsLost)
            return;
        Unsubscribe();
        IsReward = false;
        _mapController.SetLevelState(
            FirstUnfinishedLevel - 1,
            MapLevelStateType.Done,
            isAnimated: true,
            OnLevelAnimationFinished
        );
    }

    private void OnLevelAnimationFinished()
    {
        var next = FirstUnfinishedLevel;
        var bridge = Event!.Progress.EventStage - 1;
        if (Event.State == LiveOpsEventState.Won)
            EnableInput();
        else if (
            GetCurrentStage(includeLastWin: true) != GetCurrentStage(includeLastWin: false)
            && _mapController.IsUnlockAnimation(bridge)
        )
            _mapController.RunUnlockAnimation(bridge, OnUnlockAnimationFinished);
        else if (next <= 0)
            OnUnlockAnimationFinished();
        else
            _mapController.GoToLevel(
                next,
                GetCurrentStage(includeLastWin: true),
                isAnimated: true,
                OnUnlockAnimationFinished
            );
    }

    private void OnUnlockAnimationFinished()
    {
        if (FirstUnfinishedLevel == Levels.Count)
            EnableInput();
        else
            _mapController.SetLevelState(
                FirstUnfinishedLevel,
                MapLevelStateType.Current,
                isAnimated: true,
                EnableInput
            );
    }

    /// <summary>Enables the input, unless the screen was closed during the animations.</summary>
    private void EnableInput()
    {
        if (IsShown)
            Subscribe();
    }

    private void OnCellClick(int index, Box playButton)
    {
        if (!IsSubscribed)
            return;
        SoundClick();
        if (Event!.State != LiveOpsEventState.Started)
            return;
        var level = Levels[index];
        PlayRequestData = new(
            Event.Config.LevelPack!.Id,
            level.LevelId,
            level.LevelNum,
            level.Difficulty,
            level.Progress,
            playButton
        );
        EventsController.AppStateSender.RequestLevelStart(PlayRequestData);
    }

    /// <summary>
    /// Shows the current level in a window of another shape, unless the player has scrolled to another part of the map.
    /// </summary>
    private void OnOrientationApplied()
    {
        if (Event is null || IsLost || _mapController.LevelsCount == 0)
            return;
        if (!_mapController.HasPlayerScrolled)
            MoveToLast(includeLastWin: !IsReward);
        PlayRequestData?.InvokeTransformUpdated();
    }

    /// <summary>
    /// Hides the timer. The screen stays open, because the player may finish a level that he has started.
    /// </summary>
    private void OnFinishTimer()
    {
        if (!IsSubscribed)
            return;
        _timer.Hide();
        this.DelayFrames(() => Event!.SetCustomValue(LiveOpsEventProgress.LastLevel, null), 1);
    }
}
