/*
 * Checks how the service offers content files, what a pack of event levels contains, and when the
 * change date of a pack moves. The first two tests download files over HTTP from a ServiceRun. The
 * last two also open ServiceParts on the data folder of the run, to read expected values or to
 * store packs directly.
 */
using System.Text.Json;
using KivoChess.Formats;

namespace KivoChess.Service.Tests;

/// <summary>Checks that changed files are offered and can be downloaded from each mirror.</summary>
public sealed class ContentEndpointsTests
{
    private sealed record Coord(bool Success, Coord.Mirrors Content)
    {
        public sealed record Mirrors(string[] Cdn);
    }

    [Fact]
    public async Task Changed_files_are_offered_until_the_client_has_them_and_are_on_both_mirrors()
    {
        using var run = new ServiceRun();
        var coord = await run.Get<Coord>("content/api/v2/coord");
        Assert.True(coord.Success);
        Assert.Equal(2, coord.Content.Cdn.Distinct().Count());

        // Maps each resource to the tag of the copy that the client has. The service must offer
        // the first and the last, and nothing for fonts_fr.
        var asked = new Dictionary<string, string>
        {
            ["ab_newmodes_pack"] = "",
            ["fonts_fr"] = "",
            ["rate_us_loc"] = "old",
        };
        var offers = await run.Post<JsonElement[]>("content/api/v2/content", asked);
        Assert.Equal(["ab_newmodes_pack", "rate_us_loc"], offers.Select(offer => Text(offer, "resource_id")).Order());
        foreach (var offer in offers)
        {
            var copies = await Task.WhenAll(
                coord.Content.Cdn.Select(mirror => run.Client.GetByteArrayAsync($"{mirror}/{Text(offer, "url")}"))
            );
            Assert.NotEmpty(copies[0]);
            // The two copies come from the two different mirrors checked above and must have the
            // same bytes.
            Assert.Equal(copies[0], copies[1]);
            // Takes over the offered tag, as a client does after a download, so the same question
            // must then bring no offers.
            asked[Text(offer, "resource_id")] = Text(offer, "etag");
        }
        Assert.Empty(await run.Post<JsonElement[]>("content/api/v2/content", asked));
    }

    [Fact]
    public async Task A_pack_of_event_levels_contains_their_order_positions_and_pictures()
    {
        using var run = new ServiceRun();
        // Uses the same data folder as the running service, so the positions and the pack's path
        // can be compared with the download.
        using var parts = new ServiceParts(new() { DataFolder = run.Data });
        var positions = EventLevels.GetPositions(3, parts.Positions);
        var pack = parts.Packs.Find(EventLevels.GetPackName(3))!;
        using var package = new KPKPackageParser(problem => Assert.Fail(problem.ToString()));
        Assert.True(package.Initialize(await run.Client.GetByteArrayAsync($"files/1/{pack.Path}")));

        var sequence = Json("LiveOpsSequence");
        var levels = sequence
            .GetProperty("Levels")
            .EnumerateArray()
            .Select(level => (level.GetProperty("S").GetInt32(), Text(level, "Id"), level.GetProperty("D").GetInt32()))
            .ToArray();
        // The 36 levels form four groups of nine, with ids that count from 1. Index 9 gives group
        // 1 and id "10".
        Assert.Equal(
            Enumerable.Range(0, 36).Select(level => (level / 9, $"{level + 1}")),
            levels.Select(level => (level.Item1, level.Item2))
        );
        Assert.Equal([0, 1, 2, 3], levels.Select(level => level.Item3).Distinct().Order());
        // The rewards come at the last level of each group.
        Assert.Equal(
            [9, 18, 27, 36],
            sequence.GetProperty("Rewards").EnumerateArray().Select(reward => reward.GetProperty("level").GetInt32())
        );
        for (var level = 0; level < positions.Length; level++)
        {
            // Positions count from 0 but names in the pack from 1, so positions[0] belongs to "1".
            Assert.Equal(positions[level].Fen, Text(Json($"{level + 1}"), "fen"));
            // A PNG file starts with one other byte before the letters "PNG", so bytes 1 to 3 are
            // compared.
            Assert.Equal("PNG"u8.ToArray(), package.ResourceBytes(HashValue.Hash($"preview/{level + 1}"))![1..4]);
        }

        // The package finds its resources by the hash of their name.
        JsonElement Json(string name) =>
            JsonSerializer.Deserialize<JsonElement>(package.ResourceBytes(HashValue.Hash(name))!);
    }

    [Fact]
    public void The_change_date_of_a_pack_stays_until_its_content_changes()
    {
        using var run = new ServiceRun("2026-03-19 12:00");
        Assert.Equal("2026-03-19 12:00:00", Stamp(1));
        run.Utc = run.Utc.AddDays(1);
        Assert.Equal("2026-03-19 12:00:00", Stamp(1));
        // New content on the second day takes that day's date, while the same content kept the
        // first date.
        Assert.Equal("2026-03-20 12:00:00", Stamp(2));

        string Stamp(byte content)
        {
            // Opened anew for each call, so the earlier date must come from the data folder and
            // not from memory.
            using var parts = new ServiceParts(new() { DataFolder = run.Data, Time = run });
            return parts.Packs.GetChangeDate(parts.Packs.Put("month", ".kpk", [content]));
        }
    }

    private static string Text(JsonElement value, string name) => value.GetProperty(name).GetString()!;
}
