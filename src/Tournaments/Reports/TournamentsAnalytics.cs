/*
 * Builds and sends one report per call, without keeping any state. Reports about a particular
 * tournament start in Create, which adds the tournament's name and the module version, and each
 * method then appends its own values and sends. Deeplink and OnError start from KivoLaneAnalytics
 * directly, as they have no tournament name to give.
 */
using KivoChess.Native;

namespace KivoChess.Tournaments;

// The names of these values are sent in reports.

public enum PopupType
{
    tr_event_reward = 0,
    tr_event_next_time = 1,
    tr_event_calibration = 2,
    tr_screen_sum_tab = 3,
    tr_screen_best_tab = 4,
    tr_screen = 5,
    tr_calibration = 6,
    tr_onboarding = 7,
    tr_banner = 8,
    tr_game = 9,
    tr_lb_anim = 10,
    tr_no_connection = 11,
}

public enum CloseAction
{
    play = 0,
    claim = 1,
    collect = 2,
    /// <summary>
    /// The @ only allows a C# keyword as a name; the name itself is "continue", and that is what a
    /// report contains.
    /// </summary>
    @continue = 3,
    ok = 4,
    back = 5,
    close = 6,
    info = 7,
    done = 8,
    retry = 9,
}

/// <summary>
/// Sends the reports about tournaments. They identify a tournament by its name, which is the same every week.
/// </summary>
public static class TournamentsAnalytics
{
    /// <summary>
    /// Sent as "module_ver" by Create but as "version" by OnError; Deeplink sends no version.
    /// </summary>
    private const string Version = "1.6.1";

    /// <summary>
    /// The number of games is sent under the key "loc".
    /// </summary>
    public static void TournamentCalibrationFinish(string name, int games, int scoreGroup, int timezone) =>
        Create("tournaments_calibration_finish", name)
            .AddParam("loc", games)
            .AddParam("skill_group", scoreGroup)
            .AddParam("time_zone", timezone)
            .Send();

    public static void TournamentScreen(string name, PopupType type, string? from, int number)
    {
        // Banners are dropped here, so callers can pass any type without checking it first.
        if (type == PopupType.tr_banner)
            return;
        // The number matters only for tr_calibration, which is the condition passed along with it.
        // It is formatted with the invariant culture so that the player's language cannot change
        // the text.
        Create("tournaments_screen", name)
            .AddParam("screen", type)
            .AddParam("placement", from)
            .AddOptionalParam(
                "number",
                type == PopupType.tr_calibration,
                string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{number}")
            )
            .Send();
    }

    /// <param name="type">Only the tutorial has steps.</param>
    public static void TournamentScreenWithStep(string name, PopupType type, string? from, int step)
    {
        // The step is appended to the name, so step 2 is sent as "tr_onboarding2". Other types
        // send nothing.
        if (type == PopupType.tr_onboarding)
            Create("tournaments_screen", name).AddParam("screen", $"{type}{step}").AddParam("placement", from).Send();
    }

    public static void TournamentScreenAction(string name, PopupType type, CloseAction action) =>
        Create("tournaments_screen_action", name).AddParam("action", action).AddParam("screen", type).Send();

    /// <summary>
    /// Unlike TournamentScreenWithStep, this does not check the type: a step is appended to
    /// whichever one is passed.
    /// </summary>
    public static void TournamentScreenActionWithStep(string name, PopupType type, CloseAction action, int step) =>
        Create("tournaments_screen_action", name).AddParam("action", action).AddParam("screen", $"{type}{step}").Send();

    /// <summary>
    /// Medals and places arrive as finished text and are sent unchanged, "sum" for the leaderboard
    /// of all points and "best" for the one of the best game.
    /// </summary>
    public static void TournamentFinish(
        string name,
        string medalSum,
        string placeSum,
        string medalBest,
        string placeBest
    ) =>
        Create("tournaments_finish", name)
            .AddParam("award_sum", medalSum)
            .AddParam("place_sum", placeSum)
            .AddParam("award_best", medalBest)
            .AddParam("place_best", placeBest)
            .Send();

    public static void DownLoadError(string name, string message) =>
        Create("tournaments_download_error", name).AddParam("content", "resources").AddParam("message", message).Send();

    public static void ContentError(string name) =>
        Create("tournaments_content_error", name).AddParam("content", "resources").Send();

    public static void NewTournament(string name, string state) =>
        Create("tournaments_new", name).AddParam("state", state).Send();

    public static void ShowBannerFirst(string name) => Create("tournaments_show_banner_first", name).Send();

    /// <summary>
    /// The result is 1 if there was a tournament to open and 0 if not.
    /// </summary>
    public static void Deeplink(string url, bool hasTournament) =>
        KivoLaneAnalytics
            .Create("tournaments_deeplink")
            .AddParam("url", url)
            .AddParam("result", hasTournament ? 1 : 0)
            .Send();

    public static void OnError(string source, string reason) =>
        KivoLaneAnalytics
            .Create("game_handled_exception")
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParam("version", Version)
            .Send();

    private static KivoLaneAnalytics Create(string report, string name) =>
        KivoLaneAnalytics.Create(report).AddParam("id", name).AddParam("module_ver", Version);
}
