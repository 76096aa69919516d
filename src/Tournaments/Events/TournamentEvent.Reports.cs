/*
 * Reports the stages of a tournament to the analytics. The new, calibrated and finished reports go
 * through ReportOnce, each with its own flag in the saved progress. The banner keeps its flag in
 * Data and also tells the UI controller.
 */
using System.Globalization;

namespace KivoChess.Tournaments;

/// <summary>This part sends the reports about a tournament, each of them once.</summary>
public sealed partial class TournamentEvent
{
    /// <summary>Called when the menu shows the tournament.</summary>
    public void OnBannerShown()
    {
        if (Data.IsBannerShown)
            return;
        TournamentsAnalytics.ShowBannerFirst(Name);
        Data.IsBannerShown = true;
        _controller.UiController.OnBannerShown();
    }

    private void ReportNew()
    {
        // After the end nothing is sent, and the flag stays unset.
        if (Now < FinishDate)
            ReportOnce(ref Data.Progress.NewTournamentEventSend, () =>
                TournamentsAnalytics.NewTournament(Name, Now < StartDate ? "wait" : "active")
            );
    }

    private void ReportCalibrated(TournamentResponse response)
    {
        if (IsCalibrated)
            ReportOnce(ref Data.Progress.CalibrationEventSend, () =>
                TournamentsAnalytics.TournamentCalibrationFinish(
                    Name,
                    Data.Progress.InitialGamesToCalibrate,
                    response.ScoreGroup,
                    response.TimeZone
                )
            );
    }

    private void ReportFinished() => ReportOnce(ref Data.Progress.FinishEventSend, () =>
        {
            // Inside the guard, so the statistics also count the tournament once.
            _controller.StatsEventsController.ProceedTournamentFinished(this);
            // A single leaderboard fills only the first pair; with two, index 0 gives the sum and
            // index 1 the best game.
            var (medalSum, placeSum, medalBest, placeBest) =
                !IsCalibrated || !HasLeaderboards ? ("", "", "", "")
                : Leaderboards.Count == 1
                    ? (Achievements.Count > 0 ? GetMedalName(Achievements[0]) : "", FormatPlayerPlace(0), "", "")
                : (FindMedalName(true), FormatPlayerPlace(0), FindMedalName(false), FormatPlayerPlace(1));
            TournamentsAnalytics.TournamentFinish(Name, medalSum, placeSum, medalBest, placeBest);
        });

    /// <summary>
    /// Ranks start at 0 and places at 1: rank 0 gives "1", and no rank gives "-1".
    /// </summary>
    private string FormatPlayerPlace(int index) =>
        (GetPlayerRank(index) is >= 0 and var rank ? rank + 1 : -1).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Compares the type first, then the outcome with isSum, so false finds medals of the other
    /// type.
    /// </summary>
    private string FindMedalName(bool isSum) =>
        Achievements.FindLast(won => won.Type == LeaderboardType.total_score == isSum) is { } won
            ? GetMedalName(won)
            : "";

    private static string GetMedalName(AchievementInfo won) => won.Medal.ToString().ToLowerInvariant();

    private void ReportOnce(ref bool isReported, Action report)
    {
        if (isReported)
            return;
        // The flag follows the report, so a report that throws can be sent again.
        report();
        isReported = true;
        Data.OnProgressChanged();
    }
}
