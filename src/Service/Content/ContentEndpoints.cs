using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Files that the game asks for by name and that can change without a new version of it.</summary>
internal static class ContentEndpoints
{
    /// <summary>What this service has. Whatever else is asked for, the game has of its own.</summary>
    private static readonly string[] _offeredNames = ["rate_us_loc", "rate_us_fonts_european", "rate_us_fonts_arabic", "ab_newmodes_pack", TournamentTable.ContentKey];

    /// <summary>What of the asked changed, and where it lies.</summary>
    private sealed record ChangedFile([property: JsonProperty("resource_id")] string Id, [property: JsonProperty("etag")] string Tag, [property: JsonProperty("url")] string Path)
    {
        /// <summary>Kept for ever, until another tag comes.</summary>
        [JsonProperty("expiration_time")] public int ExpirationSeconds => 0;
    }

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        paths.MapGet("coord", context => context.RespondJson(new { errors = Array.Empty<string>(), success = true, content = new { cdn = Mirrors.GetAddresses(context) } }));
        paths.MapPost("content", async context =>
        {
            var clientTags = await context.Request.ReadJson<Dictionary<string, string?>>();
            await context.RespondJson(GetChangedFiles(clientTags, parts.Packs));
        });
    }

    /// <param name="clientTags">The tag of what the client has, by the name of each file; empty where it has none.</param>
    private static IEnumerable<ChangedFile> GetChangedFiles(Dictionary<string, string?> clientTags, OfferedPacks packs) =>
        from name in _offeredNames
        where clientTags.ContainsKey(name)
        let pack = packs.Find(name)
        where pack is not null && clientTags[name] != pack.Tag
        select new ChangedFile(name, pack.Tag, pack.Path);
}
