/*
 * Tests the conversions of dates to numbers and text and back: decimal digits, Windows file times
 * and seconds since 1970. Input that can't be read gives a default instead of an exception, and
 * the tests also check what is logged, so each relies on a log that is empty at its start.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Extensions;

public sealed class DateTimeExtTests : WorldTest
{
    /// <summary>
    /// None of the inputs stands for this date, so getting it back shows that the default was used.
    /// </summary>
    private static readonly DateTime _default = new(2000, 1, 1);

    [Fact]
    public void A_date_is_saved_as_its_digits_and_invalid_digits_return_the_default()
    {
        // The digits are year, month, day, hour, minute and second. The 750 milliseconds are
        // dropped.
        Assert.Equal(20240305070809, new DateTime(2024, 3, 5, 7, 8, 9, 750).ToSecondsPrecision());
        Assert.Equal(new DateTime(2024, 3, 5, 7, 8, 9), DateTimeExt.FromSecondsPrecision(20240305070809, _default));
        Assert.Empty(Logged);
        // Among these are month 13, 30 February and hour 24. Each must add one line to the log,
        // which makes the six counted below.
        foreach (
            var wrong in (long[])[0, 20241305070809, 20240230000000, 20240305240000, -20240305070809, long.MaxValue]
        )
            Assert.Equal(_default, DateTimeExt.FromSecondsPrecision(wrong, _default));
        Assert.Equal(
            6,
            Logged.Count(line =>
                line.Level == LogLevel.Info
                && line.Text.StartsWith("[GE] Can't create DateTime from ", StringComparison.Ordinal)
            )
        );
    }

    [Fact]
    public void File_times_are_read_back_and_invalid_ones_do_not_throw()
    {
        var date = new DateTime(2024, 3, 5, 7, 8, 9, DateTimeKind.Utc);
        Assert.Equal(date, DateTimeExt.GetDateTimeFromFileUtc(date.ToFileTimeUtcString()));
        Assert.Equal(date.ToLocalTime(), DateTimeExt.FromFileTimeString(date.ToFileTimeString(), _default));
        Assert.Equal(_default, DateTimeExt.GetDateTimeFromFileUtc("", _default));
        // Text that is no number is read as file time 0, the start of 1601, and not as the
        // default. Only the negative number below is logged.
        Assert.Equal(new(1601, 1, 1), DateTimeExt.GetDateTimeFromFileUtc("abc", _default));
        Assert.Empty(Logged);
        Assert.Equal(_default, DateTimeExt.GetDateTimeFromFileUtc("-5", _default));
        Assert.StartsWith("DateTime parsing error! Value: -5 Error: ", Assert.Single(Logged).Text);
        // File times begin in 1601. Writing an earlier date throws, unlike reading a bad one.
        Assert.Throws<ArgumentOutOfRangeException>(() => new DateTime(1600, 1, 1).ToFileTimeUtcString());
    }

    [Fact]
    public void Seconds_since_1970_use_all_32_bits()
    {
        // The date is marked as local but counted without conversion, so the result is the same in
        // every time zone. The half second is dropped.
        var last = new DateTime(2106, 2, 7, 6, 28, 15, 500, DateTimeKind.Local);
        Assert.Equal((0u, uint.MaxValue), (DateTime.UnixEpoch.ToUnixTimestamp(), last.ToUnixTimestamp()));
        Assert.Equal(new DateTime(2106, 2, 7, 6, 28, 15), DateTimeUnixExt.FromUnixTimestamp(uint.MaxValue));
    }
}
