/*
 * Compares two JSON providers by writing and reading the same small class. The general one also
 * covers properties and private members marked for JSON, the engine one writes only the public
 * fields. Initial values in Level show whether a member was present in the text.
 */
using Newtonsoft.Json;

namespace KivoChess.Core.Tests.Settings;

public sealed class JsonProviderTests
{
    private static readonly GeneralJsonProvider _general = new();
    private static readonly EngineJsonProvider _engine = new();

    [Fact]
    public void Records_are_written_as_compact_JSON()
    {
        var level = new Level
        {
            Id = 3,
            Kind = Kind.Hard,
            Names = { ["en"] = "Three" },
            Stars = 2,
        };
        Assert.Equal(
            """{"Id":3,"Kind":1,"Date":null,"Names":{"en":"Three"},"_secret":0,"Stars":2}""",
            _general.ToJson(level)
        );
        // The marked private field and the property Stars are missing here, so Stars comes back
        // below as its initial 5 and not as 2.
        Assert.Equal("""{"Id":3,"Kind":1,"Date":null,"Names":{"en":"Three"}}""", _engine.ToJson(level));
        Assert.Equal(2, _general.FromJson<Level>(_general.ToJson(level))!.Stars);
        Assert.Equal(
            (3, 5),
            (_engine.FromJson<Level>(_engine.ToJson(level))!.Id, _engine.FromJson<Level>(_engine.ToJson(level))!.Stars)
        );
    }

    [Fact]
    public void Reading_ignores_case_and_unknown_members_but_refuses_invalid_JSON()
    {
        var level = _general.FromJson<Level>("""{"id":4,"KIND":"hard","unknown":[1],"_secret":9}""")!;
        Assert.Equal((4, Kind.Hard, 5, 9), (level.Id, level.Kind, level.Stars, level.Secret));
        Assert.Equal([1, 2], _general.FromJson<int[]>("[1,2]")!);
        // Null entries of a list are dropped while reading.
        Assert.Equal(["a", "b"], _general.FromJson<List<string>>("""[null,"a",null,"b"]""")!);
        Assert.Equal("text", _general.FromJson<string>("\"text\""));
        // An empty text gives null, whereas the texts below throw: one is cut off, one has the
        // wrong type and one has something after its end.
        Assert.Null(_general.FromJson<Level>(""));
        foreach (var broken in (string[])["""{"Id":4""", """{"Id":"four"}""", """{"Id":4} more"""])
            Assert.ThrowsAny<JsonException>(() => _general.FromJson<Level>(broken));
    }

    [Fact]
    public void A_text_that_looks_like_a_date_stays_as_it_is()
    {
        // Json.NET by default turns such a text into a date if the target type is object, which
        // would lose the offset as written.
        const string Text = "2026-03-19T21:00:00.000+02:00";
        Assert.Equal(Text, _general.FromJson<Level>($$"""{"Date":"{{Text}}"}""")!.Date);
        Assert.Equal(Text, _general.FromJson<Dictionary<string, object>>($$"""{"Date":"{{Text}}"}""")!["Date"]);
        Assert.Equal(Text, _engine.FromJson<Level>($$"""{"Date":"{{Text}}"}""")!.Date);
    }

    private enum Kind
    {
        Easy,
        Hard,
    }

    private sealed class Level
    {
        public int Id;
        public Kind Kind;
        /// <summary>
        /// Declared as object because a string field would not show whether the reader had
        /// converted the text.
        /// </summary>
        public object? Date;
        public Dictionary<string, string> Names = [];

        [JsonProperty]
        private int _secret;
        public int Stars { get; set; } = 5;

        [JsonIgnore]
        public int Secret => _secret;
    }
}
