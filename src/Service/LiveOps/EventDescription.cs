/*
 * Turns a scheduled EventRun into the JSON that announces it, with its conditions, awards and four
 * downloadable packs. Create derives nearly everything from the run's number, dates and kind, and
 * looks up the packs by name in OfferedPacks. The event and its award set take their version from
 * the start date, while each pack has its own, so a changed pack shows up in its own entry.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Describes a live event in the format that the game reads.</summary>
internal sealed record EventDescription(
    [property: JsonProperty("id")] int Id,
    [property: JsonProperty("updated_at")] string Version,
    [property: JsonProperty("local_prefix")] string Kind,
    [property: JsonProperty("analytics_id")] string Name,
    [property: JsonProperty("duration")] int Seconds,
    [property: JsonProperty("is_preview")] bool ShowsLevels,
    [property: JsonProperty("conditions")] Dictionary<string, string> Conditions,
    [property: JsonProperty("seasonal_type")] int Type,
    [property: JsonProperty("custom_awards")] EventDescription.AwardSet Awards,
    [property: JsonProperty("level_pack")] EventDescription.PackOffer Levels,
    [property: JsonProperty("resource_pack")] EventDescription.PackOffer Resources,
    [property: JsonProperty("localization")] EventDescription.PackOffer Texts,
    [property: JsonProperty("banner_pack")] EventDescription.PackOffer Banner
)
{
    /// <summary>
    /// Shared by the resources, texts and banner of every map event; level packs are numbered by
    /// their set instead.
    /// </summary>
    private const int MapPackId = 1;
    private const int PostcardPackId = 2;
    /// <summary>
    /// Separate from the pack ids above: a map event sends type 0, but its packs have id 1.
    /// </summary>
    private const int MapType = 0;
    private const int PostcardType = 1;

    /// <summary>New players do not get an event that ends sooner than this.</summary>
    [JsonProperty("duration_min")]
    public int MinSecondsLeftForNewPlayers => 2 * 86_400;

    [JsonProperty("start_event")]
    public bool IsForNewPlayers => false;

    [JsonProperty("is_universal")]
    public bool IsUniversal => false;

    /// <param name="Id">The same for all events that share the pack, so that clients download it once.</param>
    internal sealed record PackOffer(
        [property: JsonProperty("id")] int Id,
        [property: JsonProperty("updated_at")] string Version,
        [property: JsonProperty("url")] string Path,
        [property: JsonProperty("size")] long Bytes
    );

    internal sealed record AwardSet(
        [property: JsonProperty("id")] int Id,
        [property: JsonProperty("updated_at")] string Version,
        [property: JsonProperty("awards")] IEnumerable<Award> Awards
    );

    /// <summary>
    /// Stage counts from 1 to AwardIds.StagesPerEvent.
    /// </summary>
    internal sealed record Award(
        [property: JsonProperty("external_id")] int Id,
        [property: JsonProperty("value")] int Stage
    );

    public static EventDescription Create(EventRun run, OfferedPacks packs)
    {
        // Also part of the pack names below, such as "event-road-banner", so a new value here
        // needs packs of that name.
        var kind = run.IsMap ? "road" : "coast";
        // The Z is copied as a literal and converts nothing, so the start must already be in UTC.
        var start = run.Start.ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture);
        // Several neighbouring parameters are strings, so the compiler would not notice if two
        // were swapped. The name of a map event that starts in March 2026 is "road_2026_03".
        return new(
            run.Number,
            start,
            kind,
            string.Create(CultureInfo.InvariantCulture, $"{kind}_{run.Start:yyyy_MM}"),
            (int)(run.End - run.Start).TotalSeconds,
            ShowsLevels: !run.IsMap,
            // Players get events only after the tutorial and one won match, because beginners have enough to learn.
            new()
            {
                ["start_date"] = start,
                ["after_completing_tutorial"] = "true",
                ["levels_need"] = "1",
            },
            run.IsMap ? MapType : PostcardType,
            new(
                run.Number,
                start,
                Enumerable
                    .Range(1, AwardIds.StagesPerEvent)
                    .Select(stage => new Award(AwardIds.Event(run, stage), stage))
            ),
            Pack(EventLevels.GetSetNumber(run.Number), EventLevels.GetPackName(EventLevels.GetSetNumber(run.Number))),
            Pack(run.IsMap ? MapPackId : PostcardPackId, $"event-{kind}"),
            Pack(run.IsMap ? MapPackId : PostcardPackId, $"event-{kind}-texts"),
            Pack(run.IsMap ? MapPackId : PostcardPackId, $"event-{kind}-banner")
        );

        PackOffer Pack(int id, string name)
        {
            // One missing pack makes the whole description fail, and with it the list of events
            // that is being built.
            var pack = packs.Find(name) ?? throw new InvalidOperationException($"The event pack '{name}' is missing");
            // Changes a date such as "2026-03-01 08:30:00" to "2026-03-01T08:30:00Z".
            // GetChangeDate also saves the pack's tag, so describing an event can write to the
            // database.
            return new(id, packs.GetChangeDate(pack).Replace(' ', 'T') + "Z", pack.Path, pack.Length);
        }
    }
}
