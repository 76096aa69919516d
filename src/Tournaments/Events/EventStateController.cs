using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Calls back when a tournament starts and when it ends.</summary>
public sealed class EventStateController(TournamentsController controller)
{
    private Routine? _scheduled;

    public void TryScheduleStateChange(TournamentEvent tournament, Action callback)
    {
        TryStopScheduledAction();
        var now = controller.TimeStampController.ServerTimeStamp;
        if (tournament.FinishDate <= now)
            return;
        var delay = CalculateTargetTime(tournament.StartDate < now ? tournament.FinishDate : tournament.StartDate);
        if (delay >= 1)
            _scheduled = WallClock.CallAfter(delay, callback);
    }

    public void TryStopScheduledAction()
    {
        _scheduled?.Stop();
        _scheduled = null;
    }

    /// <summary>
    /// Returns the seconds until this time has passed. Adds one second, so that the time is over in any case.
    /// </summary>
    public long CalculateTargetTime(long target) =>
        Math.Max(0, target - controller.TimeStampController.ServerTimeStamp + 1);
}
