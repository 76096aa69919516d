/*
 * Tests small extension methods for dates, colours and vectors. Dates go through each conversion
 * and back, with bad input answered by a default and sometimes a line in the log. Colours are
 * turned into hexadecimal text and label tags, and vectors are compared within a tolerance.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Extensions;

public sealed class DatesAndColours : WorldTest
{
    private static readonly DateTime _default = new(2000, 1, 1);

    [Fact]
    public void A_date_is_kept_as_its_own_digits()
    {
        Assert.Equal(20240305070809, new DateTime(2024, 3, 5, 7, 8, 9, 750).ToSecondsPrecision());
        Assert.Equal(new DateTime(2024, 3, 5, 7, 8, 9), DateTimeExt.FromSecondsPrecision(20240305070809, _default));
        // Reading valid digits logs nothing, so the six lines counted below all come from the
        // wrong values.
        Assert.Empty(Logged);
        // The values fail for different reasons: no date at all, month 13, 30 February, hour 24, a
        // negative number and too many digits.
        foreach (var wrong in (long[])[0, 20241305070809, 20240230000000, 20240305240000, -20240305070809, long.MaxValue])
            Assert.Equal(_default, DateTimeExt.FromSecondsPrecision(wrong, _default));
        Assert.Equal(6, Logged.Count(line => line.Level == LogLevel.Info && line.Text.StartsWith("[GE] Can't create DateTime from ", StringComparison.Ordinal)));
    }

    [Fact]
    public void File_times_are_read_back_and_nonsense_does_no_harm()
    {
        var date = new DateTime(2024, 3, 5, 7, 8, 9, DateTimeKind.Utc);
        Assert.Equal(date, DateTimeExt.GetDateTimeFromFileUtc(date.ToFileTimeUtcString()));
        Assert.Equal(date.ToLocalTime(), DateTimeExt.FromFileTimeString(date.ToFileTimeString(), _default));
        Assert.Equal(_default, DateTimeExt.GetDateTimeFromFileUtc("", _default));
        // Three kinds of bad text have three outcomes: empty text gives the default silently,
        // letters give the start of 1601, and a negative number gives the default with a line in
        // the log.
        Assert.Equal(new(1601, 1, 1), DateTimeExt.GetDateTimeFromFileUtc("abc", _default));
        Assert.Empty(Logged);
        Assert.Equal(_default, DateTimeExt.GetDateTimeFromFileUtc("-5", _default));
        Assert.StartsWith("DateTime parsing error! Value: -5 Error: ", Assert.Single(Logged).Text);
        Assert.Throws<ArgumentOutOfRangeException>(() => new DateTime(1600, 1, 1).ToFileTimeUtcString());
    }

    [Fact]
    public void Seconds_since_1970_reach_as_far_as_32_bits()
    {
        var last = new DateTime(2106, 2, 7, 6, 28, 15, 500, DateTimeKind.Local);
        // uint.MaxValue is 4294967295 seconds, reached in 2106; a signed number would end in 2038.
        Assert.Equal((0u, uint.MaxValue), (DateTime.UnixEpoch.ToUnixTimestamp(), last.ToUnixTimestamp()));
        Assert.Equal(new DateTime(2106, 2, 7, 6, 28, 15), DateTimeUnixExt.FromUnixTimestamp(uint.MaxValue));
    }

    [Fact]
    public void Colours_become_tags_for_labels()
    {
        // 0.5 * 255 = 127.5 is rounded to 128, or 80 in hexadecimal.
        Assert.Equal("#FF8000", new Color(1, 0.5f, 0).ToStringHexRGB());
        Assert.Equal("#80808000", new Color(0.5f, 0.5f, 0.5f, 0).ToStringHexRGBA());
        // Channels are limited to the range from 0 to 1 first, so 2 becomes FF and -1 becomes 00.
        Assert.Equal("<color=#FF800080>7</color>", 7.ToStringColorize(new Color(2, 0.5f, -1, 0.5f)));
        // A null value leaves the text between the tags empty.
        Assert.Equal("<color=#010203FF></color>", ((object?)null).ToStringColorize(System.Drawing.Color.FromArgb(1, 2, 3)));
        Assert.Equal("<size=12>text</size>", "text".ToStringSized(12));
        // Both methods leave alpha alone, and the product isn't limited: 3 * 0.5 stays 1.5.
        Assert.Equal(new Color(0.5f, 1, 1.5f, 0.5f), new Color(0, 0, 0, 0.5f).SetRGB(new(1, 2, 3)).MultiplayRGB(0.5f));
    }

    [Fact]
    public void Places_are_alike_if_they_differ_by_less_than_the_tolerance()
    {
        // Without a tolerance argument, a difference of 0.00001 is already too much.
        Assert.False(Vector2.Zero.EqualsXY(new(0.00001f, 0)));
        Assert.True(Vector2.Zero.EqualsXY(new(0.00001f, 0), 0.01f));
        // EqualsXY ignores the difference of 5 in Z, which EqualsXYZ notices.
        Assert.True(Vector3.Zero.EqualsXY(new(0, 0, 5)));
        Assert.False(Vector3.Zero.EqualsXYZ(new(0, 0, 5)));
    }
}
