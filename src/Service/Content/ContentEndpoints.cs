using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Endpoints for files that the game requests by name, and that can change without a new release.</summary>
internal static class ContentEndpoints
{
    /// <summary>Names of the files that this service offers. For any others the game uses its own.</summary>
    private static readonly string[] _offeredNames =
    [
        "rate_us_loc",
        "rate_us_fonts_european",
        "rate_us_fonts_arabic",
        "ab_newmodes_pack",
        TournamentTable.ContentKey,
    ];

    /// <summary>Tells a client that a file has changed, and where to download it.</summary>
    private sealed record ChangedFile(
        [property: JsonProperty("resource_id")] string Id,
        [property: JsonProperty("etag")] string Tag,
        [property: JsonProperty("url")] string Path
    )
    {
        /// <summary>0 means never: the client keeps the file until its tag changes.</summary>
        [JsonProperty("expiration_time")]
        public int ExpirationSeconds => 0;
    }

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        paths.MapGet("coord", context => context.RespondJson(
                new
                {
                    errors = Array.Empty<string>(),
                    success = true,
                    content = new { cdn = Mirrors.GetAddresses(context) },
                }
            ));
        paths.MapPost("content", async context =>
        {
            var clientTags = await context.Request.ReadJson<Dictionary<string, string?>>();
            await context.RespondJson(GetChangedFiles(clientTags, parts.Packs));
        });
    }

    /// <param name="clientTags">
    /// Tag of the client's copy of each requested file, or an empty text if it has none.
    /// </param>
    private static IEnumerable<ChangedFile> GetChangedFiles(
        Dictionary<string, string?> clientTags,
        OfferedPacks packs
    ) =>
        from name in _offeredNames
        where clientTags.ContainsKey(name)
        let pack = packs.Find(name)
        where pack is not null && clientTags[name] != pack.Tag
        select new ChangedFile(name, pack.Tag, pack.Path);
}
