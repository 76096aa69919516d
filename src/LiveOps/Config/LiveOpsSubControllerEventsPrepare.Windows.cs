using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>This part decides whether an event is available now.</summary>
public sealed partial class LiveOpsSubControllerEventsPrepare
{
    /// <summary>Returns whether an event's time is not over yet. Ends an expired event.</summary>
    private bool IsEventSelectableByTime(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        var isStarted = progress.State >= LiveOpsEventState.Started;
        var start = LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong);
        if (!isStarted && !config.GetStartDate(out start))
            return true;

        var isSeen = isStarted && progress.IsCustomValue(LiveOpsEventProgress.BannerShown);
        if (
            isSeen
            && LiveOpsEvent.IsPostponed(config, progress)
            && !controller.IsUiTimeFinished(LiveOpsEvent.GetFinishDate(config, progress))
        )
            // The service has postponed the event, but a player who has already seen it keeps the old dates.
            return true;
        var seconds =
            isSeen ? config.Duration + LiveOpsConstants.ShowFinishUiTime
            : commonProgress.IsOldUser ? config.Duration
            : config.Duration - config.MinSecondsLeft;
        if (start.AddSeconds(seconds) >= LiveOpsTimeManager.Now)
            return true;
        EndExpiredEvent(config, progress);
        return false;
    }

    /// <summary>
    /// Removes the current event if its start date has not come yet. This happens when the clock was set ahead and has
    /// been corrected.
    /// </summary>
    /// <returns>Whether an event was removed.</returns>
    public bool RemoveEventStartedTooEarly()
    {
        if (controller.CurrentEvent is not { State: LiveOpsEventState.Started, IsStartDateReached: false } early)
            return false;
        setCurrentEvent(null);
        ResetToIdle(early.Config, early.Progress);
        _isSelectablesPrepared = false;
        return true;
    }

    /// <summary>
    /// Resets an event to its state before the start. An event with a fixed start date keeps its state, so that it can
    /// continue once a wrong clock is corrected.
    /// </summary>
    private void ResetToIdle(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        if (config.GetStartDate(out _))
            return;
        progress.State = LiveOpsEventState.Idle;
        progress.StartTimeLong = 0;
        progress.FinishTimeLong = 0;
        controller.SetEventProgress(config.Id, progress);
    }

    /// <summary>
    /// Restores events that ended only because the clock was wrong. They continue, or still show their finish popup.
    /// </summary>
    /// <returns>Whether any event was restored.</returns>
    private bool UndoEndsByWrongClock(LiveOpsConfig config)
    {
        var isUndone = false;
        foreach (var one in config.Content ?? [])
        {
            if (controller.CurrentEvent?.Id == one.Id || controller.GetProgress(one.Id) is not { } progress)
                continue;
            if (IsEndedByWrongClock(one, progress))
            {
                if (progress.State != LiveOpsEventState.Won)
                    progress.State = progress.StartTimeLong == 0 ? LiveOpsEventState.Idle : LiveOpsEventState.Started;
                progress.ActualFinishTimeLong = 0;
                progress.CustomValues.RemoveAll(static value =>
                    value.Key is LiveOpsEventProgress.Finished or LiveOpsEventProgress.LastLevel
                );
                controller.SetEventProgress(one.Id, progress);
                commonProgress.RemoveFinishedEvent(one.Id);
                isUndone = true;
            }
            if (progress.State == LiveOpsEventState.Started && !LiveOpsEvent.HasReachedStartDate(one, progress))
                ResetToIdle(one, progress);
        }
        return isUndone;
    }

    /// <summary>
    /// Returns whether an event's end is still in the future although the event has ended. This happens when the clock
    /// was wrong.
    /// </summary>
    private static bool IsEndedByWrongClock(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        var isFinished = progress.GetCustomValue(LiveOpsEventProgress.Finished, out var unseen);
        if (StartDates.TryRead(unseen, out var moment))
            return moment > LiveOpsTimeManager.Now;
        if (config.GetStartDate(out var start) && start > LiveOpsTimeManager.Now)
            return false; // an event cannot end before its start, so the clock is wrong now
        return (isFinished || progress.State > LiveOpsEventState.Started)
            && progress.State != LiveOpsEventState.Won
            && LiveOpsEvent.GetFinishDate(config, progress) > LiveOpsTimeManager.Now;
    }

    private void EndExpiredEvent(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        if (progress.State == LiveOpsEventState.Idle)
            progress.State = LiveOpsEventState.Missed;
        else if (progress.State == LiveOpsEventState.Started)
        {
            progress.State = LiveOpsEventState.Lost;
            LiveopsFinish(config, FinishReason.timeout, progress.EventStage, progress.Segment);
            LiveOpsState(
                config.AnalyticsId,
                config.Id,
                AnalyticsEventState.state_completed,
                0,
                nameof(AMessageCompleted.time)
            );
        }
        var wasSeen = progress.IsCustomValue(LiveOpsEventProgress.BannerShown);
        LiveOpsState(
            config.AnalyticsId,
            config.Id,
            AnalyticsEventState.state_finished,
            -1,
            wasSeen ? nameof(AMessageFinished.hidden) : nameof(AMessageFinished.skipped)
        );
        controller.SetEventFinished(config.Id, progress, config.StartEvent);
    }

    /// <summary>
    /// Returns whether the player can have the start event, which is for new players who have never been in an event.
    /// </summary>
    private bool IsPossibleLaunchStartEvent(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        if (controller.CurrentEvent is { } current && current.Id != config.Id)
            return false;
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent))
            return true;
        if (commonProgress.HasNotMissedFinishedEvent() || commonProgress.IsOldUser)
        {
            LiveOpsState(
                config.AnalyticsId,
                config.Id,
                AnalyticsEventState.state_finished,
                -1,
                nameof(AMessageFinished.skipped)
            );
            var missed = LiveOpsEventProgress.GetStartProgress(config);
            missed.State = LiveOpsEventState.Missed;
            controller.SetEventFinished(config.Id, missed, isStartEvent: true);
            return false;
        }
        var conditions = config.GetConditionsMeta();
        var lastDay = LiveOpsTimeManager
            .FromLiveopsLong(commonProgress.InstallDateLong)
            .Date.AddDays(conditions.MaxDaysAfterInstall);
        if (conditions.MaxDaysAfterInstall >= 1 && LiveOpsTimeManager.Now.Date > lastDay)
            return false;
        if (
            conditions.MaxSessionsAfterInstall >= 1
            && controller.AppStateSender.SessionNumber > conditions.MaxSessionsAfterInstall
        )
            return false;
        progress.SetCustomValue(LiveOpsEventProgress.StartEvent, null);
        controller.SetEventProgress(config.Id, progress);
        return true;
    }
}
