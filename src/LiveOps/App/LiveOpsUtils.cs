using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Small rules that several parts of the events share.</summary>
public static class LiveOpsUtils
{
    /// <summary>What reports call the place from which an event was opened.</summary>
    public static LiveOpsAnalytics.OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) => placement switch
    {
        LiveOpsScreenPlacement.Tutorial or LiveOpsScreenPlacement.RewardPopup => LiveOpsAnalytics.OpenPlacement.none,
        LiveOpsScreenPlacement.GameScreen => LiveOpsAnalytics.OpenPlacement.g_event_gamescreen,
        LiveOpsScreenPlacement.WinScreen => LiveOpsAnalytics.OpenPlacement.g_event_winscreen,
        LiveOpsScreenPlacement.Banner => LiveOpsAnalytics.OpenPlacement.g_event_banner_active,
        LiveOpsScreenPlacement.LoseScreen => LiveOpsAnalytics.OpenPlacement.g_event_losescreen,
        LiveOpsScreenPlacement.Deeplink => LiveOpsAnalytics.OpenPlacement.g_event_deeplink,
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, null),
    };

    /// <summary>1 when the new version is later than the old one, or there was none; -1 when it is earlier.</summary>
    /// <exception cref="ArgumentException">One of them is no date of this format.</exception>
    public static int TimeVersionCompare(string? versionOld, string? versionNew, string format)
    {
        if (string.IsNullOrEmpty(versionOld)) return string.IsNullOrEmpty(versionNew) ? 0 : 1;
        if (string.IsNullOrEmpty(versionNew)) return -1;
        return Read(versionNew, nameof(versionNew)).CompareTo(Read(versionOld, nameof(versionOld)));

        DateTime Read(string text, string name) => DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date : throw new ArgumentException($"{name} ({text}) can't be parsed by format {format}");
    }

    /// <summary>A picture out of a pack; null for a damaged one.</summary>
    /// <param name="isPvr">It is packed for graphics chips of phones.</param>
    public static Picture? ToSprite(byte[] bytes, bool isPvr)
    {
        try { return isPvr ? new PVRImage(bytes).LoadIntoTexture() : Picture.FromImage(bytes); }
        catch (Exception problem) when (problem is InvalidDataException or NotSupportedException)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} A picture cannot be read: {problem.Message}");
            return null;
        }
    }

    /// <summary>A version as a part of a file's name.</summary>
    public static string ToDateTimeStringNormalized(string text) => text.Replace(':', '_');
}

/// <summary>Calls that come later and end with the component that waits. For everything else there is <see cref="ComponentExt"/>.</summary>
public static class LiveOpsComponentExt
{
    public static Routine? LiveOpsInvokeDelay(this Component host, Action? action, float delay, bool isRealTime = true) => host.InvokeAction(action, delay, isRealTime);

    /// <summary>Counts ends of frames; 0 calls at once.</summary>
    public static Routine? LiveOpsDelayFrames(this Component host, Action? action, int frames) => host.DelayFrames(action, frames);

    public static void LiveOpsSafeKill(this Tween? tween, bool complete = false) => tween.SafeKill(complete);
}

public static class Exts
{
    public static void SetAnchoredPositionX(this Box box, float x) => box.Offset = box.Offset with { X = x };
    public static void SetAnchoredPositionY(this Box box, float y) => box.Offset = box.Offset with { Y = y };
}
