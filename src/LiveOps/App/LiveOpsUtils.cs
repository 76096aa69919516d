using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Helper methods for several parts of the live events.</summary>
public static class LiveOpsUtils
{
    /// <summary>Returns the name that reports use for the place from which an event was opened.</summary>
    public static LiveOpsAnalytics.OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) =>
        placement switch
        {
            LiveOpsScreenPlacement.Tutorial or LiveOpsScreenPlacement.RewardPopup => LiveOpsAnalytics
                .OpenPlacement
                .none,
            LiveOpsScreenPlacement.GameScreen => LiveOpsAnalytics.OpenPlacement.g_event_gamescreen,
            LiveOpsScreenPlacement.WinScreen => LiveOpsAnalytics.OpenPlacement.g_event_winscreen,
            LiveOpsScreenPlacement.Banner => LiveOpsAnalytics.OpenPlacement.g_event_banner_active,
            LiveOpsScreenPlacement.LoseScreen => LiveOpsAnalytics.OpenPlacement.g_event_losescreen,
            LiveOpsScreenPlacement.Deeplink => LiveOpsAnalytics.OpenPlacement.g_event_deeplink,
            _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, null),
        };

    /// <summary>
    /// Compares two dates as versions: 1 if the new one is later, -1 if it is earlier. A missing version is the
    /// earliest.
    /// </summary>
    /// <exception cref="ArgumentException">A version does not have this format.</exception>
    public static int TimeVersionCompare(string? versionOld, string? versionNew, string format)
    {
        if (string.IsNullOrEmpty(versionOld))
            return string.IsNullOrEmpty(versionNew) ? 0 : 1;
        if (string.IsNullOrEmpty(versionNew))
            return -1;
        return Read(versionNew, nameof(versionNew)).CompareTo(Read(versionOld, nameof(versionOld)));

        DateTime Read(string text, string name) =>
            DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                ? date
                : throw new ArgumentException($"{name} ({text}) can't be parsed by format {format}");
    }

    /// <summary>Decodes a picture from a pack. Returns null if it is damaged.</summary>
    /// <param name="isPvr">Whether the picture is a PVR texture, and not an ordinary image file.</param>
    public static Picture? ToSprite(byte[] bytes, bool isPvr)
    {
        try
        {
            return isPvr ? new PVRImage(bytes).LoadIntoTexture() : Picture.FromImage(bytes);
        }
        catch (Exception problem) when (problem is InvalidDataException or NotSupportedException)
        {
            World.Current.Log.Error(
                $"{LiveOpsSettings.Tag} A picture cannot be decoded and is not shown: {problem.Message}"
            );
            return null;
        }
    }

    /// <summary>Returns a version in a form that can be part of a file name.</summary>
    public static string ToDateTimeStringNormalized(string text) => text.Replace(':', '_');
}

/// <summary>
/// Delayed calls, which are cancelled when their component is destroyed. See also <see cref="ComponentExt"/>.
/// </summary>
public static class LiveOpsComponentExt
{
    public static Routine? LiveOpsInvokeDelay(
        this Component host,
        Action? action,
        float delay,
        bool isRealTime = true
    ) => host.InvokeAction(action, delay, isRealTime);

    /// <summary>Runs an action after this number of frames, or at once if the number is 0.</summary>
    public static Routine? LiveOpsDelayFrames(this Component host, Action? action, int frames) =>
        host.DelayFrames(action, frames);

    public static void LiveOpsSafeKill(this Tween? tween, bool complete = false) => tween.SafeKill(complete);
}

public static class Exts
{
    public static void SetAnchoredPositionX(this Box box, float x) => box.Offset = box.Offset with { X = x };

    public static void SetAnchoredPositionY(this Box box, float y) => box.Offset = box.Offset with { Y = y };
}
