/*
 * Turns what happens in events into named reports with parameters, and hands them to
 * KivoLaneAnalytics. Most methods start with Create, or with CreateForLevel for levels, append
 * their own parameters and finish with Send. Reports about links and handled exceptions belong to
 * no event, so they skip Create and add the version themselves. The start of an event or a level
 * also updates the shared States, which later reports rely on. Enum values are mostly sent by
 * name, so renaming a member changes the reports.
 */
using KivoChess.Native;

namespace KivoChess.LiveOps;

/// <summary>
/// Sends reports about events. Each report begins with the event and the version of this module, always in the same
/// order.
/// </summary>
public static partial class LiveOpsAnalytics
{
    /// <summary>
    /// The division by this drops the remainder: 5,000,000 free bytes are reported as 4, and less
    /// than one MiB as 0.
    /// </summary>
    private const int BytesPerMiB = 1_048_576;
    /// <summary>
    /// Indexed by the number of the LiveOpsResourceType, so the order has to follow that enum: 0
    /// gives "resources", 3 gives "banner". A type above 3 would throw until a word is added for
    /// it.
    /// </summary>
    private static readonly string[] _packCategories = ["resources", "levels", "localization", "banner"];

    public static void LiveOpsStarted(LiveOpsEvent liveOpsEvent)
    {
        Create(Events.liveops_start, liveOpsEvent)
            .AddParam("type", Name(liveOpsEvent.EventType))
            .AddParam("segment_id", liveOpsEvent.SegmentId)
            .Send();
        // Passes the segment, and the finish date if it is still unknown, to the saved entry,
        // which later decides whether a disappeared event was over. Has no effect if no state of
        // the event has been recorded before.
        States.OnEventStarted(liveOpsEvent);
    }

    /// <param name="segment">
    /// Number of the player's sequence of levels. It is left out of the report if it is -1.
    /// </param>
    public static void LiveOpsOnBoarding(string? id, int uid, string step, int totalSteps, int segment = -1) =>
        Create(Events.liveops_onboarding, id, uid)
            .AddParam("step", step)
            .AddParam("total_steps", totalSteps)
            .AddOptionalParam("segment_id", segment != -1, segment)
            .Send();

    public static void LiveOpsLevelStart(
        LiveOpsEvent liveOpsEvent,
        int levelNum,
        string levelId,
        int difficulty,
        (int X, int Y) location
    )
    {
        // Remembered so that the caller can pass the same number when the level ends. The reports
        // about the end do not read it themselves.
        States.LastLevelId = levelId;
        States.LastLevelNum = levelNum;
        CreateForLevel(Events.liveops_level_start, liveOpsEvent, levelNum, levelId, difficulty)
            .AddParam("segment_id", liveOpsEvent.SegmentId)
            .AddParam("loc", $"{location.X},{location.Y}")
            .Send();
    }

    /// <summary>
    /// The location (3, 7) is sent as "3,7". If boosters is null, the parameter is still sent, with
    /// an empty text.
    /// </summary>
    public static void LiveOpsLevelFinish(
        LiveOpsEvent liveOpsEvent,
        int levelNum,
        string levelId,
        int difficulty,
        int time1S,
        (int X, int Y) location,
        IReadOnlyDictionary<string, string>? boosters
    ) =>
        CreateForLevel(Events.liveops_level_finish, liveOpsEvent, levelNum, levelId, difficulty)
            .AddParam("time_1s", time1S)
            .AddParam("loc", $"{location.X},{location.Y}")
            .AddParam("boosters", FormatToString(boosters))
            .AddParam("segment_id", liveOpsEvent.SegmentId)
            .Send();

    /// <summary>
    /// Unlike a finished level, a lost one is reported without location and boosters.
    /// </summary>
    public static void LiveOpsLevelLose(
        LiveOpsEvent liveOpsEvent,
        int levelNum,
        string levelId,
        int difficulty,
        int time1S
    ) =>
        CreateForLevel(Events.liveops_level_lose, liveOpsEvent, levelNum, levelId, difficulty)
            .AddParam("time_1s", time1S)
            .AddParam("segment_id", liveOpsEvent.SegmentId)
            .Send();

    public static void LiveopsPopupOpen(string? id, int uid, PopupType type, OpenPlacement placement, int segment) =>
        Create(Events.liveops_popup_open, id, uid)
            .AddParam("type", Name(type))
            .AddParam("placement", Name(placement))
            .AddParam("segment_id", segment)
            .Send();

    public static void LiveopsPopupClose(string? id, int uid, PopupType type, CloseAction action, int segment) =>
        Create(Events.liveops_popup_close, id, uid)
            .AddParam("type", Name(type))
            .AddParam("action", Name(action))
            .AddParam("segment_id", segment)
            .Send();

    /// <summary>
    /// Takes the configuration instead of a running event, so the caller has to supply stage and
    /// segment. The stage is sent as given, whereas LiveOpsStageFinish adds 1.
    /// </summary>
    public static void LiveopsFinish(LiveOpsEventConfig config, FinishReason reason, int stage, int segment) =>
        Create(Events.liveops_finish, config.AnalyticsId, config.Id)
            .AddParam("type", Name(config.EventType))
            .AddParam("reason", Name(reason))
            .AddParam("stage", stage)
            .AddParam("segment_id", segment)
            .Send();

    /// <summary>
    /// The time may have a fraction here, while the reports of success take whole numbers. The
    /// reason is sent by name, not as a number as in LiveopsValidationError.
    /// </summary>
    public static void LiveopsDownloadError(string? id, int uid, FailReason reason, float time1S, string? message) =>
        Create(Events.liveops_download_error, id, uid)
            .AddParam("reason", Name(reason))
            .AddParam("time_1s", time1S)
            .AddParam("message", message)
            .Send();

    public static void LiveopsDownloadSuccess(string? id, int uid, int time1S, long freeBytes) =>
        Create(Events.liveops_download_success, id, uid)
            .AddParam("time_1s", time1S)
            .AddParam("disk_space", freeBytes / BytesPerMiB)
            .Send();

    /// <summary>
    /// Reports a single pack, and so adds its address, its category and whether it was an update to
    /// what LiveopsDownloadSuccess sends. The type has to have an entry in _packCategories.
    /// </summary>
    public static void LiveopsPackageDownloadSuccess(
        string? id,
        int uid,
        int time1S,
        long freeBytes,
        string? url,
        LiveOpsResourceType type,
        bool update
    ) =>
        Create(Events.liveops_package_download_success, id, uid)
            .AddParam("time_1s", time1S)
            .AddParam("disk_space", freeBytes / BytesPerMiB)
            .AddParam("url", url)
            .AddParam("category", _packCategories[(int)type])
            .AddParam("update", update)
            .Send();

    /// <param name="stage">Index of the stage, starting at 0.</param>
    public static void LiveOpsStageFinish(string? id, int uid, int stage, int segment) =>
        Create(Events.liveops_stage_finish, id, uid)
            .AddParam("stage", stage + 1)
            .AddParam("segment_id", segment)
            .Send();

    /// <summary>
    /// An unknown banner type is sent as an empty text, so the parameter is present in each of
    /// these reports.
    /// </summary>
    public static void LiveopsShowBanner(LiveOpsEvent liveOpsEvent, bool ready, string? bannerType) =>
        Create(Events.liveops_show_banner, liveOpsEvent)
            .AddParam("segment_id", liveOpsEvent.SegmentId)
            .AddParam("state", ready ? "ready" : "loading")
            .AddParam("type", bannerType ?? "")
            .Send();

    public static void LiveopsShowLoading(LiveOpsEvent liveOpsEvent) =>
        Create(Events.liveops_show_loading, liveOpsEvent).Send();

    /// <summary>Reports an invalid configuration or pack. Only this report sends the reason as a number.</summary>
    public static void LiveopsValidationError(string? id, int uid, FailReason reason, string? message) =>
        Create(Events.liveops_validation_error, id, uid)
            .AddParam("reason", (int)reason)
            .AddParam("message", message)
            .Send();

    /// <summary>
    /// The segment_id is the one given as segmentFrom, and no parameter carries the new segment.
    /// The url is null if the configuration has no level pack.
    /// </summary>
    public static void LiveopsSegmentChanged(LiveOpsEventConfig config, int segmentFrom) =>
        Create(Events.liveops_segment_changed, config.AnalyticsId, config.Id)
            .AddParam("url", config.LevelPack?.Url)
            .AddParam("segment_id", segmentFrom)
            .Send();

    /// <summary>
    /// Joins the rewards with commas. A medal is identified by its Id, so Id 7 gives "Medal:7", and
    /// other types show their Data instead. An empty list gives an empty message, but null throws.
    /// </summary>
    public static void LiveOpsApplyRewards(LiveOpsEvent liveOpsEvent, IEnumerable<LiveOpsRewardItem_v3> rewards) =>
        Create(Events.liveops_get_reward, liveOpsEvent)
            .AddParam(
                "message",
                string.Join(
                    ',',
                    rewards.Select(reward =>
                        $"{reward.Type}:{(reward.Type == LiveOpsRewardType.Medal ? reward.Id : reward.Data)}"
                    )
                )
            )
            .Send();

    /// <summary>
    /// The result is sent as 1 or 0, not as a truth value.
    /// </summary>
    public static void LiveopsDeeplink(string url, bool isOpen) =>
        KivoLaneAnalytics
            .Create(Events.liveops_deeplink)
            .AddParam("url", url)
            .AddParam("result", isOpen ? 1 : 0)
            .AddParam("module_ver", LiveOpsConstants.Version)
            .Send();

    /// <summary>
    /// The three fixed words fill source, reason and object in this order, so only the message
    /// tells one case from another.
    /// </summary>
    public static void LiveOpsHandledException(string message) =>
        SendHandledException("config", "no_data", "reward", message);

    public static void LiveOpsHandledExceptionMoveCached(string message) =>
        SendHandledException("resource_manager", "exception", "cache_directory", message);

    /// <summary>Returns a text such as "hint:2,undo:1", or an empty one.</summary>
    public static string FormatToString(IReadOnlyDictionary<string, string>? boosters) =>
        string.Join(',', (boosters ?? new Dictionary<string, string>()).Select(pair => $"{pair.Key}:{pair.Value}"));

    /// <summary>Returns which steps are done for an event that cannot be shown yet.</summary>
    public static string EventToToAnalyticsStates(LiveOpsEvent liveOpsEvent)
    {
        // Only steps that are done leave a word, always in the same order. If the event is
        // selected, only its banner is downloaded, no pack is valid and the conditions are met,
        // the result is "selected,download_banner,pass_conditions". With nothing done it is empty.
        var packs = liveOpsEvent.PackagesValidation;
        List<string> words = [];
        Add("selected", liveOpsEvent.IsEventInitialized);
        // One word stands for all four packs here, and the single words appear only while at least
        // one pack is outstanding. The validation below works the same way.
        if (packs.IsPackagesDownloadedAll)
            words.Add("download_all");
        else
        {
            Add("download_banner", packs.IsPackageDownloadedBanner);
            Add("download_res", packs.IsPackageDownloadedResources);
            Add("download_local", packs.IsPackageDownloadedLocalization);
            Add("download_levels", packs.IsPackageDownloadedLevels);
        }
        if (packs.IsPackagesValidAll)
            words.Add("validate_all");
        else
        {
            Add("validate_banner", packs.IsPackageValidBanner);
            Add("validate_res", packs.IsPackageValidResources);
            Add("validate_local", packs.IsPackageValidLocalization);
            Add("validate_levels", packs.IsPackageValidLevels);
        }
        Add("pass_conditions", liveOpsEvent.StartConditions.IsReached);
        return string.Join(',', words);

        void Add(string word, bool holds)
        {
            if (holds)
                words.Add(word);
        }
    }

    private static KivoLaneAnalytics Create(Events name, LiveOpsEvent liveOpsEvent) =>
        Create(name, liveOpsEvent.AnalyticsId, liveOpsEvent.Id);

    /// <summary>
    /// Adds the parameters that the event reports have in common, before any others. Nothing is
    /// sent until the caller ends the chain with Send.
    /// </summary>
    private static KivoLaneAnalytics Create(Events name, string? id, int uid) =>
        KivoLaneAnalytics
            .Create(name)
            .AddParam("id", id)
            .AddParam("uid", uid)
            .AddParam("module_ver", LiveOpsConstants.Version);

    /// <summary>
    /// Leaves out the segment, because the callers put it at different places: directly after the
    /// difficulty at a start, but last at a finish or loss.
    /// </summary>
    private static KivoLaneAnalytics CreateForLevel(
        Events name,
        LiveOpsEvent liveOpsEvent,
        int levelNum,
        string levelId,
        int difficulty
    ) =>
        Create(name, liveOpsEvent)
            .AddParam("level_num", levelNum)
            .AddParam("level_id", levelId)
            .AddParam("difficulty_level", difficulty);

    /// <summary>
    /// Uses a report that is not specific to events, so it names the module and calls the version
    /// "version" instead of "module_ver".
    /// </summary>
    private static void SendHandledException(string source, string reason, string about, string message) =>
        KivoLaneAnalytics
            .Create(Events.game_handled_exception)
            .AddParam("module", "liveops")
            .AddParam("version", LiveOpsConstants.Version)
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParam("object", about)
            .AddParam("message", message)
            .Send();

    /// <summary>
    /// A value without a member gives its number as text. SendLiveOpsState would then throw if that
    /// text is shorter than the prefix it cuts off.
    /// </summary>
    private static string Name(Enum value) => value.ToString();
}
