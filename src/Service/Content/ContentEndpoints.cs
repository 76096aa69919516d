using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Files that the game asks for by name and that can change without a new version of it.</summary>
internal static class ContentEndpoints
{
    /// <summary>What this service has. Whatever else is asked for, the game has of its own.</summary>
    private static readonly string[] _offered = ["rate_us_loc", "rate_us_fonts_european", "rate_us_fonts_arabic", "ab_newmodes_pack", TournamentTable.Content];

    /// <summary>What of the asked changed, and where it lies.</summary>
    private sealed record Offer([property: JsonProperty("resource_id")] string Id, [property: JsonProperty("etag")] string Tag, [property: JsonProperty("url")] string Path)
    {
        /// <summary>Kept for ever, until another tag comes.</summary>
        [JsonProperty("expiration_time")] public int ExpirationSeconds => 0;
    }

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        paths.MapGet("coord", context => context.AnswerJson(new { errors = Array.Empty<string>(), success = true, content = new { cdn = Mirrors.Of(context) } }));
        paths.MapPost("content", async context =>
        {
            var asked = await context.Request.ReadJson<Dictionary<string, string?>>();
            await context.AnswerJson(Changed(asked, parts.Packs));
        });
    }

    /// <param name="asked">The tag of what the client has, by the name of each file; empty where it has none.</param>
    private static IEnumerable<Offer> Changed(Dictionary<string, string?> asked, OfferedPacks packs) =>
        from name in _offered
        where asked.ContainsKey(name)
        let pack = packs.Find(name)
        where pack is not null && asked[name] != pack.Tag
        select new Offer(name, pack.Tag, pack.Path);
}
