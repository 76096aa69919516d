/*
 * Runs KCDSContentProvider against a test server whose Pages map each path to a function that
 * makes the reply. A request names a bundle, two callbacks, a checksum and the mirrors to ask.
 * Nothing arrives until Run moves the test world forward, so each test starts its requests, runs
 * until a condition holds and then looks at what the server was asked. The client owns the server
 * and the run, and is disposed after each test.
 */
using System.IO.Compression;
using System.Text;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content.Tests;

public sealed class KCDSContentProviderTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test, so no pages, counts or stored files are carried
    /// over through this field.
    /// </summary>
    private readonly Client _client = new();
    private NastyServer Server => _client.Server;
    private TestRun Run => _client.Run;

    public void Dispose() => _client.Dispose();

    [Fact]
    public void Callers_share_one_download_of_a_bundle_and_invalid_files_are_refused()
    {
        var bundle = Zip();
        // The first mirror answers successfully, but with a web page. The provider has to notice
        // that this is not the bundle and go on to the second.
        Server.Pages["/one/a"] = _ => "<html>Please log in</html>";
        Server.Pages["/two/a"] = _ => new(Body: bundle);
        string[] mirrors = [Server.Url + "/one/", Server.Url + "/two/"];
        KCDSContentProvider Start() => new(Client.App, new ENetwork(), FileDataType.OpsContent, "awards");
        List<Bundle> got = [];
        // All three requests are made before the world runs, so they overlap and must share one
        // download and one Bundle.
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

        // A new provider for the same app has to deliver the bundle without another download, so
        // the count for the second mirror stays at 1.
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
            // The reply announces more bytes than it sends and then stays open, so only a time
            // limit can end it.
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
        // Drops the requests for the pictures, so that only those for the broken bundle are
        // counted.
        Server.Asked.Clear();
        provider.RequestContent("broken", null, got.Add, () => failed++, 0, mirrors);
        Run.Until(() => failed == 1);
        var asked = Server.Asked.Select(request => request.Split('/')[1]).ToArray();
        // Two mirrors in six rounds make 12 requests. Each pair must contain both mirrors, but is
        // sorted first because their order within a round is free.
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
        // No callbacks are given, so nobody is waiting for this picture yet.
        provider.RequestContent("picture", null, null, null, 0, [Server.Url + "/"]);
        Run.Seconds(50);
        // Joins the request that is already running, which is why no mirrors are passed. Its
        // callbacks make the picture urgent.
        provider.RequestContent("picture", null, _ => Assert.Fail("It is nowhere"), () => failed = true, 0, null);
        Run.Until(() => failed);
        // The first retry comes after 30 seconds. The next wait is cut short after 20, when the
        // caller arrives at second 50, and the other three retries follow at once.
        Assert.Equal([30, 20, 0, 0, 0], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    [Fact]
    public void Mirrors_get_more_time_after_all_of_them_were_silent()
    {
        List<double> asked = [];
        Server.Pages["/picture"] = _ =>
        {
            asked.Add(Run.World.Clock.Now);
            // Sends one of two announced bytes and then nothing, so each attempt lasts until it
            // times out.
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
        // The gaps are the time limits. Both mirrors get 5 seconds in the first round, and once
        // both were silent, the next attempt gets 10.
        Assert.Equal([5, 5, 10], asked.Skip(1).Zip(asked, (next, one) => Math.Round(next - one)));
    }

    private static byte[] Zip()
    {
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var entry = new StreamWriter(zip.CreateEntry("a.txt").Open()))
            entry.Write("hello");
        // The archive is complete only after the inner blocks have closed it, because ZipArchive
        // writes its directory on disposal. That also closes the stream, but ToArray still works
        // on a closed MemoryStream.
        return file.ToArray();
    }
}
