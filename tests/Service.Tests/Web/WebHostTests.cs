using System.Globalization;
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace KivoChess.Service.Tests;

/// <summary>Checks the web server and the store, which all features use.</summary>
public sealed class WebHostTests
{
    private const string Content = "content/api/v2/content";

    [Theory]
    [InlineData("")]
    [InlineData("nothing/here")]
    [InlineData("files/1")]
    [InlineData("files/1/packs.json")]
    [InlineData("files/1/..%2f..%2fpacks.json")]
    [InlineData("files/3/x")]
    public async Task An_unknown_path_returns_404_with_one_line_of_text(string path)
    {
        using var run = new ServiceRun();
        using var answer = await run.Client.GetAsync(path);
        Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
        Assert.Single((await answer.Content.ReadAsStringAsync()).Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>A web page could otherwise read the service under its own host name.</summary>
    [Theory]
    [InlineData("localhost", true)]
    [InlineData("LOCALHOST:8080", true)]
    [InlineData("[::1]:5080", true)]
    [InlineData("chess.example", false)]
    [InlineData("127.0.0.1.chess.example:5080", false)]
    [InlineData("localhost.chess.example", false)]
    public async Task Only_requests_to_this_machines_own_names_are_accepted(string host, bool isAnswered)
    {
        using var run = new ServiceRun();
        using var request = new HttpRequestMessage(HttpMethod.Get, "content/api/v2/coord")
        {
            Headers = { Host = host },
        };
        using var answer = await run.Client.SendAsync(request);
        Assert.Equal(isAnswered ? HttpStatusCode.OK : HttpStatusCode.MisdirectedRequest, answer.StatusCode);
        Assert.Equal(isAnswered, (await answer.Content.ReadAsStringAsync()).Contains(host, StringComparison.Ordinal));
    }

    [Fact]
    public async Task Compressed_bodies_are_read_and_large_or_damaged_ones_are_refused()
    {
        using var run = new ServiceRun();
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Post(new byte[2_000_000]));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Post(Packed(new byte[50_000_000]), packed: true));
        Assert.Equal(HttpStatusCode.BadRequest, await Post("{\"a\":"u8.ToArray()));
        Assert.Equal(HttpStatusCode.BadRequest, await Post("null"u8.ToArray()));
        Assert.Equal(HttpStatusCode.BadRequest, await Post("[[[["u8.ToArray(), packed: true));
        Assert.Equal(
            HttpStatusCode.BadRequest,
            await Post(Encoding.UTF8.GetBytes(string.Concat(Enumerable.Repeat("{\"a\":", 5000))))
        );
        Assert.Equal(HttpStatusCode.OK, await Post(Packed("{\"rate_us_loc\":\"\"}"u8.ToArray()), packed: true));

        async Task<HttpStatusCode> Post(byte[] body, bool packed = false)
        {
            using var content = new ByteArrayContent(body);
            if (packed)
                content.Headers.ContentEncoding.Add("gzip");
            content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            using var request = new HttpRequestMessage(HttpMethod.Post, Content) { Content = content };
            // With this header, the client gets the response before it has sent the body. Otherwise the connection
            // would be closed while it is sending.
            request.Headers.ExpectContinue = true;
            using var answer = await run.Client.SendAsync(request);
            return answer.StatusCode;
        }
    }

    [Fact]
    public async Task A_request_before_the_start_of_the_service_is_answered_after_the_start()
    {
        var data = Directory.CreateTempSubdirectory("kivo-service").FullName;
        using (var service = new WebService(new() { DataFolder = data }))
        {
            using var client = new HttpClient { BaseAddress = service.Address };
            var early = client.GetStringAsync("content/api/v2/coord");
            Assert.False(early.IsCompleted);
            await service.Start();
            Assert.Contains("cdn", await early);
        }
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void A_damaged_store_is_renamed_and_reported_and_a_failed_transaction_writes_nothing()
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture, $"{new string('x', 5000)}"));
        List<Exception> problems = [];
        using var store = new PlayerStore(run.Data, problems.Add);
        Assert.Throws<InvalidOperationException>(() =>
            store.InTransaction(work =>
            {
                work.Write("insert into stamps values (?1, ?2, ?3)", "a'; drop table stamps; --", "tag", 5);
                throw new InvalidOperationException();
            })
        );
        Assert.Single(problems);
        Assert.True(File.Exists($"{file}.damaged1"));
        Assert.Empty(Kept(store));
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("half of it")]
    [InlineData("zeros in the middle")]
    [InlineData("an earlier one")]
    [InlineData("a folder")]
    [InlineData("only the copy")]
    public void The_data_of_players_survives_damage_to_one_of_the_two_files(string damage)
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        List<Exception> problems = [];
        var earlier = KeepTwo(run.Data, problems);
        var bytes = File.ReadAllBytes(file);
        switch (damage)
        {
            case "empty":
                bytes = [];
                break;
            case "half of it":
                bytes = bytes[..(bytes.Length / 2)];
                break;
            case "zeros in the middle":
                Array.Clear(bytes, 4096, bytes.Length - 8192);
                break;
            case "an earlier one":
                bytes = earlier;
                break;
            case "only the copy":
                file = Path.Combine(run.Data, "players-copy.db");
                bytes = [1, 2, 3];
                break;
        }
        File.Delete(file);
        if (damage == "a folder")
            Directory.CreateDirectory(file);
        else
            File.WriteAllBytes(file, bytes);

        for (var start = 1; start <= 2; start++)
        {
            using var store = new PlayerStore(run.Data, problems.Add);
            Assert.Equal(["first", "second"], Kept(store));
        }
        Assert.Equal(damage == "only the copy" ? 0 : 1, problems.Count);
    }

    [Fact]
    public void If_the_backup_is_damaged_too_the_store_starts_empty_with_a_new_backup()
    {
        using var run = new ServiceRun();
        var files = new[] { "players.db", "players-copy.db" }.Select(name => Path.Combine(run.Data, name)).ToArray();
        List<Exception> problems = [];
        for (var day = 1; day <= 3; day++)
        {
            using (var store = new PlayerStore(run.Data, problems.Add))
                Keep(store, $"first of day {day}");
            foreach (var file in files)
            {
                using var bytes = File.OpenWrite(file);
                bytes.Position = 4096; // the first page stays intact, so that the file can be opened
                bytes.Write(new byte[bytes.Length - 4096]);
            }
            using (var store = new PlayerStore(run.Data, problems.Add))
            {
                Assert.Empty(Kept(store));
                Keep(store, $"second of day {day}");
            }
            Assert.Equal(day, problems.Count);
            Assert.Single(Directory.GetFiles(run.Data, "*.damaged*"));
        }
        File.Delete(files[0]);
        using var last = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(["second of day 3"], Kept(last));
    }

    [Fact]
    public void A_store_that_cannot_be_written_works_in_memory_and_reports_one_error()
    {
        using var run = new ServiceRun();
        Directory.CreateDirectory(Path.Combine(run.Data, "players.db"));
        File.WriteAllText(Path.Combine(run.Data, "file"), "");
        foreach (var folder in new[] { run.Data, Path.Combine(run.Data, "file") })
        {
            List<Exception> problems = [];
            using var store = new PlayerStore(folder, problems.Add);
            Keep(store, "pack");
            Assert.Equal(["pack"], Kept(store));
            Assert.Single(problems);
        }
    }

    /// <summary>
    /// Simulates a full disk, on which SQLite cannot even read in the usual way. After a kill, only the backup has all
    /// data. Later the disk has space again.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_data_is_lost_if_the_disk_refuses_writes_from_the_start(bool wasKilled)
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        List<Exception> problems = [];
        var earlier = KeepTwo(run.Data, problems);
        if (wasKilled)
            File.WriteAllBytes(file, earlier);
        Directory.CreateDirectory(file + "-wal");

        using (var now = new PlayerStore(run.Data, problems.Add))
        {
            Keep(now, "third");
            Assert.Equal(["first", "second", "third"], Kept(now));
            Assert.Single(problems);
            Directory.Delete(file + "-wal");
            using var other = new PlayerStore(run.Data, problems.Add); // a second game with the same folder
            foreach (var pack in (string[])["by", "another", "game"])
                Keep(other, pack);
        }
        using var next = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(["another", "by", "first", "game", "second", "third"], Kept(next));
    }

    [Fact]
    public void No_data_is_lost_if_the_disk_is_full_for_some_time()
    {
        using var run = new ServiceRun();
        List<Exception> problems = [];
        using (var store = new PlayerStore(run.Data, problems.Add))
        {
            Keep(store, "first");
            // The database cannot grow any more.
            store.InTransaction(work => work.Read("pragma max_page_count = 1", static _ => true));
            string[] more = [.. Enumerable.Range(0, 20).Select(number => $"{number} {new string('x', 4000)}")];
            foreach (var pack in more)
                Keep(store, pack);
            Assert.Equal(21, Kept(store).Count);
            Assert.Single(problems);
        }
        using var next = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(21, Kept(next).Count);
    }

    /// <summary>Saves "first" and "second" in separate runs.</summary>
    /// <returns>The content of the file between the two runs.</returns>
    private static byte[] KeepTwo(string folder, List<Exception> problems)
    {
        using (var store = new PlayerStore(folder, problems.Add))
            Keep(store, "first");
        var earlier = File.ReadAllBytes(Path.Combine(folder, "players.db"));
        using (var store = new PlayerStore(folder, problems.Add))
            Keep(store, "second");
        return earlier;
    }

    /// <summary>Saves any value, because the store treats all data in the same way.</summary>
    private static void Keep(PlayerStore store, string pack) =>
        store.InTransaction(work => work.Write("insert into stamps values (?1, ?2, ?3)", pack, "tag", 5));

    private static List<string> Kept(PlayerStore store) =>
        store.InTransaction(work => work.Read("select pack from stamps order by pack", row => row.GetString(0)));

    private static byte[] Packed(byte[] content)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(content);
        return packed.ToArray();
    }
}
