/*
 * Opens the current tournament's info screen from a link, provided that the player has played
 * enough, the link parses for one of the targets and a windows manager exists.
 */
using KivoChess.Native;

namespace KivoChess.Tournaments;

public sealed class TournamentsDeepLinkController(TournamentsController controller, TournamentsInitializationData data)
    : TournamentsSubControllerBase(controller, data)
{
    private static readonly string[] _targets = ["tournaments", "universal"];

    public bool OpenTournamentsScreenFromDeeplink(string text)
    {
        if (
            !Data.AppStateSender.HasPlayedEnough
            || BaseDeepLink.ParseDeepLink(text, _targets) is not { } link
            || Controller.UiController.WindowsManager is not { } windows
        )
            return false;
        // With a leaderboard already open, the link counts as handled, but nothing is opened or
        // reported.
        if (
            windows.IsOpened<TournamentsLeaderboardsScreenController>()
            || windows.IsOpened<TournamentsLeaderboardsModalScreenController>()
        )
            return true;
        var isOpened = Controller.UiController.OpenCurrentTournamentInfoScreen(
            callback: null,
            "deeplink",
            sendRequest: true
        );
        // Also reported when no screen opened; isOpened tells the two cases apart.
        TournamentsAnalytics.Deeplink(link.Target, isOpened);
        return isOpened;
    }
}
