/*
 * Checks that analytics events turn into correct JSON on a simulated phone. Events are built by
 * chained calls on KivoLaneAnalytics, and Send hands them over; SendEvent takes a whole dictionary
 * instead. The phone lists each event as its name, a space and its JSON, so tests compare this
 * text or cut the name off and parse the rest.
 */
using System.Text.Json;

namespace KivoChess.Native.Tests;

public sealed class KivoLaneAnalyticsTests : IDisposable
{
    private readonly Phone _phone = new();

    private enum Kind
    {
        ab,
    }

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Parameters_keep_their_order_and_type()
    {
        KivoLaneAnalytics.Create("x").Send();
        // The order of the calls is the order in the JSON. The false condition drops "no", the
        // predicate keeps "yes" because 1 > 0, null becomes an empty text for "f" but leaves "g"
        // out, and validation strips the quote and backslash from "h".
        KivoLaneAnalytics
            .Create(Kind.ab)
            .AddJson("none", "")
            .AddParam("a", 5)
            .AddParam("b", true)
            .AddParam("c", 0.5)
            .AddParam("e", Kind.ab)
            .AddParam("f", null)
            .AddParam("long", long.MinValue)
            .AddOptionalParam("no", false, 1)
            .AddOptionalParam("yes", value => value > 0, 1)
            .AddParamIfNotNull("g", null)
            .AddParamWithValidation("h", "a\"b\\c")
            .AddJson("i", "[1]")
            .Send();
        KivoLaneAnalytics.WrappersException("[config]", HandledExceptionReason.parse_error, "_configJson");
        Assert.Equal(
            [
                "x {}",
                """ab {"a":5,"b":true,"c":0.5,"e":"ab","f":"","long":-9223372036854775808,"yes":1,"h":"abc","i":[1]}""",
                """game_handled_exception {"module":"wrapper","source":"[config]","reason":"parse_error","object":"_configJson","version":"2.0.0"}""",
            ],
            _phone.Events
        );
    }

    [Fact]
    public void Parameters_with_any_character_or_number_can_be_read_back()
    {
        // The range ends at U+024F, far below the surrogates, so every character in it is valid
        // alone. The emoji adds a proper pair, while "half" ends in half a pair and must come back
        // as U+FFFD.
        var letters = string.Concat(Enumerable.Range(0, 0x250).Select(letter => (char)letter)) + "😀\u2028";
        object[] numbers =
        [
            double.MaxValue,
            double.Epsilon,
            1e-7f,
            float.NaN,
            double.NegativeInfinity,
            ulong.MaxValue,
            (sbyte)-1,
        ];
        var parameters = new Dictionary<string, object?> { ["text"] = letters, ["half"] = "cut \uD83D" };
        for (var i = 0; i < numbers.Length; i++)
            parameters[$"{i}"] = numbers[i];
        KivoLaneAnalytics.SendEvent("all", parameters);

        // The key is the index in the array: "3" is NaN, which JSON cannot hold as a number and
        // which is therefore written as null.
        var read = JsonDocument.Parse(_phone.Events.Single()["all ".Length..]).RootElement;
        Assert.Equal(letters, read.GetProperty("text").GetString());
        Assert.Equal("cut \uFFFD", read.GetProperty("half").GetString());
        Assert.Equal(
            (double.MaxValue, ulong.MaxValue),
            (read.GetProperty("0").GetDouble(), read.GetProperty("5").GetUInt64())
        );
        Assert.Equal(JsonValueKind.Null, read.GetProperty("3").ValueKind);
    }
}
