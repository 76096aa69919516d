/*
 * Announces the live events for the current time, each described by EventDescription with its
 * packs, and names the mirrors that serve those packs.
 */
using System.Security.Cryptography;

namespace KivoChess.Service;

/// <summary>Endpoints for the list of live events, and for the addresses of their packs.</summary>
internal static class EventsEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        paths.MapGet("v1/event", async context =>
        {
            // The events are a lazy sequence that runs during this call, so a missing pack throws
            // here, before anything is sent.
            var response = Json.Write(
                new
                {
                    content = EventRun
                        .GetAnnounced(parts.UtcNow)
                        .Select(run => EventDescription.Create(run, parts.Packs)),
                }
            );
            // Needs the finished bytes, hence the serializing by hand.
            context.Response.Headers.ETag = Convert.ToHexStringLower(SHA256.HashData(response)[..16]);
            await context.Respond(response, "application/json; charset=utf-8");
        });
        paths.MapGet("coord", context => context.RespondJson(
                new
                {
                    success = true,
                    content = new { api = Mirrors.GetAddresses(context) },
                    errors = Array.Empty<string>(),
                }
            ));
    }
}
