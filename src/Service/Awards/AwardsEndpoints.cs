using System.Globalization;
using KivoChess.Formats;

namespace KivoChess.Service;

/// <summary>Which awards there are.</summary>
internal static class AwardsEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts, AwardsCatalogue catalogue)
    {
        paths.MapPost("awards", async context =>
        {
            await context.Request.ReadRecord(AwardsCatalogRequestModelGeneratedContainer.Format);
            var own = parts.Store.Do(store => store.Read("select id from awards where player = ?1 order by id", row => row.GetInt32(0), context.Header("x-kivo-euid")));
            var (content, tag) = catalogue.Write(context.Header("accept-language"), Mirrors.Of(context), own);
            context.Response.Headers["x-kivo-etag"] = tag;
            if (context.Header("If-None-Match") == tag) await context.NothingNew();
            else await context.Answer(content);
        });
        paths.MapPost("migrate", async context =>
        {
            var request = await context.Request.ReadRecord(AwardsMigrationRequestModelGeneratedContainer.Format);
            HashSet<int> known = [.. catalogue.Ids];
            var answer = new AwardsMigrationResponseModel
            {
                Awards = [.. from name in request.LegacyAwardIds
                    let id = NumberOf(name)
                    where known.Contains(id)
                    select new AwardsMigrationResponseAwardModel { LegacyAwardId = name, AwardId = (uint)id }],
            };
            await context.Answer(AwardsMigrationResponseModelGeneratedContainer.SerializeContainer(answer));
        });
    }

    /// <summary>Cups were once called by month and year: "0326" is that of March 2026. Prizes had their number for a name. 0 for any other.</summary>
    private static int NumberOf(string? name)
    {
        if (!int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var number)) return 0;
        return name.Length == 4 ? AwardIds.Cup(2000 + number % 100, number / 100) : number;
    }
}
