using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Wakes a tournament when it begins and when it ends.</summary>
public sealed class EventStateController(TournamentsController controller)
{
    private Routine? _scheduled;

    public void TryScheduleStateChange(TournamentEvent tournament, Action callback)
    {
        TryStopScheduledAction();
        var now = controller.TimeStampController.ServerTimeStamp;
        if (tournament.FinishDate <= now) return;
        var delay = CalculateTargetTime(tournament.StartDate < now ? tournament.FinishDate : tournament.StartDate);
        if (delay >= 1) _scheduled = WallClock.CallAfter(delay, callback);
    }

    public void TryStopScheduledAction()
    {
        _scheduled?.Stop();
        _scheduled = null;
    }

    /// <summary>Seconds until one second after the target.</summary>
    public long CalculateTargetTime(long target) => Math.Max(0, target - controller.TimeStampController.ServerTimeStamp + 1);
}
