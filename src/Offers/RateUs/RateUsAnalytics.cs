/*
 * Builds the analytics events for rating questions and for failures to load their texts and fonts.
 * The public methods fall into two groups: those for display, refusal and answer start from
 * Create, which adds the number of wins, and those for load failures go through SendException,
 * which adds the module's name and version. No state is kept, so the methods can be called in any
 * order.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Sends analytics about ratings.</summary>
public static class RateUsAnalytics
{
    private const string ModuleName = "com.kivolane.rateus";
    /// <summary>
    /// Sent as "module_ver" with the rating events and as "version" with the exception events.
    /// </summary>
    private const string ModuleVersion = "1.6.1";

    private enum Events
    {
        rate_us_display = 0,
        rate_us_failed = 1,
        rate_us_action = 2,
        game_handled_exception = 3,
    }

    /// <summary>The game's own window or the platform's dialog.</summary>
    public enum Type
    {
        custom = 0,
        standart = 1,
    }

    /// <summary>Game mode in which the player is asked.</summary>
    public enum Placement
    {
        core = 0,
        dc = 1,
        liveops = 2,
        todaysgoals = 3,
        custom_2 = 4,
        custom_3 = 5,
    }

    /// <summary>
    /// The member names go into the text of the reason list in SendFailedEvent, and the numbers set
    /// their order there, so renaming or renumbering a member changes what is sent.
    /// </summary>
    public enum RateFailedReason
    {
        level_failed = 0,
        previous_level_failed = 1,
        days_after_rate = 2,
        crash = 3,
        anr = 4,
        no_internet = 5,
        other = 6,
    }

    public enum PopupAction
    {
        yes = 0,
        no = 1,
    }

    public enum Reason
    {
        planned = 0,

        /// <summary>The game has asked for a rating directly, whatever the number of wins.</summary>
        extended = 1,
    }

    /// <summary>
    /// Failures with fonts use these reasons too, so it is the message and the caller's name that
    /// tell a font from a localization file.
    /// </summary>
    public enum LocalizationFailedReason
    {
        read_exception = 0,
        download_error = 1,
    }

    public static void SendDisplayEvent(int successCounter, Type type, Placement placement, Reason reason) =>
        Create(Events.rate_us_display, successCounter)
            .AddParam("type", type)
            .AddParam("placement", placement)
            .AddParam("module_ver", ModuleVersion)
            .AddParam("reason", reason)
            .Send();

    /// <summary>
    /// Sorts the reasons by their enum numbers and joins the names, so the order in which the
    /// checks found them does not matter. For example, anr, crash and level_failed are sent as
    /// "[level_failed,crash,anr]".
    /// </summary>
    public static void SendFailedEvent(
        int successCounter,
        Type type,
        Placement placement,
        IEnumerable<RateFailedReason> reasons
    ) =>
        Create(Events.rate_us_failed, successCounter)
            .AddParam("reason", $"[{string.Join(',', reasons.Order())}]")
            .AddParam("type", type)
            .AddParam("placement", placement)
            .AddParam("module_ver", ModuleVersion)
            .Send();

    /// <summary>
    /// RateUsController calls this for the game's own window, where a tap on yes or no is known.
    /// The platform's dialog hands no answer back to it.
    /// </summary>
    public static void SendActionEvent(int successCounter, Type type, Placement placement, PopupAction action) =>
        Create(Events.rate_us_action, successCounter)
            .AddParam("type", type)
            .AddParam("action", action)
            .AddParam("placement", placement)
            .AddParam("module_ver", ModuleVersion)
            .Send();

    public static void SendLocalizationReadFailedEvent(string source) =>
        SendException(
            source,
            LocalizationFailedReason.read_exception,
            $"Failed to read RateUs localization file {source}"
        );

    public static void SendLocalizationDownloadFailedEvent(string source) =>
        SendException(source, LocalizationFailedReason.download_error, "Failed to download RateUs localization file");

    public static void SendFontReadFailedEvent(string source) =>
        SendException(
            source,
            LocalizationFailedReason.read_exception,
            $"Failed to read RateUs font file from {source}"
        );

    public static void SendFontDownloadFailedEvent(string source) =>
        SendException(source, LocalizationFailedReason.download_error, $"Failed to download RateUs font file {source}");

    /// <summary>
    /// The invariant culture keeps the number's text the same in every device language.
    /// </summary>
    private static KivoLaneAnalytics Create(Events name, int successCounter) =>
        KivoLaneAnalytics
            .Create(name)
            .AddParam("game_number_complete", successCounter.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// The compiler fills callerName with the name of the calling method, such as
    /// SendFontReadFailedEvent. Passing it on to Send names that method instead of this helper, so
    /// callers must leave the argument out.
    /// </summary>
    private static void SendException(
        string source,
        LocalizationFailedReason reason,
        string message,
        [CallerMemberName] string callerName = ""
    ) =>
        KivoLaneAnalytics
            .Create(Events.game_handled_exception)
            .AddParam("module", ModuleName)
            .AddParam("version", ModuleVersion)
            .AddParam("source", source)
            .AddParam("reason", reason)
            .AddParam("message", message)
            .Send(callerName: callerName);
}
