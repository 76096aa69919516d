/*
 * Checks how a ResourcesProvider downloads, verifies and caches a resource while mirrors, service
 * and cached files misbehave. Offer sets up the two service pages: one names the mirrors /one and
 * /two, the other the resource and its tag. The tests add the pages of the mirrors and request
 * "levels", and the callbacks arrive while Run advances the world. Providers made in one test
 * share the kams_cache folder of its world.
 */
using System.Security.Cryptography;
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Content.Tests;

public sealed class ResourcesProviderTests : IDisposable
{
    private readonly Client _client = new();
    private NastyServer Server => _client.Server;
    private TestRun Run => _client.Run;

    public void Dispose() => _client.Dispose();

    [Fact]
    public void A_resource_is_downloaded_only_once_and_from_the_second_mirror_if_the_first_fails()
    {
        var content = "the new levels"u8.ToArray();
        var tag = Convert.ToHexStringLower(SHA256.HashData(content));
        Offer(tag);
        Server.Pages["/one/levels.bin"] = _ =>
            new(Body: "<html>Please log in</html>"u8.ToArray(), Headers: "Content-Type: text/html\r\n");
        Server.Pages["/two/levels.bin"] = _ => new(Body: content);
        Assert.Equal("the new levels", Get(_client.Resources()));

        // After a restart, the file is cached, and its tag is sent with the request.
        Assert.Equal("the new levels", Get(_client.Resources()));
        // Leaves time for a needless second download to reach the server before the requests are
        // counted.
        Run.Seconds(1);
        Assert.Equal(1, Server.Count("/two/levels.bin"));
        Assert.Contains(Server.Asked, request => request.Contains(tag, StringComparison.Ordinal));

        // A damaged cached file counts as missing.
        File.WriteAllText(Path.Combine(Run.World.Files.Data, "kams_cache", "levels"), "the nex levels");
        // The damaged text has the same 14 bytes in length as the good one, so comparing sizes
        // would not notice it. The count below rises from 1 to 2 because of this new download.
        Assert.Equal("the new levels", Get(_client.Resources()));
        Assert.Equal(2, Server.Count("/two/levels.bin"));
    }

    [Fact]
    public void A_failed_resource_is_reported_and_can_be_received_by_a_later_retry()
    {
        Offer("1");
        // Must follow Offer, which sets this page too. The second Offer below makes the service
        // valid again.
        Server.Pages["/api/v2/content"] = _ => "<html>not JSON</html>";
        var resources = _client.Resources(5);
        List<string> told = [];
        resources.GetResourcePathAsync(
            "levels",
            _ => told.Add("here"),
            () => told.Add("failed"),
            path => told.Add(File.ReadAllText(path))
        );
        Run.Until(() => told.Count > 0);
        Assert.Equal(["failed"], told);

        Offer("1");
        Server.Pages["/one/levels.bin"] = _ => "late";
        // No new request is made here: the callbacks passed above are called again, first with the
        // failure and then with the file.
        Run.Until(() => told.Count > 1);
        Assert.Equal("late", told[1]);

        // A resource that the service does not know.
        resources.GetResourceAsBytesArray("nothing", _ => told.Add("here"), () => told.Add("unknown"));
        Run.Until(() => told.Count > 2);
        Assert.Equal("unknown", told[2]);
    }

    [Fact]
    public void Random_damage_to_downloads_and_cached_files_never_reaches_the_caller()
    {
        var content = new byte[2000];
        var random = new Random(5);
        random.NextBytes(content);
        Offer(Convert.ToHexStringLower(SHA256.HashData(content)));
        // Cuts the data to a shorter, non-empty start and flips bits in one byte of it. The XOR
        // value is 1 to 255, so that byte surely changes. Of 2000 bytes, 1 to 1999 remain. Empty
        // input would make random.Next throw.
        byte[] Damaged(byte[] good)
        {
            var bad = good[..random.Next(1, good.Length)];
            bad[random.Next(bad.Length)] ^= (byte)random.Next(1, 256);
            return bad;
        }
        var cache = Path.Combine(Run.World.Files.Data, "kams_cache");
        Server.Pages["/one/levels.bin"] = _ => new(Body: Damaged(content));
        Server.Pages["/two/levels.bin"] = _ => new(Body: content);
        var manifest = Server.Pages["/api/v2/content"];
        for (var round = 0; round < 40; round++)
        {
            // The first round starts without cached files, so there is nothing to damage yet.
            // Later, each file not ending in .klm is damaged with a chance of one half.
            if (round > 0)
                foreach (
                    var file in Directory
                        .GetFiles(cache)
                        .Where(file => !file.EndsWith(".klm", StringComparison.Ordinal))
                )
                    if (random.Next(2) == 0)
                        File.WriteAllBytes(file, Damaged(File.ReadAllBytes(file)));
            byte[]? got = null;
            _client
                .Resources()
                .GetResourceAsBytesArray("levels", bytes => got = bytes, () => Assert.Fail("The second mirror has it"));
            Run.Until(() => got is not null);
            Assert.Equal(content, got);

            // An invalid response of the service must not change the cached file.
            Server.Pages["/api/v2/content"] = request =>
                new(
                    Body: Damaged(
                        Encoding.UTF8.GetBytes("[" + new string('{', random.Next(9)) + "\"resource_id\":\"levels\"}]")
                    )
                );
            // Only the request matters here, not the result. The next round shows whether the
            // damaged answer did any harm, so the valid manifest must be back by then.
            _client.Resources().GetResourcePath("levels", out _);
            Run.Seconds(0.2);
            Server.Pages["/api/v2/content"] = manifest;
        }
    }

    /// <summary>
    /// Turns a failure into the text "failed", so that a test ends with a clear difference instead
    /// of waiting on. The extra half second also lets a late second callback overwrite the text and
    /// be noticed.
    /// </summary>
    private string Get(ResourcesProvider resources)
    {
        string? text = null;
        resources.GetResourceAsBytesArray(
            "levels",
            content => text = Encoding.UTF8.GetString(content),
            () => text = "failed"
        );
        Run.Until(() => text is not null);
        Run.Seconds(0.5);
        return text!;
    }

    /// <summary>
    /// Answers "[]" if the request already carries this tag for "levels" or does not mention it,
    /// and otherwise offers the file. The second entry has an id that leads out of a folder.
    /// </summary>
    private void Offer(string tag)
    {
        // Three dollar signs are needed, because the JSON itself ends in two closing braces.
        Server.Pages["/api/v2/coord"] = _ =>
            $$$"""{"errors":[],"success":true,"content":{"cdn":["{{{Server.Url}}}/one","{{{Server.Url}}}/two"]}}""";
        Server.Pages["/api/v2/content"] = request =>
            request.Contains($"\"levels\":\"{tag}\"", StringComparison.Ordinal)
            || !request.Contains("levels", StringComparison.Ordinal)
                ? "[]"
                : $$"""[{"resource_id":"levels","etag":"{{tag}}","url":"levels.bin","expiration_time":0},{"resource_id":"../x","etag":"","url":"levels.bin"}]""";
    }
}
