/*
 * Passes the game's level reports on to the current event and to the analytics. Initialize
 * subscribes the handlers to the app state sender, and without a current event they do nothing. A
 * start is only reported, while a completion or failure also updates the level's progress, which
 * may end the event. The handlers therefore keep the event in a local variable, and the helpers
 * below give their reports the same names, numbers and positions.
 */
using static KivoChess.LiveOps.LiveOpsConstants;

namespace KivoChess.LiveOps;

/// <summary>This part handles the game's reports about levels.</summary>
public sealed partial class LiveOpsController
{
    /// <summary>Called when the player taps the banner.</summary>
    public void OnBannerClicked() => CurrentEvent?.ReportOnBoarding(OnBoardingStep.Banner);

    private void OnLevelStarted(string levelId, int stage)
    {
        if (CurrentEvent is not { } current)
            return;
        current.ReportOnBoarding(OnBoardingStep.GameStart);
        // A level unknown to the event is still reported, with -1 as number and difficulty and (0,
        // 0) as position.
        var level = current.GetLevel(levelId);
        LiveOpsAnalytics.LiveOpsLevelStart(
            current,
            level?.LevelNum ?? -1,
            GetReportedLevelName(levelId, stage),
            level?.Difficulty ?? -1,
            GetLevelLocation(current, level)
        );
    }

    private void OnLevelProgressChanged(string levelId, float progress) =>
        CurrentEvent?.SetLevelProgress(levelId, progress);

    private void OnLevelComplete(
        string levelId,
        float progress,
        int time1S,
        IReadOnlyDictionary<string, string>? usedBoosters,
        int stage
    )
    {
        if (CurrentEvent is not { } current)
            return;
        current.ReportOnBoarding(OnBoardingStep.GameFinish);
        // Reads the level before its progress is updated, because the update may end the event.
        var (level, location) = (current.GetLevel(levelId), GetLevelLocation(current, current.GetLevel(levelId)));
        // A completion report may carry partial progress: 0.8 is only saved, while 1 completes the
        // level.
        if (progress < 1)
            current.SetLevelProgress(levelId, progress);
        else
            current.SetLevelComplete(levelId);
        // Uses the local event, because CurrentEvent may have changed during the update above.
        LiveOpsAnalytics.LiveOpsLevelFinish(
            current,
            GetReportedLevelNumber(levelId, stage, level),
            GetReportedLevelName(levelId, stage),
            level?.Difficulty ?? -1,
            time1S,
            location,
            usedBoosters
        );
    }

    private void OnLevelFailed(string levelId, float progress, int time1S, int stage)
    {
        if (CurrentEvent is not { } current)
            return;
        current.SetLevelProgress(levelId, progress);
        var level = current.GetLevel(levelId);
        LiveOpsAnalytics.LiveOpsLevelLose(
            current,
            GetReportedLevelNumber(levelId, stage, level),
            GetReportedLevelName(levelId, stage),
            level?.Difficulty ?? -1,
            time1S
        );
        // Comes last, because it may end the event that the report above describes.
        current.UpdateState(allowFinish: false);
    }

    /// <summary>
    /// Returns a level's position for reports: (1, number) on a map, (column, row) on a postcard, (0, 0) if unknown.
    /// </summary>
    public static (int X, int Y) GetLevelLocation(LiveOpsEvent? liveOpsEvent, LiveOpsLevel? level)
    {
        if (liveOpsEvent is null || level is null)
            return (0, 0);
        if (liveOpsEvent.EventType == LiveOpsEventType.map)
            return (1, level.LevelNum);
        // An empty stage must stop here, since it would give zero columns and a division by zero
        // below.
        if (liveOpsEvent.GetStageLevels(level.LevelId) is not { Count: > 0 } stage)
            return (0, 0);
        // Treats the stage as a nearly square grid filled row by row. With 9 levels there are 3
        // columns, so index 5 gives column 5 % 3 + 1 = 3 and row 5 / 3 + 1 = 2.
        var columns = (int)MathF.Round(MathF.Sqrt(stage.Count));
        var place = stage.IndexOf(level);
        return (place % columns + 1, place / columns + 1);
    }

    /// <summary>
    /// Prefers the number that the analytics hold for the same reported name, then the level's own,
    /// then -1 for an unknown level.
    /// </summary>
    private static int GetReportedLevelNumber(string levelId, int stage, LiveOpsLevel? level) =>
        LiveOpsAnalytics.LastLevelId == GetReportedLevelName(levelId, stage)
            ? LiveOpsAnalytics.LastLevelNum
            : level?.LevelNum ?? -1;

    /// <summary>
    /// A stage of -1 means no stage: "a" stays "a", while "a" with stage 2 becomes "a_2".
    /// </summary>
    private static string GetReportedLevelName(string levelId, int stage) =>
        stage == -1 ? levelId : FormattableString.Invariant($"{levelId}_{stage}");
}
