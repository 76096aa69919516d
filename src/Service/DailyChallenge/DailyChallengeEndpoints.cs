/*
 * Tells clients the current month and, for a range of months, where each level pack lies and which
 * cup it earns. The range comes from two headers, is clamped to the supported months, and is then
 * walked month by month; packs that do not exist yet are created on the way. The mirror and month
 * lists go through RespondWithTag, which spares clients a body that they already have.
 */
using System.Globalization;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Endpoints for the months of the daily challenge, and for the addresses of their level packs.</summary>
internal static class DailyChallengeEndpoints
{
    private const string ETag = "x-kivo-etag";

    /// <summary>
    /// Key has the same form as the request headers, such as "3_2026" for March 2026.
    /// </summary>
    private sealed record Month(
        [property: JsonProperty("date")] string Key,
        [property: JsonProperty("dc_path")] string Path,
        [property: JsonProperty("updated_at")] string Stamp,
        [property: JsonProperty("award_id")] int Cup
    );

    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        // One instance serves all requests, and is built when a range first contains a month.
        var packs = new Lazy<MonthPacks>(() => new(parts));
        paths.MapGet("coord", context => RespondWithTag(
                context,
                new
                {
                    errors = Array.Empty<string>(),
                    success = true,
                    content = new { cdn = Mirrors.GetAddresses(context) },
                }
            ));
        paths.MapGet("current-date", context =>
            context.RespondJson(new { month = parts.Today.Month, year = parts.Today.Year })
        );
        paths.MapGet("dc-content", context =>
        {
            var (from, to) = (ReadMonthHeader(context, "x-kivo-from"), ReadMonthHeader(context, "x-kivo-to"));
            // Clamping both ends also bounds how many packs one request can create. If the start
            // then lies after the end, the loop does not run and the client gets an empty list.
            if (from < MonthPacks.FirstMonth)
                from = MonthPacks.FirstMonth;
            // Next month is included. On 15 March 2026 the limit is 15 April, so 1 April still
            // passes the loop's test and 1 May does not.
            var last = parts.Today.AddMonths(1);
            if (to > last)
                to = last;
            List<Month> months = [];
            // Each month here is a first day, as GetOrCreate needs, because it counts the days of
            // the month from the date it is given.
            for (var month = from; month <= to; month = month.AddMonths(1))
            {
                var pack = packs.Value.GetOrCreate(month);
                months.Add(
                    new(
                        string.Create(CultureInfo.InvariantCulture, $"{month.Month}_{month.Year}"),
                        pack.Path,
                        parts.Packs.GetChangeDate(pack),
                        AwardIds.Cup(month.Year, month.Month)
                    )
                );
            }
            return RespondWithTag(context, months);
        });
    }

    private static Task RespondWithTag(HttpContext context, object response)
    {
        var content = Json.Write(response);
        // Hashes the bytes that would be sent, so any change in them, even of a change date, gives
        // a new tag.
        var tag = Convert.ToHexStringLower(SHA256.HashData(content)[..16]);
        context.Response.Headers[ETag] = tag;
        return context.GetHeader("If-None-Match") == tag
            ? context.RespondNotModified()
            : context.Respond(content, "application/json; charset=utf-8");
    }

    /// <summary>
    /// The format has no day, so parsing yields the first of the month. A missing or malformed
    /// header ends the request with status 400.
    /// </summary>
    private static DateOnly ReadMonthHeader(HttpContext context, string header) =>
        DateOnly.TryParseExact(
            context.GetHeader(header),
            "M_yyyy",
            CultureInfo.InvariantCulture,
            DateTimeStyles.None,
            out var month
        )
            ? month
            : throw new RequestException(
                StatusCodes.Status400BadRequest,
                $"The header {header} is not a month such as 3_2026"
            );
}
