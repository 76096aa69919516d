using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content.Tests;

public sealed class ENetworkTests : IDisposable
{
    private readonly Client _client = new();
    private NastyServer Server => _client.Server;
    private TestRun Run => _client.Run;

    public void Dispose() => _client.Dispose();

    [Fact]
    public void Each_request_calls_back_exactly_once_however_it_ends()
    {
        Server.Pages["/good"] = _ =>
            new(Body: GZipUtils.Compress("fine"u8.ToArray()), Headers: "Content-Encoding: gzip\r\n");
        Server.Pages["/cut"] = _ =>
            new(Body: GZipUtils.Compress(new byte[1000])![..20], Headers: "Content-Encoding: gzip\r\n");
        Server.Pages["/silent"] = _ => new(Body: new byte[10], Missing: 10, Hangs: true);
        Server.Pages["/stalled"] = _ => new(Body: new byte[10], Missing: 5, Hangs: true);
        Server.Pages["/half"] = _ => new(Body: new byte[10], Missing: 5);
        var web = new EngineWebRequestProvider(_client.Routines, useGzipCompression: true);

        WebRequestResponse Ask(string page)
        {
            List<WebRequestResponse> answers = [];
            web.Get(Server.Url + page, 0, answers.Add, 2, 3);
            Run.Until(() => answers.Count > 0);
            Run.Seconds(4);
            return Assert.Single(answers);
        }

        Assert.Equal("fine", Ask("/good").GetText());
        Assert.Equal(20, Ask("/cut").Bytes!.Length);
        Assert.Equal("404", Ask("/missing").GetHeader("responseCode"));
        Assert.True(Ask("/silent") is { ServerTimedOut: true, Code: -1, Error: "Server connection timeout" });
        Assert.True(Ask("/stalled") is { ClientTimedOut: true, Code: -1, Error: "Client connection timeout" });
        Assert.False(Ask("/half").Success);

        Run.ExpectError("Invalid header");
        WebRequestResponse? refused = null;
        Assert.Null(
            web.Get(Server.Url + "/good", 0, new Dictionary<string, string> { ["a"] = "(b)" }, answer =>
                refused = answer
            )
        );
        Assert.Equal("Incorrect Headers", refused!.Error);
        Run.Frames(1);
    }

    [Fact]
    public void The_queue_repeats_only_requests_that_can_still_succeed()
    {
        var network = new ENetwork(2);
        var tries = 0;
        Server.Pages["/late"] = _ => ++tries < 3 ? 500 : "here";
        Server.Pages["/broken"] = _ => 500;
        Server.Pages["/refused"] = _ => 422;
        List<string> told = [];
        foreach (var page in new[] { "/late", "/broken", "/refused" })
            network.Get(
                new(
                    Server.Url + page,
                    ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
                    onSuccess: result =>
                        told.Add($"{page} {Encoding.UTF8.GetString(result.DownloadHandler.Data)} {result.RetriesDone}"),
                    onFailed: result => told.Add($"{page} {result.Reason} {result.ResponseCode}")
                )
            );
        Run.Until(() => told.Count == 3);

        Assert.Equal(
            ["/broken MaxRetryAttemptsAchieved -1", "/late here 2", "/refused ResponseCode 422"],
            told.Order(StringComparer.Ordinal)
        );
        Assert.Equal((6, 1), (Server.Count("/broken"), Server.Count("/refused")));
    }

    [Fact]
    public void Requests_are_sent_by_priority_and_fail_after_their_time_limit()
    {
        var network = new ENetwork(1);
        List<string> told = [];
        ENetworkRequestModel Wish(string page, int priority, float timeOut = 0, Action? then = null) =>
            new(
                Server.Url + page,
                ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
                priority,
                timeOutSeconds: timeOut,
                onSuccess: _ =>
                {
                    told.Add(page);
                    then?.Invoke();
                },
                onFailed: result => told.Add($"{page} {result.Reason}")
            );
        foreach (var page in new[] { "/first", "/later", "/urgent", "/newest", "/spontaneous" })
            Server.Pages[page] = _ => "here";
        Server.Pages["/dead"] = _ => new(Body: new byte[10], Missing: 10, Hangs: true);

        // A request that is sent by a callback waits in the same queue as all others.
        network.Get(Wish("/first", 0, then: () => network.Get(Wish("/spontaneous", 1))));
        network.Get(Wish("/later", 0));
        network.Get(Wish("/urgent", 5));
        network.Get(Wish("/newest", 5));
        Run.Until(() => told.Count == 5);
        Assert.Equal(["/first", "/newest", "/urgent", "/spontaneous", "/later"], told);

        told.Clear();
        network.Get(Wish("/dead", 0, timeOut: 2.2f));
        network.Get(Wish("/later", 0));
        Run.Until(() => told.Count == 2);
        Assert.Equal(["/dead TimeOut", "/later"], told);
    }

    /// <summary>
    /// Also for empty content, because a server that expects compressed data must be able to decompress it.
    /// </summary>
    [Theory]
    [InlineData("POST", "what happened")]
    [InlineData("PUT", "what happened")]
    [InlineData("PUT", "")]
    public void The_content_of_requests_is_compressed(string method, string text)
    {
        Server.Pages["/"] = _ => "thanks";
        var web = new EngineWebRequestProvider(_client.Routines, useGzipCompression: true);
        WebRequestResponse? answer = null;
        var body = Encoding.UTF8.GetBytes(text);
        if (method == "POST")
            web.Post(Server.Url + "/", 0, null, body, got => answer = got);
        else
            web.Put(Server.Url + "/", 0, null, body, got => answer = got);
        Run.Until(() => answer is not null);

        Assert.Equal("thanks", answer!.GetText());
        var request = Assert.Single(Server.Asked);
        Assert.StartsWith(method, request);
        Assert.Contains("Content-Encoding: gzip", request);
        var packed = Encoding.Latin1.GetBytes(request[(request.IndexOf("\r\n\r\n", StringComparison.Ordinal) + 4)..]);
        using var unpacked = new StreamReader(new GZipStream(new MemoryStream(packed), CompressionMode.Decompress));
        Assert.NotEmpty(packed);
        Assert.Equal(text, unpacked.ReadToEnd());
    }

    [Fact]
    public void A_HEAD_request_returns_headers_without_content()
    {
        Server.Pages["/"] = _ =>
            new(Body: new byte[10], Missing: 10, Headers: "Content-Encoding: gzip\r\nx-kivo-etag: 7\r\n");
        WebRequestResponse? answer = null;
        new EngineWebRequestProvider(_client.Routines, useGzipCompression: true).Head(Server.Url + "/", 0, got =>
            answer = got
        );
        Run.Until(() => answer is not null);
        Assert.True(answer is { Success: true, Code: 200, Bytes: [] });
        Assert.Equal("7", answer!.GetHeader("X-Kivo-ETag"));
    }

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
        Run.Seconds(1);
        Assert.Equal(1, Server.Count("/two/levels.bin"));
        Assert.Contains(Server.Asked, request => request.Contains(tag, StringComparison.Ordinal));

        // A damaged cached file counts as missing.
        File.WriteAllText(Path.Combine(Run.World.Files.Data, "kams_cache", "levels"), "the nex levels");
        Assert.Equal("the new levels", Get(_client.Resources()));
        Assert.Equal(2, Server.Count("/two/levels.bin"));
    }

    [Fact]
    public void A_failed_resource_is_reported_and_can_be_received_by_a_later_retry()
    {
        Offer("1");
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
        Run.Until(() => told.Count > 1);
        Assert.Equal("late", told[1]);

        // A resource that the service does not know.
        resources.GetResourceAsBytesArray("nothing", _ => told.Add("here"), () => told.Add("unknown"));
        Run.Until(() => told.Count > 2);
        Assert.Equal("unknown", told[2]);
    }

    [Fact]
    public void Callers_share_one_download_of_a_bundle_and_invalid_files_are_refused()
    {
        var bundle = Zip();
        Server.Pages["/one/a"] = _ => "<html>Please log in</html>";
        Server.Pages["/two/a"] = _ => new(Body: bundle);
        string[] mirrors = [Server.Url + "/one/", Server.Url + "/two/"];
        KCDSContentProvider Start() => new(Client.App, new ENetwork(), FileDataType.OpsContent, "awards");
        List<Bundle> got = [];
        var provider = Start();
        for (var i = 0; i < 3; i++)
            provider.RequestContent(
                "a",
                null,
                got.Add,
                () => Assert.Fail("It is on the second mirror"),
                CrcCalculator.GetCrc(bundle),
                mirrors
            );
        Run.Until(() => got.Count == 3);
        Assert.Equal((1, 1), (Server.Count("/one/a"), Server.Count("/two/a")));
        Assert.Single(got.Distinct());
        Assert.Equal("hello", Encoding.UTF8.GetString(got[0].Load<byte[]>("a.txt")));

        Start().RequestContent("a", null, got.Add, null, CrcCalculator.GetCrc(bundle), mirrors);
        Run.Until(() => got.Count == 4);
        Assert.Equal(1, Server.Count("/two/a"));

        var failed = 0;
        provider.RequestContent("../../a", null, got.Add, () => failed++, 1, mirrors);
        Run.Until(() => failed == 1);
    }

    [Fact]
    public void A_silent_mirror_is_given_up_and_all_mirrors_are_tried_before_any_retry()
    {
        var bundle = Zip();
        string[] mirrors = [Server.Url + "/one/", Server.Url + "/two/"];
        string[] pictures = [.. Enumerable.Range(1, 9).Select(number => $"{number}")];
        foreach (var picture in pictures)
        {
            Server.Pages["/one/" + picture] = _ => new(Body: bundle, Missing: bundle.Length, Hangs: true);
            Server.Pages["/two/" + picture] = _ => new(Body: bundle);
        }
        Server.Pages["/one/broken"] = Server.Pages["/two/broken"] = _ => 500;
        var provider = new KCDSContentProvider(Client.App, new ENetwork(), FileDataType.OpsContent, "awards");
        List<Bundle> got = [];
        foreach (var picture in pictures)
            provider.RequestContent(
                picture,
                null,
                got.Add,
                () => Assert.Fail("It is on the second mirror"),
                CrcCalculator.GetCrc(bundle),
                mirrors
            );
        Run.Until(() => got.Count == pictures.Length);
        Assert.All(pictures, picture =>
            Assert.Equal((1, 1), (Server.Count("/one/" + picture), Server.Count("/two/" + picture)))
        );

        var failed = 0;
        Server.Asked.Clear();
        provider.RequestContent("broken", null, got.Add, () => failed++, 0, mirrors);
        Run.Until(() => failed == 1);
        var asked = Server.Asked.Select(request => request.Split('/')[1]).ToArray();
        Assert.Equal(12, asked.Length);
        Assert.All(asked.Chunk(2), round => Assert.Equal(["one", "two"], round.Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void Retries_are_delayed_until_a_caller_needs_the_picture()
    {
        List<double> asked = [];
        Server.Pages["/picture"] = _ =>
        {
            asked.Add(Run.World.Clock.RealNow);
            return 503;
        };
        var provider = new KCDSContentProvider(Client.App, new ENetwork(), FileDataType.OpsContent, "awards");
        var failed = false;
        provider.RequestContent("picture", null, null, null, 0, [Server.Url + "/"]);
        Run.Seconds(50);
        provider.RequestContent("picture", null, _ => Assert.Fail("It is nowhere"), () => failed = true, 0, null);
        Run.Until(() => failed);
        Assert.Equal([30, 20, 0, 0, 0], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void Mirrors_get_more_time_after_all_of_them_were_silent()
    {
        List<double> asked = [];
        Server.Pages["/picture"] = _ =>
        {
            asked.Add(Run.World.Clock.Now);
            return new(Body: [1], Missing: 1, Hangs: true);
        };
        new KCDSContentProvider(Client.App, new ENetwork(), FileDataType.OpsContent, "awards").RequestContent(
            "picture",
            null,
            _ => { },
            null,
            0,
            [Server.Url + "/", Server.Url + "/"]
        );
        Run.Until(() => asked.Count == 4);
        Assert.Equal([5, 5, 10], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void Random_damage_to_downloads_and_cached_files_never_reaches_the_caller()
    {
        var content = new byte[2000];
        var random = new Random(5);
        random.NextBytes(content);
        Offer(Convert.ToHexStringLower(SHA256.HashData(content)));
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
            _client.Resources().GetResourcePath("levels", out _);
            Run.Seconds(0.2);
            Server.Pages["/api/v2/content"] = manifest;
        }
    }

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

    private void Offer(string tag)
    {
        Server.Pages["/api/v2/coord"] = _ =>
            $$$"""{"errors":[],"success":true,"content":{"cdn":["{{{Server.Url}}}/one","{{{Server.Url}}}/two"]}}""";
        Server.Pages["/api/v2/content"] = request =>
            request.Contains($"\"levels\":\"{tag}\"", StringComparison.Ordinal)
            || !request.Contains("levels", StringComparison.Ordinal)
                ? "[]"
                : $$"""[{"resource_id":"levels","etag":"{{tag}}","url":"levels.bin","expiration_time":0},{"resource_id":"../x","etag":"","url":"levels.bin"}]""";
    }

    private static byte[] Zip()
    {
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var entry = new StreamWriter(zip.CreateEntry("a.txt").Open()))
            entry.Write("hello");
        return file.ToArray();
    }
}
