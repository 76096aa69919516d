/*
 * Recognizes links to live events by their target and reads the event's type and id; Parse returns
 * null for text that IsDeepLink rejects.
 */
using System.Globalization;
using KivoChess.Native;

namespace KivoChess.LiveOps;

public enum LiveOpsDeeplinkType
{
    any = 0,
    themed = 1,
    universal = 2,
}

/// <summary>A link that can open an event, such as "scheme://liveops?eventid=12".</summary>
public sealed class LiveOpsDeeplink : BaseDeepLink
{
    private LiveOpsDeeplink(string text)
        : base(text) { }

    public bool IsLiveOpsLink => Target is "liveops" or "universal";

    public static LiveOpsDeeplink? Parse(string? deeplink) => IsDeepLink(deeplink) ? new(deeplink!) : null;

    public bool IsEventTypeParameter(out LiveOpsDeeplinkType value)
    {
        value = LiveOpsDeeplinkType.any;
        // Names are case-sensitive and numbers also work: "themed" and "1" give themed, "Themed"
        // gives false and any.
        return TryGetParameter("eventtype", out var text) && Enum.TryParse(text, out value);
    }

    public bool IsEventIdParameter(out int value)
    {
        value = 0;
        // Reads "-5", but spaces or separators give false and 0.
        return TryGetParameter("eventid", out var text)
            && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);
    }
}
