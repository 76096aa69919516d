using System.Globalization;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>An event as the game wants to hear of it. Awards are its stages, by their numbers.</summary>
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
    [property: JsonProperty("level_pack")] EventDescription.Offer Levels,
    [property: JsonProperty("resource_pack")] EventDescription.Offer Resources,
    [property: JsonProperty("localization")] EventDescription.Offer Texts,
    [property: JsonProperty("banner_pack")] EventDescription.Offer Banner)
{
    private const int Road = 1, Coast = 2, MapType = 0, PostcardType = 1;

    /// <summary>In seconds: who is new to the game gets no event that is nearly over.</summary>
    [JsonProperty("duration_min")] public int SecondsForNewPlayers => 2 * 86_400;
    [JsonProperty("start_event")] public bool IsForNewPlayers => false;
    [JsonProperty("is_universal")] public bool HasNoTheme => false;

    /// <param name="Id">Packs that several events share keep their number, and are fetched once.</param>
    internal sealed record Offer(
        [property: JsonProperty("id")] int Id, [property: JsonProperty("updated_at")] string Version,
        [property: JsonProperty("url")] string Path, [property: JsonProperty("size")] long Bytes);

    internal sealed record AwardSet(
        [property: JsonProperty("id")] int Id, [property: JsonProperty("updated_at")] string Version, [property: JsonProperty("awards")] IEnumerable<Award> Awards);

    internal sealed record Award([property: JsonProperty("external_id")] int Id, [property: JsonProperty("value")] int Stage);

    public static EventDescription Of(EventRun run, OfferedPacks packs)
    {
        var kind = run.IsRoad ? "road" : "coast";
        var start = run.Start.ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture);
        return new(run.Number, start, kind, string.Create(CultureInfo.InvariantCulture, $"{kind}_{run.Start:yyyy_MM}"), (int)(run.End - run.Start).TotalSeconds, ShowsLevels: !run.IsRoad,
            // A won match: whoever has just learnt the game has other things to do first.
            new() { ["start_date"] = start, ["after_completing_tutorial"] = "true", ["levels_need"] = "1" },
            run.IsRoad ? MapType : PostcardType,
            new(run.Number, start, Enumerable.Range(1, AwardIds.EventStages).Select(stage => new Award(AwardIds.Event(run, stage), stage))),
            Pack(EventLevels.SetOf(run.Number), EventLevels.PackOf(EventLevels.SetOf(run.Number))),
            Pack(run.IsRoad ? Road : Coast, $"event-{kind}"), Pack(run.IsRoad ? Road : Coast, $"event-{kind}-texts"), Pack(run.IsRoad ? Road : Coast, $"event-{kind}-banner"));

        Offer Pack(int id, string name)
        {
            var pack = packs.Find(name) ?? throw new InvalidOperationException($"There is no pack '{name}'");
            return new(id, packs.StampOf(pack).Replace(' ', 'T') + "Z", pack.Path, pack.Length);
        }
    }
}
