using System.Globalization;

namespace KivoChess.Tournaments;

/// <summary>What is told about a tournament, each once.</summary>
public sealed partial class TournamentEvent
{
    /// <summary>The menu shows it.</summary>
    public void OnBannerShown()
    {
        if (Data.IsBannerShown) return;
        TournamentsAnalytics.ShowBannerFirst(Name);
        Data.IsBannerShown = true;
        _controller.UiController.OnBannerShown();
    }

    private void TellNew()
    {
        if (Now < FinishDate) Once(ref Data.Progress.NewTournamentEventSend, () => TournamentsAnalytics.NewTournament(Name, Now < StartDate ? "wait" : "active"));
    }

    private void TellCalibrated(TournamentResponse response)
    {
        if (IsCalibrated)
            Once(ref Data.Progress.CalibrationEventSend, () => TournamentsAnalytics.TournamentCalibrationFinish(Name, Data.Progress.InitialGamesToCalibrate, response.ScoreGroup, response.TimeZone));
    }

    private void TellFinished() => Once(ref Data.Progress.FinishEventSend, () =>
    {
        _controller.StatsEventsController.ProceedTournamentFinished(this);
        var (medalSum, placeSum, medalBest, placeBest) = !IsCalibrated || !HasLeaderboards ? ("", "", "", "")
            : Leaderboards.Count == 1 ? (Achievements.Count > 0 ? NameOf(Achievements[0]) : "", PlaceOf(0), "", "")
            : (MedalOf(true), PlaceOf(0), MedalOf(false), PlaceOf(1));
        TournamentsAnalytics.TournamentFinish(Name, medalSum, placeSum, medalBest, placeBest);
    });

    private string PlaceOf(int index) => (GetPlayerRank(index) is >= 0 and var rank ? rank + 1 : -1).ToString(CultureInfo.InvariantCulture);
    private string MedalOf(bool isSum) => Achievements.FindLast(won => won.Type == LeaderboardType.total_score == isSum) is { } won ? NameOf(won) : "";
    private static string NameOf(AchievementInfo won) => won.Medal.ToString().ToLowerInvariant();

    private void Once(ref bool isTold, Action tell)
    {
        if (isTold) return;
        tell();
        isTold = true;
        Data.OnProgressChanged();
    }
}
