/*
 * Answers catalogue requests with a tag, so that a client with the same content gets no body, and
 * translates the award ids of old releases. Both routes share one AwardsCatalogue and take from it
 * the awards that can be won now. The first route adds the player's stored awards before it
 * serializes; the second drops translated ids that are not current.
 */
using System.Globalization;
using KivoChess.Formats;

namespace KivoChess.Service;

/// <summary>Endpoints for the list of awards, and for converting the award ids of old releases.</summary>
internal static class AwardsEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts, AwardsCatalogue catalogue)
    {
        paths.MapPost("awards", async context =>
        {
            await context.Request.ReadRecord(AwardsCatalogRequestModelGeneratedContainer.Format);
            // The fixed order matters: the catalogue appends these ids in the order given, and its
            // tag is a hash of the resulting bytes.
            var own = parts.Store.InTransaction(store =>
                store.Read(
                    "select id from awards where player = ?1 order by id",
                    row => row.GetInt32(0),
                    context.GetHeader("x-kivo-euid")
                )
            );
            var (content, tag) = catalogue.Serialize(
                context.GetHeader("accept-language"),
                Mirrors.GetAddresses(context),
                own
            );
            context.Response.Headers["x-kivo-etag"] = tag;
            // The tag exists only after serializing, so a match saves the transfer but not the
            // work.
            if (context.GetHeader("If-None-Match") == tag)
                await context.RespondNotModified();
            else
                await context.Respond(content);
        });
        paths.MapPost("migrate", async context =>
        {
            var request = await context.Request.ReadRecord(AwardsMigrationRequestModelGeneratedContainer.Format);
            HashSet<int> known = [.. catalogue.CurrentIds];
            var response = new AwardsMigrationResponseModel
            {
                Awards =
                [
                    .. from name in request.LegacyAwardIds
                    let id = ParseOldId(name)
                    where known.Contains(id)
                    select new AwardsMigrationResponseAwardModel { LegacyAwardId = name, AwardId = (uint)id },
                ],
            };
            await context.Respond(AwardsMigrationResponseModelGeneratedContainer.SerializeContainer(response));
        });
    }

    /// <summary>
    /// Returns the current id of an award from an old release, or 0 if there is none. Only monthly cups had other ids,
    /// such as "0326" for March 2026.
    /// </summary>
    private static int ParseOldId(string? oldId)
    {
        // Accepts digits alone; null, empty text, signs, spaces and overflow all give 0.
        if (!int.TryParse(oldId, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            return 0;
        // The length of the text decides, so leading zeros count: "0326" parses to 326, giving
        // year 2000 + 26 and month 3.
        return oldId.Length == 4 ? AwardIds.Cup(2000 + number % 100, number / 100) : number;
    }
}
