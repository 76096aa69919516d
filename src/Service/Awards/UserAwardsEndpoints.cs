/*
 * Stores the awards that players claim and lists them with a version number. Claims pass a filter
 * of currently winnable ids, and each new row gets the next number in the table. The list is read
 * in that order, so its last number serves as the version that the client sends back in
 * x-kivo-from. Both routes identify the player by the same checked header.
 */
using System.Globalization;
using KivoChess.Formats;

namespace KivoChess.Service;

/// <summary>
/// Endpoints for the awards that a player has won. An award that is claimed twice keeps its first date. Saved awards
/// are numbered, so that a client can send the highest number that it knows, and gets the list only if it has changed.
/// </summary>
internal static class UserAwardsEndpoints
{
    private const int MaxUserIdLength = 128;

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts, AwardsCatalogue catalogue)
    {
        paths.MapGet("awards", async context =>
        {
            var user = GetUserId(context);
            // The result can be ignored because a missing or malformed header leaves 0, which
            // leads to the full list below.
            _ = long.TryParse(
                context.GetHeader("x-kivo-from"),
                NumberStyles.None,
                CultureInfo.InvariantCulture,
                out var from
            );
            var awards = parts.Store.InTransaction(store =>
                store.Read(
                    "select id, obtained, number from awards where player = ?1 order by number",
                    row => (Id: row.GetInt32(0), ObtainedAt: row.GetInt64(1), Number: row.GetInt64(2)),
                    user
                )
            );
            // Rows are sorted by number, so the last holds the highest. Without awards this is 0,
            // and the test for a positive number below makes a client that sends 0 get an empty
            // list instead of a not-modified answer.
            var last = awards.Count > 0 ? awards[^1].Number : 0;
            // If the client knows a higher number, the service must have lost data, and sends the list that it has.
            if (from > 0 && last == from)
                await context.RespondNotModified();
            else
                await context.Respond(
                    UserAwardsResponseModelGeneratedContainer.SerializeContainer(
                        new()
                        {
                            Awards =
                            [
                                .. awards.Select(award => new UserAwardsResponseAwardModel
                                {
                                    Id = (uint)award.Id,
                                    Type = AwardDescription.FromId(award.Id).Type,
                                    ObtainedAt = (ulong)award.ObtainedAt,
                                }),
                            ],
                            Timestamp = last,
                        }
                    )
                );
        });
        paths.MapPost("awards", async context =>
        {
            var user = GetUserId(context);
            var claimed = await context.Request.ReadRecord(UserClaimedAwardsModelGeneratedContainer.Format);
            HashSet<uint> known = [.. catalogue.CurrentIds.Select(id => (uint)id)];
            // Null entries and ids that cannot be won now are dropped without an error; the client
            // learns of it from their absence in the answer.
            UserClaimedAwardModel[] accepted =
            [
                .. claimed.Awards.Where(award => award is not null && known.Contains(award.Id)),
            ];
            parts.Store.InTransaction(store =>
            {
                // The number counts across all players: if the table's highest is 41, the next new
                // award gets 42, and an empty table starts at 1. A repeated claim inserts nothing,
                // so the player's version stays the same. The "where true" keeps the parser from
                // reading "on conflict" as the condition of a join.
                foreach (var award in accepted)
                    store.Write(
                        """
                        insert into awards select ?1, ?2, ?3, coalesce(max(number), 0) + 1 from awards where true
                        on conflict (player, id) do nothing
                        """,
                        user,
                        (long)award.Id,
                        (long)award.ObtainedAt
                    );
            });
            // Awards that were already stored are confirmed too, with the date from the claim
            // rather than the stored one.
            await context.Respond(
                UserClaimedAwardsModelGeneratedContainer.SerializeContainer(new() { Awards = accepted })
            );
        });
    }

    private static string GetUserId(HttpContext context) =>
        context.GetHeader("x-kivo-euid") is { Length: > 0 and <= MaxUserIdLength } user
            ? user
            : throw new RequestException(
                StatusCodes.Status400BadRequest,
                "The header x-kivo-euid is missing or too long"
            );
}
