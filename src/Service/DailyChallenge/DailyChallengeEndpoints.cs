using System.Globalization;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Which months there are, and where their levels lie.</summary>
internal static class DailyChallengeEndpoints
{
    private const string ETag = "x-kivo-etag";

    private sealed record Month(
        [property: JsonProperty("date")] string Key, [property: JsonProperty("dc_path")] string Path,
            [property: JsonProperty("updated_at")] string Stamp, [property: JsonProperty("award_id")] int Cup);

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        var packs = new Lazy<MonthPacks>(() => new(parts));
        paths.MapGet("coord", context => AnswerTagged(context, new { errors = Array.Empty<string>(), success = true, content = new { cdn = Mirrors.Of(context) } }));
        paths.MapGet("current-date", context => context.AnswerJson(new { month = parts.Today.Month, year = parts.Today.Year }));
        paths.MapGet("dc-content", context =>
        {
            var (from, to) = (MonthOf(context, "x-kivo-from"), MonthOf(context, "x-kivo-to"));
            if (from < MonthPacks.First) from = MonthPacks.First;
            var last = parts.Today.AddMonths(1);
            if (to > last) to = last;
            List<Month> months = [];
            for (var month = from; month <= to; month = month.AddMonths(1))
            {
                var pack = packs.Value.Of(month);
                months.Add(new(string.Create(CultureInfo.InvariantCulture, $"{month.Month}_{month.Year}"), pack.Path, parts.Packs.StampOf(pack), AwardIds.Cup(month.Year, month.Month)));
            }
            return AnswerTagged(context, months);
        });
    }

    private static Task AnswerTagged(HttpContext context, object answer)
    {
        var content = Json.Write(answer);
        var tag = Convert.ToHexStringLower(SHA256.HashData(content)[..16]);
        context.Response.Headers[ETag] = tag;
        return context.Header("If-None-Match") == tag ? context.NothingNew() : context.Answer(content, "application/json; charset=utf-8");
    }

    private static DateOnly MonthOf(HttpContext context, string header) =>
        DateOnly.TryParseExact(context.Header(header), "M_yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var month)
            ? month : throw new Refusal(StatusCodes.Status400BadRequest, $"{header} is no month");
}
