/*
 * Filters tournament updates and passes two moments on to callbacks: joining, reported once per
 * tournament through a flag in its data, and finishing, reported with the player's rank.
 * Initialize has to run first, because an earlier update would set the flag while only the empty
 * callback is in place.
 */
namespace KivoChess.Tournaments;

/// <summary>
/// Tells the app when the player takes part in a tournament, and how he ended. Hidden tournaments are left out.
/// </summary>
public sealed class TournamentsStatsEventsController
{
    private Action<string> _onBecameParticipant = static _ => { };
    private Action<string, int> _onFinish = static (_, _) => { };

    public void Initialize(Action<string> onBecameParticipant, Action<string, int> onFinish)
    {
        _onBecameParticipant = onBecameParticipant;
        _onFinish = onFinish;
    }

    public void ProceedTournamentUpdated(TournamentEvent tournament)
    {
        if (
            !NeedSendEvent(tournament)
            || tournament is not { IsCalibrated: true, HasPoints: true, Data.IsParticipant: false }
        )
            return;
        // Set before the callback, so that an update raised from inside it cannot report the same
        // tournament again.
        tournament.Data.IsParticipant = true;
        _onBecameParticipant(tournament.Id);
    }

    public void ProceedTournamentFinished(TournamentEvent tournament)
    {
        // A negative rank means there is no place to report, so nothing is sent.
        if (
            NeedSendEvent(tournament)
            && tournament is { IsCalibrated: true, HasPoints: true }
            && tournament.GetPlayerRank(0) is >= 0 and var rank
        )
            _onFinish(tournament.Id, rank);
    }

    public static bool NeedSendEvent(TournamentEvent? tournament) => tournament is { Silent: false };
}
