/*
 * Tests WebCall against the local Server, whose answers are written out byte by byte. A test sets
 * the answer, sends a request and then runs frames of the world in Wait until the request is done
 * or has received enough. The checks separate two kinds of failure: NetworkFailed means that no
 * complete response came, while HttpFailed means that one came with a status that counts as an
 * error. Receivers decide whether the body ends up in memory or in a file.
 */
using System.Diagnostics;
using System.Text;

namespace KivoChess.Engine.Tests.Data;

public sealed class WebCallTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly Server _server = new();
    private readonly TemporaryHome _home = new();

    public void Dispose()
    {
        _world.Dispose();
        _server.Dispose();
        _home.Dispose();
    }

    /// <summary>
    /// A body marked as gzip must arrive packed, as the same four bytes. A redirect is not followed
    /// but reported as an error, whereas 304 is none.
    /// </summary>
    [Theory]
    [InlineData("200 OK\r\nContent-Length: 5\r\n\r\nhello", 200, "hello", null)]
    [InlineData("200 OK\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nhel\r\n2\r\nlo\r\n0\r\n\r\n", 200, "hello", null)]
    [InlineData(
        "200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 4\r\n\r\n\x1f\x8b\x08\x00",
        200,
        "\x1f\x8b\x08\x00",
        null
    )]
    [InlineData("304 Not Modified\r\nETag: unquoted\r\n\r\n", 304, "", null)]
    [InlineData("302 Found\r\nContent-Length: 0\r\n\r\n", 302, "", "HTTP/1.1 302 Found")]
    [InlineData("404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, "gone", "HTTP/1.1 404 Not Found")]
    [InlineData("500 Oh\r\nContent-Length: 0\r\n\r\n", 500, "", "HTTP/1.1 500 Oh")]
    public void A_response_arrives_as_it_was_sent(string answer, int status, string data, string? error)
    {
        _server.Answer = ["HTTP/1.1 " + answer];
        using var request = Sent(new("GET", _server.Url));
        // No frame has run since Send, so the request cannot be done yet, however fast the server
        // is.
        Assert.False(request.Done);
        Wait(request);
        Assert.Equal((status, data, error), (request.Status, Encoding.Latin1.GetString(request.Data), request.Error));
        // An error text and HttpFailed go together here. Progress reaches 1 even if the body is
        // empty.
        Assert.Equal((false, error is not null, 1), (request.NetworkFailed, request.HttpFailed, request.Progress));
    }

    /// <summary>Tests responses with and without a declared length, received into memory and into a file.</summary>
    [Theory]
    [InlineData("Content-Length: 5000000000\r\n", false, 0)]
    [InlineData("", false, 16 << 20)]
    [InlineData("", true, 16 << 20)]
    public void A_response_that_is_too_long_is_aborted(string header, bool isFile, long most)
    {
        var path = Path.Combine(_home.Path, "pack");
        // The headers are followed by 20 parts of 4 MiB, 80 MiB in all and far above the 16 MiB
        // that may be received.
        _server.Answer = [$"HTTP/1.1 200 OK\r\n{header}\r\n", .. Enumerable.Repeat(new string('x', 4 << 20), 20)];
        // Releases the 20 later parts in advance, so the server sends without a pause.
        for (var part = 0; part < 20; part++)
            _server.More();
        using var request = Sent(new("GET", _server.Url, into: isFile ? new FileReceiver(path) : null));
        Wait(request);
        Assert.Equal((true, false), (request.NetworkFailed, File.Exists(path)));
        // With a declared length of 5,000,000,000 not one byte may be taken, because the header
        // already tells that it is too much. Without a length, the limit can only take effect
        // while the body arrives.
        Assert.InRange(request.Received, 0, most);
        Assert.Empty(request.Data);
        // Not only the target but also any temporary file of the aborted download must be gone.
        Assert.Empty(Directory.GetFiles(_home.Path));
    }

    [Fact]
    public void The_log_names_each_problem_of_a_server_once()
    {
        List<string> lines = [];
        _world.Log.Written += line => lines.Add(line.Text);
        // The repeated 404 must not add a line, but the 500 of the same page is a different
        // problem and must.
        foreach (var answer in (string[])["404 Not Found", "404 Not Found", "500 Oh"])
        {
            _server.Answer = [$"HTTP/1.1 {answer}\r\nContent-Length: 0\r\n\r\n"];
            using var request = Sent(new("GET", _server.Url + "page?user=7"));
            Wait(request);
        }
        using (Sent(new("GET", _server.Url))) { } // disposes the request before its response arrives
        // Gives the abandoned request a chance to log something, which would show as an extra line
        // below.
        _world.Frame();
        // The lines name the page without "?user=7", so what a query contains does not get into
        // the log.
        Assert.Equal([$"{_server.Url}page: HTTP/1.1 404 Not Found", $"{_server.Url}page: HTTP/1.1 500 Oh"], lines);
    }

    [Fact]
    public void A_request_that_is_aborted_before_it_is_sent_fails()
    {
        _server.Answer = ["HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"];
        using var request = new WebCall("GET", _server.Url);
        request.Abort();
        Wait(Sent(request));
        // The request ends like any other failed one, and the empty Asked shows that nothing
        // reached the server.
        Assert.Equal((true, 0, ""), (request.NetworkFailed, request.Status, _server.Asked));
    }

    [Fact]
    public void Headers_are_sent_unchanged_and_response_headers_are_found_in_upper_and_lower_case()
    {
        _server.Answer = ["HTTP/1.1 204 No Content\r\nX-Kivo-ETag: \"7\"\r\nExpires: never\r\n\r\n"];
        (string Name, string Value)[] headers =
        [
            ("connection", "keep-alive"),
            ("keep-alive", "timeout=5, max=1000"),
            ("user-agent", "Chess 1.0 android"),
            ("etag", "plain"),
            ("If-None-Match", "unquoted tag"),
            ("Content-Type", "anything at all"),
            ("Content-Encoding", "gzip"),
            ("Accept-Encoding", "gzip, deflate"),
        ];
        using var request = new WebCall("GET", _server.Url);
        foreach (var (name, value) in headers)
            request.SetRequestHeader(name, value);
        // Names are found in any case, and a request header that was not set gives an empty text.
        // A missing response header gives null instead, as the last check shows.
        Assert.Equal(("keep-alive", ""), (request.GetRequestHeader("Connection"), request.GetRequestHeader("host")));
        Wait(Sent(request));

        Assert.StartsWith("GET / HTTP/1.1\r\n", _server.Asked);
        // The line breaks on both sides make sure that the whole header line matches, with nothing
        // added to the value. Some values, such as the If-None-Match without quotes, are malformed
        // on purpose and must still pass.
        Assert.All(headers, header =>
            Assert.Contains($"\r\n{header.Name}: {header.Value}\r\n", _server.Asked, StringComparison.OrdinalIgnoreCase)
        );
        Assert.Equal(
            ("\"7\"", "never", null),
            (
                request.GetResponseHeader("x-kivo-etag"),
                request.GetResponseHeader("expires"),
                request.GetResponseHeader("date")
            )
        );
    }

    /// <summary>
    /// The line break in a value would start a second header on the wire. The other cases are an
    /// empty name, a name with a space, a character outside ASCII and a length set by hand.
    /// </summary>
    [Theory]
    [InlineData("", "value")]
    [InlineData("two words", "value")]
    [InlineData("name", "line\r\nInjected: yes")]
    [InlineData("name", "caf\u00e9")]
    [InlineData("content-length", "3")]
    public void Headers_that_cannot_be_sent_are_refused_at_once(string name, string value)
    {
        using var request = new WebCall("GET", _server.Url);
        // The exception must come from setting the header, where the caller can still see which
        // one is wrong, and not from sending.
        Assert.Throws<ArgumentException>(() => request.SetRequestHeader(name, value));
    }

    /// <summary>
    /// 200,000 bytes need many reads of the server's 4,096-byte buffer. The empty body shows that
    /// SendProgress reaches 1 even with nothing to send.
    /// </summary>
    [Theory]
    [InlineData("POST", 200_000)]
    [InlineData("PUT", 0)]
    public void A_request_body_arrives_completely(string method, int length)
    {
        _server.Answer = ["HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"];
        using var request = Sent(new(method, _server.Url, new byte[length]));
        Wait(request);
        Assert.Equal((200, 1), (request.Status, request.SendProgress));
        // The body consists of zero bytes, which the server reads as '\0' characters. For length 0
        // the request must end right after the blank line.
        Assert.EndsWith("\r\n\r\n" + new string('\0', length), _server.Asked, StringComparison.Ordinal);
    }

    [Fact]
    public void Progress_grows_with_each_part_even_if_the_length_is_unknown()
    {
        _server.Answer = ["HTTP/1.1 200 OK\r\n\r\none", "two", "three"];
        // Without a declared length, only the closed connection tells the client that the body is
        // complete.
        _server.HangsUp = true;
        using var request = Sent(new("GET", _server.Url));
        var last = 0f;
        // The running totals after "one", "two" and "three". Waiting for each total before
        // releasing the next part keeps the parts from arriving together.
        foreach (var received in (int[])[3, 6, 11])
        {
            Wait(() => request.Received == received);
            // The small addition demands real growth, because InRange would also accept an
            // unchanged value.
            Assert.InRange(request.Progress, last + 1e-7f, 1);
            last = request.Progress;
            _server.More();
        }
        Wait(request);
        Assert.Equal("onetwothree", Encoding.Latin1.GetString(request.Data));
    }

    [Fact]
    public void A_connection_that_breaks_stalls_or_never_comes_is_a_network_failure()
    {
        // Declares 100 bytes but sends 4 and keeps the connection open, so only a timeout can end
        // the request.
        _server.Answer = ["HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf"];
        // The first request gives up after 0.2 seconds without data, the second after one second
        // in total. Both must report the same error.
        using var stalled = Sent(new("GET", _server.Url) { IdleTimeout = TimeSpan.FromSeconds(0.2) });
        using var slow = Sent(new("GET", _server.Url) { TimeoutSeconds = 1 });
        Wait(stalled);
        Wait(slow);
        Assert.Equal(("Request timeout", "Request timeout"), (stalled.Error, slow.Error));

        // Set only after the two timeouts, because a closed connection would have ended those
        // requests in another way.
        _server.HangsUp = true;
        using var broken = Sent(new("GET", _server.Url));
        using var refused = Sent(new("GET", "http://127.0.0.1:1/"));
        // An address that makes no sense must fail like a broken connection, not with an exception
        // from the constructor or Send.
        using var senseless = Sent(new("GET", "no address"));
        Wait(broken);
        Wait(refused);
        Wait(senseless);
        Assert.All([stalled, slow, broken, refused, senseless], request =>
            Assert.True(request.NetworkFailed && !request.HttpFailed && request.Error!.Length > 0)
        );
        // The broken response had delivered its status before it stopped, so 200 stays readable
        // next to the failure. The refused connection never got one.
        Assert.Equal((200, 0), (broken.Status, refused.Status));
    }

    [Theory]
    [InlineData("200 OK\r\nContent-Length: 3\r\n\r\nnew", false, "new")]
    [InlineData("200 OK\r\nContent-Length: 9\r\n\r\nnew", true, "old")]
    [InlineData("304 Not Modified\r\n\r\n", false, "old")]
    [InlineData("404 Not Found\r\nContent-Length: 3\r\n\r\nnew", false, "old")]
    public void A_file_changes_only_after_the_whole_response_has_arrived(string answer, bool abort, string expected)
    {
        var path = Path.Combine(_home.Path, "cache", "pack");
        // Puts the old content in place, which must survive in the three cases that bring no
        // complete new file.
        new Files(_home.Path).Write(path, "old"u8);
        _server.Answer = ["HTTP/1.1 " + answer];
        using var request = Sent(new("GET", _server.Url, into: new FileReceiver(path)));
        if (abort)
        {
            // Three of the nine declared bytes have arrived, so the abort hits a download that is
            // under way.
            Wait(() => request.Received == 3);
            request.Abort();
        }
        Wait(request);
        Assert.Equal((expected, abort), (File.ReadAllText(path), request.NetworkFailed));
        // Counts the files in the folder, so a partial download left beside the target would be
        // noticed.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    [Fact]
    public void One_receiver_can_be_used_for_several_attempts_and_read_after_them()
    {
        using var buffer = new MemoryReceiver();
        // Longer than the second answer, so text left over from the first attempt would show
        // behind "new".
        _server.Answer = ["HTTP/1.1 500 Oh\r\nContent-Length: 12\r\n\r\nan old story"];
        // Disposing a request normally disposes its receiver too. Switching that off keeps the
        // buffer usable for the second request, which keeps the default and so ends the buffer's
        // life.
        using (var first = Sent(new("GET", _server.Url, into: buffer) { DisposesReceiver = false }))
            Wait(first);
        _server.Answer = ["HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nnew"];
        using (var second = Sent(new("GET", _server.Url, into: buffer)))
        {
            Wait(second);
            Assert.Equal("new"u8, buffer.Data);
        }
        Assert.Throws<ObjectDisposedException>(() => buffer.Data);
    }

    /// <summary>
    /// Returns the request it was given, so that a test can create, send and own it in one using
    /// declaration.
    /// </summary>
    private static WebCall Sent(WebCall request)
    {
        request.Send();
        return request;
    }

    private void Wait(WebCall request) => Wait(() => request.Done);

    private void Wait(Func<bool> reached)
    {
        // Checks the condition before running a frame, so nothing runs if it already holds. The
        // time limit turns an answer that never comes into a failed test instead of an endless
        // loop.
        for (var watch = Stopwatch.StartNew(); !reached(); Thread.Yield())
        {
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(2), "The answer did not come");
            _world.Frame();
        }
    }
}
