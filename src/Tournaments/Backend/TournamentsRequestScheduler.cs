using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Requests new data at the time that the service has set, until the tournament has ended.</summary>
public sealed class TournamentsRequestScheduler(TimeStampController clock, Action retry)
{
    private Routine? _timer;

    public void ScheduleNextSingleRequest(BackendSingleResponse? response)
    {
        TryStopScheduledRequest();
        if (response is { TournamentResult: not null } or { Tournament: null } || clock.GetNextRequestDelay < 1)
            return;
        _timer = WallClock.CallAfter(clock.GetNextRequestDelay, retry);
    }

    public void TryStopScheduledRequest()
    {
        _timer?.Stop();
        _timer = null;
    }
}
