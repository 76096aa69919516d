using System.Globalization;
using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>The clock of the events: local time. Records keep it as a number with the digits yyyyMMddHHmmss.</summary>
public static class LiveOpsTimeManager
{
    public static DateTime Now => ETime.Now;

    public static long ToLiveOpsLong(DateTime dateTime) => dateTime.ToSecondsPrecision();

    /// <summary>As the service writes dates, which are the same in all time zones.</summary>
    public static string ToServerTime(DateTime utc) => utc.ToString(LiveOpsConstants.DateTimeServerFormat, CultureInfo.InvariantCulture);

    /// <summary>A number that is no date is now. So is 0, which an event has until it begins, and which is nothing to wonder at.</summary>
    public static DateTime FromLiveopsLong(long id) => id == 0 ? Now : DateTimeExt.FromSecondsPrecision(id, Now);

    /// <summary>False, and now, for a number that is no date.</summary>
    public static bool TryFromLiveopsLong(long longTime, ref DateTime dateTime)
    {
        var date = DateTimeExt.FromSecondsPrecision(longTime, DateTime.MaxValue);
        var isDate = date != DateTime.MaxValue;
        dateTime = isDate ? date : Now;
        return isDate;
    }

    /// <summary>Whole seconds since then.</summary>
    public static int GetTime1s(DateTime startTime) => (int)(Now - startTime).TotalSeconds;
}
