using KivoChess.Engine;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>
/// Chooses the current event. Keeps the events of the configuration that this player can have, checks their start
/// conditions, requests their packs, and proposes the best event that can start. Also ends events whose time is over.
/// </summary>
public sealed partial class LiveOpsSubControllerEventsPrepare(
    LiveOpsController controller,
    Action<LiveOpsEvent?> setCurrentEvent,
    LiveOpsEventInitializationData eventInitializationData,
    LiveOpsSubControllerCommonProgress commonProgress,
    LiveOpsResourceManager resourceManager
)
{
    private readonly List<LiveOpsEvent> _selectableEvents = [];
    private bool _isSelectablesPrepared;
    private bool _isUpdatingSelectableList;

    public void WorkWithConfig(LiveOpsConfig config, bool isChanged)
    {
        var cached = -1;
        if (UndoEndsByWrongClock(config) || isChanged || !_isSelectablesPrepared)
        {
            resourceManager.ClearDownloadQueue();
            var toLoad = UpdateSelectables(config, out cached);
            resourceManager.DownloadDependencies(toLoad);
        }
        else
            resourceManager.StartDownloadOnNewSession();
        if (controller.CurrentEvent is not null)
            return;
        if (cached > 0 && GetSelectableById(cached) is { } last)
            setCurrentEvent(last);
        else
            TryToSelectEvent();
    }

    /// <summary>Makes the best available event the current one, if there is none yet.</summary>
    public void TryToSelectEvent()
    {
        if (_isUpdatingSelectableList || controller.CurrentEvent is not null)
            return;
        if (GetPriorityEvent() is { } best)
            setCurrentEvent(best);
        else
            World.Current.Log.Explain("Why is there no event?", DescribeWaitingEvents());
    }

    public LiveOpsEvent? GetSelectableById(int eventId) => _selectableEvents.Find(one => one.Id == eventId);

    public void RemoveSelectableById(int eventId)
    {
        if (GetSelectableById(eventId) is { } found)
            _selectableEvents.Remove(found);
    }

    /// <summary>Removes all available events and stops checking their start conditions.</summary>
    public void Clear()
    {
        foreach (var one in _selectableEvents)
            one.StopChecking();
        _selectableEvents.Clear();
    }

    /// <param name="restoredEventId">
    /// Id of the event that was current when the game was last closed, or -1 if it does not continue.
    /// </param>
    /// <returns>The events whose packs are needed, the current event first.</returns>
    private List<LiveOpsEventConfig> UpdateSelectables(LiveOpsConfig config, out int restoredEventId)
    {
        _isSelectablesPrepared = false;
        _isUpdatingSelectableList = true;
        restoredEventId = -1;
        Clear();
        List<LiveOpsEventConfig> toLoad = [];
        var taken = -1;

        if (controller.CurrentEvent is { } current)
        {
            // The current event continues even if the service no longer lists it.
            if (config.Find(current.Id) is { } newer && IsValid(newer))
                current.Config.Update(newer);
            taken = current.Id;
            Add(current);
        }
        else if (RestoreLastEvent(config) is { } last)
        {
            taken = restoredEventId = last.Id;
            Add(last);
        }
        foreach (var one in config.Content ?? [])
            if (one.Id != taken && TryCreateSelectable(one) is { } selectable)
                Add(selectable);

        foreach (var one in _selectableEvents.ToArray())
            one.StartChecking();
        _isSelectablesPrepared = true;
        _isUpdatingSelectableList = false;
        return toLoad;

        void Add(LiveOpsEvent one)
        {
            _selectableEvents.Add(one);
            toLoad.Add(one.Config);
        }
    }

    private LiveOpsEvent? RestoreLastEvent(LiveOpsConfig config) =>
        commonProgress.CurrentEventId > 0
        && config.Find(commonProgress.CurrentEventId) is { } last
        && IsValid(last)
        && controller.GetProgress(last.Id) is { } progress
        && LiveOpsEvent.HasReachedStartDate(last, progress)
        && !progress.IsCustomValue(LiveOpsEventProgress.Finished)
        && IsEventSelectableByTime(last, progress)
            ? new(last, progress, checkers: null, eventInitializationData)
            : null;

    private LiveOpsEvent? TryCreateSelectable(LiveOpsEventConfig config)
    {
        if (!IsValid(config) || commonProgress.IsEventFinished(config.Id))
            return null;
        var progress = controller.GetProgress(config.Id) ?? LiveOpsEventProgress.GetStartProgress(config);
        if (
            !IsEventSelectableByTime(config, progress)
            || (config.StartEvent && !IsPossibleLaunchStartEvent(config, progress))
        )
            return null;
        return new(
            config,
            progress,
            controller.GetSelectionCheckers(config.GetConditionsMeta()),
            eventInitializationData
        );
    }

    private static bool IsValid(LiveOpsEventConfig config)
    {
        if (config.IsValid(out var error))
            return true;
        LiveopsValidationError(config.AnalyticsId, config.Id, FailReason.config_error, error);
        return false;
    }

    /// <summary>
    /// Returns the best event that can start now, or null. Of equal events, the last one in the list wins.
    /// </summary>
    private LiveOpsEvent? GetPriorityEvent()
    {
        LiveOpsEvent? best = null;
        foreach (var one in _selectableEvents.ToArray().Reverse())
        {
            if (
                commonProgress.IsEventFinished(one.Id)
                || !IsEventSelectableByTime(one.Config, one.Progress)
                || (one.IsStartEvent && !IsPossibleLaunchStartEvent(one.Config, one.Progress))
            )
            {
                one.StopChecking();
                _selectableEvents.Remove(one);
                continue;
            }
            if (one.IsStartEvent)
                return one.StartConditions.IsReached ? one : null;
            if (one.StartConditions.IsReached && (best is null || HasHigherPriority(one, best)))
                best = one;
        }
        return best;
    }

    /// <summary>
    /// Returns whether an event is better than the best one so far. Events that a wrong clock has interrupted come
    /// first, the oldest before the others.
    /// </summary>
    private static bool HasHigherPriority(LiveOpsEvent one, LiveOpsEvent best)
    {
        if (one.State != LiveOpsEventState.Idle || best.State != LiveOpsEventState.Idle)
            return best.State == LiveOpsEventState.Idle
                || (one.State != LiveOpsEventState.Idle && one.StartDate < best.StartDate);
        var (weight, bestWeight) = (GetPriority(one.Config), GetPriority(best.Config));
        if (weight != (int)LiveOpsConditionType.start_date || bestWeight != weight)
            return weight > bestWeight;
        return one.Config.GetStartDate(out var date)
            ? !best.Config.GetStartDate(out var bestDate) || date < bestDate
            : false;
    }

    private static int GetPriority(LiveOpsEventConfig config) =>
        config
            .GetConditions()
            .Where(condition => condition.IsReal)
            .Select(condition => (int)condition.ConditionType)
            .DefaultIfEmpty((int)LiveOpsConditionType.after_completing_tutorial)
            .Max();
}
