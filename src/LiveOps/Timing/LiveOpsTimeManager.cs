using System.Globalization;
using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>Clock of the events, in local time. Saved dates are numbers with the digits yyyyMMddHHmmss.</summary>
public static class LiveOpsTimeManager
{
    public static DateTime Now => ETime.Now;

    public static long ToLiveOpsLong(DateTime dateTime) => dateTime.ToSecondsPrecision();

    /// <summary>Returns a date as the web service expects it, in UTC.</summary>
    public static string FormatForServer(DateTime utc) =>
        utc.ToString(LiveOpsConstants.DateTimeServerFormat, CultureInfo.InvariantCulture);

    /// <summary>
    /// Converts a saved date. Returns the current time if it is invalid, or if it is 0 because the event has not
    /// started.
    /// </summary>
    public static DateTime FromLiveopsLong(long id) => id == 0 ? Now : DateTimeExt.FromSecondsPrecision(id, Now);

    /// <summary>Returns false, and the current time, if the number is not a date.</summary>
    public static bool TryFromLiveopsLong(long longTime, ref DateTime dateTime)
    {
        var date = DateTimeExt.FromSecondsPrecision(longTime, DateTime.MaxValue);
        var isDate = date != DateTime.MaxValue;
        dateTime = isDate ? date : Now;
        return isDate;
    }

    /// <summary>Returns the whole seconds since this time.</summary>
    public static int GetTime1s(DateTime startTime) => (int)(Now - startTime).TotalSeconds;
}
