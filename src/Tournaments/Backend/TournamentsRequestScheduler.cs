using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Asks again when the service wants to be asked, as long as a tournament runs.</summary>
public sealed class TournamentsRequestScheduler(TimeStampController clock, Action retry)
{
    private Routine? _timer;

    public void ScheduleNextSingleRequest(BackendSingleResponse? picture)
    {
        if (picture is null) return;
        TryStopScheduledRequest();
        if (picture.TournamentResult is not null || picture.Tournament is null || clock.GetNextRequestDelay < 1) return;
        _timer = WallClock.After(clock.GetNextRequestDelay, retry);
    }

    public void TryStopScheduledRequest()
    {
        _timer?.Stop();
        _timer = null;
    }
}
