/*
 * Checks EngineWebRequestProvider against a local server: how requests end, how contents are
 * compressed in both directions, and how HEAD is answered. The provider runs its requests on the
 * Host component of the client's world, so answers arrive only while the test runs that world. The
 * pages of the server set up each case with missing bytes, hanging connections or gzip headers.
 */
using System.IO.Compression;
using System.Text;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content.Tests;

public sealed class EngineWebRequestProviderTests : IDisposable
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
        // Claims to be gzip but stops after 20 bytes, so it cannot be unpacked. The answer still
        // holds those 20 bytes as received.
        Server.Pages["/cut"] = _ =>
            new(Body: GZipUtils.Compress(new byte[1000])![..20], Headers: "Content-Encoding: gzip\r\n");
        Server.Pages["/silent"] = _ => new(Body: new byte[10], Missing: 10, Hangs: true);
        Server.Pages["/stalled"] = _ => new(Body: new byte[10], Missing: 5, Hangs: true);
        Server.Pages["/half"] = _ => new(Body: new byte[10], Missing: 5);
        var web = new EngineWebRequestProvider(_client.Routines, useGzipCompression: true);

        // Runs on for 4 seconds after the first answer, more than either of the limits 2 and 3
        // given to Get. A timer that was not stopped would add a second answer and make
        // Assert.Single fail.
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
        // Nothing of the content arrives here, which counts as a timeout of the server. If half of
        // it arrives and then no more, as for /stalled, it is a timeout of the client.
        Assert.True(Ask("/silent") is { ServerTimedOut: true, Code: -1, Error: "Server connection timeout" });
        Assert.True(Ask("/stalled") is { ClientTimedOut: true, Code: -1, Error: "Client connection timeout" });
        Assert.False(Ask("/half").Success);

        // Must be announced before the request that causes the error.
        Run.ExpectError("Invalid header");
        WebRequestResponse? refused = null;
        Assert.Null(
            web.Get(Server.Url + "/good", 0, new Dictionary<string, string> { ["a"] = "(b)" }, answer =>
                refused = answer
            )
        );
        // The callback has already run when Get returns null, so no frame is needed before this
        // check.
        Assert.Equal("Incorrect Headers", refused!.Error);
        Run.Frames(1);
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
        // Latin-1 maps each character to one byte, which gives back the compressed content
        // unchanged. The 4 skips the blank line that ends the headers.
        var packed = Encoding.Latin1.GetBytes(request[(request.IndexOf("\r\n\r\n", StringComparison.Ordinal) + 4)..]);
        using var unpacked = new StreamReader(new GZipStream(new MemoryStream(packed), CompressionMode.Decompress));
        // Needed for the empty text: an empty content would also unpack to "", while real gzip
        // output has at least a header and a trailer.
        Assert.NotEmpty(packed);
        Assert.Equal(text, unpacked.ReadToEnd());
    }

    [Fact]
    public void A_HEAD_request_returns_headers_without_content()
    {
        // The headers announce compressed content that a HEAD answer does not have, so the
        // provider must neither wait for it nor try to unpack it.
        Server.Pages["/"] = _ =>
            new(Body: new byte[10], Missing: 10, Headers: "Content-Encoding: gzip\r\nx-kivo-etag: 7\r\n");
        WebRequestResponse? answer = null;
        new EngineWebRequestProvider(_client.Routines, useGzipCompression: true).Head(Server.Url + "/", 0, got =>
            answer = got
        );
        Run.Until(() => answer is not null);
        Assert.True(answer is { Success: true, Code: 200, Bytes: [] });
        // Asks with other capitals than the server sent, because header names ignore case.
        Assert.Equal("7", answer!.GetHeader("X-Kivo-ETag"));
    }
}
