using System.Security.Cryptography;

namespace KivoChess.Service;

/// <summary>Which events there are, and where their packs lie.</summary>
internal static class EventsEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        paths.MapGet("v1/event", async context =>
        {
            var answer = Json.Write(new { content = EventRun.Around(parts.Utc).Select(run => EventDescription.Of(run, parts.Packs)) });
            context.Response.Headers.ETag = Convert.ToHexStringLower(SHA256.HashData(answer)[..16]);
            await context.Answer(answer, "application/json; charset=utf-8");
        });
        paths.MapGet("coord", context => context.AnswerJson(new { success = true, content = new { api = Mirrors.Of(context) }, errors = Array.Empty<string>() }));
    }
}
