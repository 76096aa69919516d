/*
 * Sends requests to a running service over HTTP and checks how it lists awards, stores claims and
 * translates old award ids. Ask, Claim and Known each send one kind of request and decode the
 * answer, and Post and Bytes build the requests with a body. Each test creates its own ServiceRun,
 * whose clock it can move and which it can restart to see what the service has kept. Players are
 * told apart only by the x-kivo-euid header.
 */
using System.Net;
using KivoChess.Formats;

namespace KivoChess.Service.Tests;

/// <summary>Checks the catalogue of awards, and the awards of players.</summary>
public sealed class AwardsEndpointsTests
{
    private const string Catalogue = "awards/api/v1/awards";
    private const string Migration = "awards/api/v1/migrate";
    private const string Player = "profile/api/v1/awards";

    [Fact]
    public async Task Every_award_in_the_catalogue_has_two_pictures_on_each_mirror()
    {
        using var run = new ServiceRun();
        var catalogue = await Ask(run, "de");
        Assert.Equal(catalogue.Content.Length, catalogue.Content.DistinctBy(award => award.Meta!.AwardId).Count());
        // The id of a monthly award is the year times 100 plus the month, so 202604 must carry
        // month 4 and year 2026. The award of the following month, 202605, must not be listed yet.
        var cup = catalogue.Content.Single(award => award.Meta!.AwardId == 202604);
        Assert.Equal(
            ("dc", "4", "2026"),
            (cup.Meta!.Type, cup.Meta.UiParams["dc_month"], cup.Meta.UiParams["dc_year"])
        );
        Assert.DoesNotContain(catalogue.Content, award => award.Meta!.AwardId == 202605);
        // The title is German because the catalogue was requested with "de".
        Assert.Equal(
            "Leuchtturm",
            catalogue.Content.Single(award => award.Meta!.AwardId == 1_000_521).Meta!.Localization["title"]
        );

        run.Restart(); // after a restart, the service must know the pictures before anybody requests the catalogue
        // Awards can share a Res, so each one is checked once. The index i selects the mirror and
        // the checksum together: the thumbnail comes from Cdn[0] and must match GetCrc(0), the
        // full screen picture comes from Cdn[1] and must match GetCrc(1).
        foreach (var award in catalogue.Content.DistinctBy(award => award.Res))
        foreach (var (picture, i) in new[] { "thumbnail", "full_screen" }.Select((name, i) => (name, i)))
        {
            // Only the path of the mirror's address is used, so the request goes to the host of
            // the test's client.
            var file = await run.Client.GetByteArrayAsync(
                new Uri(catalogue.Cdn[i]).AbsolutePath + award.Res + "/" + picture
            );
            Assert.Equal(award.GetCrc(i), CrcCalculator.GetCrc(file));
        }
    }

    [Fact]
    public async Task A_catalogue_is_sent_again_only_for_another_language_or_month()
    {
        // Starts on the last day of March, so that adding one day leads to April and thus to
        // another month.
        using var run = new ServiceRun("2026-03-31 12:00");
        using var first = await Post(run, Catalogue, new AwardsCatalogRequestModel(), ("accept-language", "en"));
        // The tag belongs to the English catalogue of March. Status sends it back each time, so
        // only the language or the clock can change the answer.
        var tag = first.Headers.GetValues("x-kivo-etag").Single();
        Assert.Equal(HttpStatusCode.NotModified, await Status("en"));
        Assert.Equal(HttpStatusCode.OK, await Status("fr"));
        run.Utc = run.Utc.AddDays(1);
        Assert.Equal(HttpStatusCode.OK, await Status("en"));

        async Task<HttpStatusCode> Status(string language)
        {
            using var answer = await Post(
                run,
                Catalogue,
                new AwardsCatalogRequestModel(),
                ("accept-language", language),
                ("If-None-Match", tag)
            );
            return answer.StatusCode;
        }
    }

    [Fact]
    public async Task An_award_that_is_claimed_twice_keeps_its_first_date()
    {
        using var run = new ServiceRun();
        // Ids 12 and 0 are left out of the answer, but they do not make the whole claim fail.
        Assert.Equal("202602", await Claim(run, "a", (202602, 100), (12, 100), (0, 100)));
        // An award that the player already has is accepted again, but its date must stay 100 and
        // not become 200.
        Assert.Equal("202602, 1000521", await Claim(run, "a", (202602, 200), (1_000_521, 300)));
        // This user id contains a quote and SQL text. It must be stored as an ordinary name, with
        // its own single award, and leave the awards of "a" as they are.
        Assert.Equal("202602", await Claim(run, "b'; drop table awards; --", (202602, 400)));
        run.Restart();

        var known = await Known(run, "a");
        Assert.Equal(
            [(202602u, "dc", 100ul), (1_000_521u, "liveops", 300ul)],
            known!.Awards.Select(award => (award.Id, award.Type, award.ObtainedAt))
        );
        // Nothing has changed since the timestamp, so the service answers "not modified", which
        // Known returns as null.
        Assert.Null(await Known(run, "a", known.Timestamp));
        await Claim(run, "a", (202601, 500));
        // After a new claim, the answer contains all three awards and not only the one added since
        // the timestamp.
        Assert.Equal(3, (await Known(run, "a", known.Timestamp))!.Awards.Length);
        Assert.Single((await Known(run, "b'; drop table awards; --"))!.Awards);
        // A player without claims gets an empty list and no error.
        Assert.Empty((await Known(run, "c"))!.Awards);
    }

    [Fact]
    public async Task A_won_medal_stays_in_the_catalogue_after_it_can_no_longer_be_won()
    {
        const uint Medal = 2_001_141;
        using var run = new ServiceRun();
        await Claim(run, "a", (Medal, 100));
        run.Utc = run.Utc.AddYears(2);
        Assert.Contains(Medal, (await Ask(run, "en", "a")).Content.Select(award => award.Meta!.AwardId));
        // Player "b" never claimed the medal. Its absence here shows that "a" sees it only because
        // of the claim.
        Assert.DoesNotContain(Medal, (await Ask(run, "en", "b")).Content.Select(award => award.Meta!.AwardId));
    }

    [Fact]
    public async Task Damaged_requests_and_unknown_award_ids_are_refused()
    {
        using var run = new ServiceRun();
        foreach (var path in new[] { Catalogue, Migration, Player })
        {
            using var body = new ByteArrayContent([1, 2, 3]);
            // The user id is present, so the request is refused for its body and not for a missing
            // user.
            body.Headers.Add("x-kivo-euid", "a");
            using var answer = await run.Client.PostAsync(path, body);
            Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
        }
        using var nobody = await run.Client.GetAsync(Player);
        Assert.Equal(HttpStatusCode.BadRequest, nobody.StatusCode);

        using var names = await Post(
            run,
            Migration,
            new AwardsMigrationRequestModel { LegacyAwardIds = ["0226", "9926", "1299", "postcard", ""] }
        );
        var numbers = AwardsMigrationResponseModelGeneratedContainer
            .DeserializeContainer(await names.Content.ReadAsByteArrayAsync())
            .Awards;
        // An old id is the month followed by two digits of the year, so "0226" becomes 202602. The
        // other names are left out of the answer without failing the request.
        Assert.Equal([("0226", 202602u)], numbers.Select(award => (award.LegacyAwardId, award.AwardId)));
    }

    private static async Task<AwardsCatalogResponseModel> Ask(ServiceRun run, string language, string user = "")
    {
        using var answer = await Post(
            run,
            Catalogue,
            new AwardsCatalogRequestModel { Ab = ["a"] },
            ("accept-language", language),
            ("x-kivo-euid", user)
        );
        return AwardsCatalogResponseModelGeneratedContainer.DeserializeContainer(
            await answer.Content.ReadAsByteArrayAsync()
        );
    }

    /// <returns>Ids of the awards that the service has accepted.</returns>
    private static async Task<string> Claim(ServiceRun run, string user, params (uint Id, ulong At)[] awards)
    {
        var claimed = new UserClaimedAwardsModel
        {
            Awards = [.. awards.Select(award => new UserClaimedAwardModel { Id = award.Id, ObtainedAt = award.At })],
        };
        using var answer = await Post(run, Player, claimed, ("x-kivo-euid", user));
        // The ids are joined in the order of the answer, so the tests check the order too.
        return string.Join(
            ", ",
            UserClaimedAwardsModelGeneratedContainer
                .DeserializeContainer(await answer.Content.ReadAsByteArrayAsync())
                .Awards.Select(award => award.Id)
        );
    }

    private static async Task<UserAwardsResponseModel?> Known(ServiceRun run, string user, long from = 0)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, Player);
        request.Headers.Add("x-kivo-euid", user);
        // Without this header the service has no timestamp to compare with and sends the awards.
        if (from > 0)
            request.Headers.Add("x-kivo-from", $"{from}");
        using var answer = await run.Client.SendAsync(request);
        return answer.StatusCode == HttpStatusCode.NotModified
            ? null
            : UserAwardsResponseModelGeneratedContainer.DeserializeContainer(
                await answer.Content.ReadAsByteArrayAsync()
            );
    }

    private static async Task<HttpResponseMessage> Post(
        ServiceRun run,
        string path,
        object record,
        params (string Name, string Value)[] headers
    )
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, path)
        {
            Content = new ByteArrayContent(Bytes(record)),
        };
        // Add would parse If-None-Match and throw for a tag without quotes. This method sends each
        // value as it is.
        foreach (var (name, value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
        // Awaited here because the request must not be disposed before it has been sent.
        return await run.Client.SendAsync(request);
    }

    /// <summary>
    /// Any type without an arm of its own is cast to UserClaimedAwardsModel and throws if it is
    /// something else.
    /// </summary>
    private static byte[] Bytes(object record) =>
        record switch
        {
            AwardsCatalogRequestModel asked => AwardsCatalogRequestModelGeneratedContainer.SerializeContainer(asked),
            AwardsMigrationRequestModel names => AwardsMigrationRequestModelGeneratedContainer.SerializeContainer(
                names
            ),
            _ => UserClaimedAwardsModelGeneratedContainer.SerializeContainer((UserClaimedAwardsModel)record),
        };
}
