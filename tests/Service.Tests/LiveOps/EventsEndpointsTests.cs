/*
 * Requests the list of live events over HTTP from a ServiceRun and follows its addresses down to
 * the pack files. One test reads the mirrors first, then the events, and downloads the packs of
 * one event from both mirrors. The other compares pack versions across a restart, which works
 * because ServiceRun keeps its data folder when it restarts.
 */
using System.Text.Json;

namespace KivoChess.Service.Tests;

/// <summary>Checks the list of live events.</summary>
public sealed class EventsEndpointsTests
{
    [Fact]
    public async Task The_packs_of_each_event_are_on_both_mirrors()
    {
        using var run = new ServiceRun("2026-03-19 12:00");
        var mirrors = (await run.Get<JsonElement>("events/api/coord"))
            .GetProperty("content")
            .GetProperty("api")
            .EnumerateArray()
            .Select(mirror => mirror.GetString())
            .ToArray();
        Assert.Equal(2, mirrors.Length);
        var events = (await run.Get<JsonElement>("events/api/v1/event?banner_type=standard"))
            .GetProperty("content")
            .EnumerateArray()
            .ToArray();
        // On 19 March event 54 is running and event 55 is the next one.
        Assert.Equal([54, 55], events.Select(one => one.GetProperty("id").GetInt32()));
        var coast = events[0];
        Assert.Equal(
            ("2026-03-16T00:00:00Z", 13 * 86_400),
            (
                coast.GetProperty("conditions").GetProperty("start_date").GetString(),
                coast.GetProperty("duration").GetInt32()
            )
        );
        // An award id is 1,000,000 plus ten times the event number plus the place of the award, so
        // event 54 has 541 to 544 at the end.
        Assert.Equal(
            [1_000_541, 1_000_542, 1_000_543, 1_000_544],
            coast
                .GetProperty("custom_awards")
                .GetProperty("awards")
                .EnumerateArray()
                .Select(award => award.GetProperty("external_id").GetInt32())
        );
        foreach (var name in (string[])["banner_pack", "resource_pack", "localization", "level_pack"])
        {
            // The url of a pack is relative to a mirror, and its size must be the exact number of
            // bytes downloaded.
            var pack = coast.GetProperty(name);
            foreach (var mirror in mirrors)
                Assert.Equal(
                    pack.GetProperty("size").GetInt32(),
                    (await run.Client.GetByteArrayAsync($"{mirror}/{pack.GetProperty("url").GetString()}")).Length
                );
        }
    }

    [Fact]
    public async Task A_pack_keeps_its_version_as_long_as_it_stays_the_same()
    {
        using var run = new ServiceRun("2026-03-19 12:00");
        var first = await Versions();
        Assert.Contains("2026-03-19T12:00:00Z", first);
        // Event 54 runs until 29 March, so the same two events are listed five days later. A
        // version made anew would then show 24 March.
        run.Utc = run.Utc.AddDays(5);
        run.Restart();
        Assert.Equal(first, await Versions());

        async Task<string> Versions() =>
            string.Join(
                ' ',
                (await run.Get<JsonElement>("events/api/v1/event"))
                    .GetProperty("content")
                    .EnumerateArray()
                    .Select(one => one.GetProperty("resource_pack").GetProperty("updated_at"))
            );
    }
}
