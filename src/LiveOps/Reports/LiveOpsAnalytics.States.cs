/*
 * Keeps an entry for each event with the furthest state it has reached, and sends a report when a
 * state is given or found out. LiveOpsState passes through Report, which updates and saves the
 * entry where needed, and ends in SendLiveOpsState, which builds the report. ConfigUpdated
 * compares the entries with a configuration to find new and disappeared events. Initialize has to
 * come before these calls, because it replaces the entries in memory with the saved ones.
 */
using KivoChess.Core;
using KivoChess.Engine;
using static KivoChess.LiveOps.LiveOpsTimeManager;

namespace KivoChess.LiveOps;

/// <summary>
/// This part reports the states of every event that the configuration has ever contained: new, waiting, active,
/// completed, finished, disappeared. A saved state never returns to an earlier one, but earlier ones are still reported
/// when the game sends them again.
/// </summary>
public static partial class LiveOpsAnalytics
{
    private static LiveOpsEventStates States => World.Current.Shared<LiveOpsEventStates>();

    // The level that was started last. Reports about its end use the same number, even if the level pack has changed
    // since.
    public static string? LastLevelId => States.LastLevelId;
    public static int LastLevelNum => States.LastLevelNum;

    public static void Initialize(IDataProvider dataProvider, Func<int> currentEventId) =>
        States.Initialize(dataProvider, currentEventId);

    /// <param name="fromCache">
    /// Whether this is the saved configuration. It does not show which events have disappeared.
    /// </param>
    public static void ConfigUpdated(LiveOpsConfig config, bool fromCache) => States.ConfigUpdated(config, fromCache);

    public static void LiveOpsState(LiveOpsEvent liveOpsEvent, AnalyticsEventState state, string? message = null) =>
        LiveOpsState(liveOpsEvent.AnalyticsId, liveOpsEvent.Id, state, liveOpsEvent.SegmentId, message);

    public static void LiveOpsState(string? id, int uid, AnalyticsEventState state, int segment, string? message) =>
        States.Report(id, uid, state, segment, message);

    /// <summary>
    /// Only sends, and leaves the saved entries alone. The name of the state has to begin with
    /// "state_", which is cut off: state_active is sent as "active".
    /// </summary>
    internal static void SendLiveOpsState(
        string? id,
        int uid,
        AnalyticsEventState state,
        int segment,
        string? message
    ) =>
        Create(Events.liveops_state, id, uid)
            .AddParam("state", Name(state)["state_".Length..])
            .AddParam("segment_id", segment)
            .AddOptionalParam("message", !string.IsNullOrEmpty(message), message)
            .Send();
}

/// <summary>Events with their last reported state, saved as JSON.</summary>
public sealed class LiveOpsStateData
{
    /// <summary>
    /// An entry is added only after a search by Uid has found none, and nothing here removes
    /// entries.
    /// </summary>
    public List<LiveOpsStateEventData> Events = [];
}

public sealed class LiveOpsStateEventData
{
    public int Uid;
    public LiveOpsAnalytics.AnalyticsEventState State;
    /// <summary>
    /// Stays -1 while the event is known only from a configuration. A first report with segment 0
    /// therefore counts as a change and is saved.
    /// </summary>
    public int SegmentId = -1;

    /// <summary>With the digits yyyyMMddHHmmss, or 0 if it is unknown.</summary>
    public long FinishDate;
    public bool IsStartEvent;
    public string? AnalyticsId;

    /// <summary>Whether the configuration that is being processed contains the event.</summary>
    [Newtonsoft.Json.JsonIgnore]
    public bool IsUpdated;
}

internal sealed class LiveOpsEventStates
{
    /// <summary>
    /// Under another key the saved entries would not be found, and known events would be reported
    /// as new again.
    /// </summary>
    private const string SaveKey = "liveops_state_2.3";
    private const string Unpublished = "unpublished";

    private IDataProvider? _dataProvider;
    /// <summary>
    /// Asked only when a disappeared event is already over, so it gives the event that is current
    /// at that moment.
    /// </summary>
    private Func<int> _currentEventId = static () => -1;
    private LiveOpsStateData _data = new();

    /// <summary>
    /// Held in memory only, since it is not part of the saved data.
    /// </summary>
    public string? LastLevelId;
    public int LastLevelNum;

    public void Initialize(IDataProvider dataProvider, Func<int> currentEventId)
    {
        _dataProvider = dataProvider;
        _currentEventId = currentEventId;
        _data = dataProvider.GetValue(SaveKey, new LiveOpsStateData());
    }

    /// <summary>
    /// Sends the given state in any case, but saves only a new event, a later state or another
    /// segment. If an active event in segment 2 is reported as waiting in segment 3, "waiting" is
    /// sent, while active and 3 are saved.
    /// </summary>
    public void Report(string? id, int uid, LiveOpsAnalytics.AnalyticsEventState state, int segment, string? message)
    {
        var entry = _data.Events.Find(known => known.Uid == uid);
        if (entry is null)
            _data.Events.Add(
                entry = new()
                {
                    Uid = uid,
                    AnalyticsId = id,
                    State = state,
                    SegmentId = segment,
                }
            );
        else if (state <= entry.State && segment == entry.SegmentId)
        {
            Send(entry, state, message, id);
            return;
        }
        // A change of segment alone also leads here, so the maximum keeps an earlier state from
        // replacing a later one. This relies on the numeric order of the enum.
        entry.State = (LiveOpsAnalytics.AnalyticsEventState)Math.Max((int)state, (int)entry.State);
        entry.SegmentId = segment;
        Save();
        Send(entry, state, message, id);
    }

    public void OnEventStarted(LiveOpsEvent liveOpsEvent)
    {
        if (_data.Events.Find(known => known.Uid == liveOpsEvent.Id) is not { } entry)
            return;
        // A known finish date is never overwritten here, so with an unchanged segment there is
        // nothing to save.
        if (entry.FinishDate != 0 && entry.SegmentId == liveOpsEvent.SegmentId)
            return;
        if (entry.FinishDate == 0)
            entry.FinishDate = ToLiveOpsLong(liveOpsEvent.FinishDate);
        entry.SegmentId = liveOpsEvent.SegmentId;
        Save();
    }

    public void ConfigUpdated(LiveOpsConfig config, bool fromCache)
    {
        var changed = false;
        foreach (var entry in _data.Events)
            entry.IsUpdated = false;
        // New entries join the list at once, so an id that occurs twice is reported as new only
        // once. Missing content counts as an empty list.
        foreach (var one in config.Content ?? [])
        {
            if (_data.Events.Find(known => known.Uid == one.Id) is { } entry)
                entry.IsUpdated = true;
            else
            {
                // Without a readable start date the end stays unknown (0), until OnEventStarted
                // fills it in.
                var finish = one.GetStartDate(out var start) ? ToLiveOpsLong(start.AddSeconds(one.Duration)) : 0;
                _data.Events.Add(
                    new()
                    {
                        Uid = one.Id,
                        AnalyticsId = one.AnalyticsId,
                        State = LiveOpsAnalytics.AnalyticsEventState.state_new,
                        FinishDate = finish,
                        IsStartEvent = one.StartEvent,
                        IsUpdated = true,
                    }
                );
                LiveOpsAnalytics.SendLiveOpsState(
                    one.AnalyticsId,
                    one.Id,
                    LiveOpsAnalytics.AnalyticsEventState.state_new,
                    0,
                    null
                );
                changed = true;
            }
        }
        // Entries already marked as disappeared are skipped, so that they are not reported again
        // with each configuration.
        if (!fromCache)
            foreach (var entry in _data.Events)
                if (!entry.IsUpdated && entry.State != LiveOpsAnalytics.AnalyticsEventState.state_disappeared)
                {
                    ReportDisappeared(entry);
                    changed = true;
                }
        if (changed)
            Save();
    }

    /// <summary>Reports the remaining states of an event that the configuration no longer contains.</summary>
    private void ReportDisappeared(LiveOpsStateEventData entry)
    {
        // Without a finish date it cannot be told whether the event is over, so its last state is
        // sent with the message instead.
        if (entry.FinishDate == 0)
        {
            Send(entry, entry.State, Unpublished);
            return;
        }
        var isOver = FromLiveopsLong(entry.FinishDate) < Now;
        // The current event is left out, so its completion and finish are not reported from here
        // even if its time is up.
        if (isOver && entry.Uid != _currentEventId())
        {
            if (entry.State == LiveOpsAnalytics.AnalyticsEventState.state_active)
                Send(
                    entry,
                    entry.State = LiveOpsAnalytics.AnalyticsEventState.state_completed,
                    nameof(LiveOpsAnalytics.AMessageCompleted.time)
                );
            // Also holds right after the step above, which has just changed the state. An active
            // event whose time is up thus sends completed, finished and disappeared in this order.
            // Finished is not stored, because disappeared replaces it below.
            if (entry.State == LiveOpsAnalytics.AnalyticsEventState.state_completed)
                Send(
                    entry,
                    LiveOpsAnalytics.AnalyticsEventState.state_finished,
                    nameof(LiveOpsAnalytics.AMessageFinished.hidden)
                );
        }
        Send(
            entry,
            entry.State = LiveOpsAnalytics.AnalyticsEventState.state_disappeared,
            isOver ? "completed" : Unpublished
        );
    }

    /// <summary>
    /// An id given by the caller takes precedence over the saved one. The segment comes from the
    /// entry, so Report has to update it before sending.
    /// </summary>
    private static void Send(
        LiveOpsStateEventData entry,
        LiveOpsAnalytics.AnalyticsEventState state,
        string? message,
        string? id = null
    ) => LiveOpsAnalytics.SendLiveOpsState(id ?? entry.AnalyticsId, entry.Uid, state, entry.SegmentId, message);

    /// <summary>
    /// Does nothing before Initialize, when there is no provider yet.
    /// </summary>
    private void Save() => _dataProvider?.SetValue(SaveKey, _data);
}
