/*
 * Sends HTTP requests to the chess service and checks what holds for the server as a whole:
 * unknown paths, host names, body limits and requests that come early. Most tests take a service
 * and its client from a ServiceRun and judge the status code, and sometimes the text, of the
 * answer. The last test builds the WebService itself, because it needs the time between the
 * constructor and Start.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace KivoChess.Service.Tests;

/// <summary>Checks the web server, which all features use.</summary>
public sealed class WebHostTests
{
    private const string Content = "content/api/v2/content";

    /// <summary>
    /// The slashes in "..%2f" are escaped, so the client does not resolve the dots itself and the
    /// server gets them as they stand.
    /// </summary>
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
        // A line break at the end is allowed because empty parts are dropped, but an empty body
        // fails, because Single needs exactly one part.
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
        // The Host header changes only the name in the request; the connection still goes to the
        // client's base address.
        using var request = new HttpRequestMessage(HttpMethod.Get, "content/api/v2/coord")
        {
            Headers = { Host = host },
        };
        using var answer = await run.Client.SendAsync(request);
        Assert.Equal(isAnswered ? HttpStatusCode.OK : HttpStatusCode.MisdirectedRequest, answer.StatusCode);
        // An accepted host must come back in the answer exactly as sent, with its case and port,
        // and a refused one must not be repeated.
        Assert.Equal(isAnswered, (await answer.Content.ReadAsStringAsync()).Contains(host, StringComparison.Ordinal));
    }

    [Fact]
    public async Task Compressed_bodies_are_read_and_large_or_damaged_ones_are_refused()
    {
        using var run = new ServiceRun();
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Post(new byte[2_000_000]));
        // The zeros pack to far less than the 2,000,000 bytes refused above, so the limit must
        // also count the unpacked bytes.
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Post(Packed(new byte[50_000_000]), packed: true));
        Assert.Equal(HttpStatusCode.BadRequest, await Post("{\"a\":"u8.ToArray()));
        // This is valid JSON, but it holds no object.
        Assert.Equal(HttpStatusCode.BadRequest, await Post("null"u8.ToArray()));
        // Plain bytes are labelled as gzip here, so unpacking them fails.
        Assert.Equal(HttpStatusCode.BadRequest, await Post("[[[["u8.ToArray(), packed: true));
        Assert.Equal(
            HttpStatusCode.BadRequest,
            await Post(Encoding.UTF8.GetBytes(string.Concat(Enumerable.Repeat("{\"a\":", 5000))))
        );
        // A good packed body passes, so the refusals above are not due to the encoding itself.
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
            // The address is used before Start, so the service must already take connections;
            // otherwise the early request would fail instead of waiting.
            using var client = new HttpClient { BaseAddress = service.Address };
            var early = client.GetStringAsync("content/api/v2/coord");
            Assert.False(early.IsCompleted);
            await service.Start();
            Assert.Contains("cdn", await early);
        }
        Directory.Delete(data, recursive: true);
    }

    private static byte[] Packed(byte[] content)
    {
        var packed = new MemoryStream();
        // The stream writes its last block and trailer when it is disposed, so this must happen
        // before ToArray.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(content);
        return packed.ToArray();
    }
}
