namespace KivoChess.Engine.Tests.Device;

public sealed class NativeBridgeTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly List<LogLine> _log = [];

    public NativeBridgeTests()
    {
        _world.Log.Written += _log.Add;
        _world.Native.Register("phone.Facts", new Facts());
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Native_methods_are_found_by_name_and_argument_count_and_numbers_are_converted()
    {
        Assert.Equal(7L, _world.Native.Call<long>("phone.Facts", "Add", 3, 4L));
        Assert.Equal(3, _world.Native.Call<int>("phone.Facts", "Add", 3));
        Assert.Equal("a-b", _world.Native.Call<string>("phone.Facts", "Join", "a", "b"));
        Assert.Null(_world.Native.Call<string>("phone.Facts", "Nothing"));
        Assert.Empty(_log);
    }

    [Theory]
    [InlineData("phone.Unknown", "Add", "No native class phone.Unknown")]
    [InlineData("phone.Facts", "add", "No native method phone.Facts.add")]
    [InlineData("phone.Facts", "Fail", "broken")]
    [InlineData("phone.Facts", "Join", "instead of")]
    public void A_native_call_that_fails_is_logged_once_and_returns_the_default(string type, string method, string line)
    {
        var arguments = method is "Join" ? new object[] { "a", "b" } : [];
        Assert.Equal(0, _world.Native.Call<int>(type, method, arguments));
        Assert.Contains(line, Assert.Single(_log).Text);
        if (method == "Fail" || method == "Join")
            return;
        Assert.False(_world.Native.Call<bool>(type, method, arguments));
        Assert.Single(_log);
    }

    [Fact]
    public void Messages_arrive_in_order_in_a_later_frame_even_if_a_listener_fails()
    {
        List<string> heard = [];
        _world.Native.Message += (_, _) => throw new InvalidOperationException("deaf");
        _world.Native.Message += (name, json) =>
        {
            heard.Add($"{name} {json}");
            if (json == "1")
                _world.Native.Call("phone.Facts", "Report", "echo", 1);
        };
        _world.Native.Call("phone.Facts", "Report", "count", 100);
        Assert.Empty(heard);

        _world.Frame();
        Assert.Equal(Enumerable.Range(1, 100).Select(number => $"count {number}"), heard);
        _world.Frame();
        Assert.Equal("echo 1", heard[100]);
        Assert.Equal(101, _log.Count(line => line.Text.Contains("deaf")));
    }

    private sealed class Facts : NativePlugin
    {
        public static int Add(int a, int b) => a + b;

        public static int Add(int a) => a;

        public static string Join(string a, string b) => $"{a}-{b}";

        public static string? Nothing() => null;

        public static int Fail() => throw new InvalidOperationException("broken");

        /// <summary>Sends half of the messages from another thread, as a phone does.</summary>
        public void Report(string name, int count)
        {
            for (var i = 1; i <= count / 2; i++)
                Send(name, $"{i}");
            var worker = new Thread(() =>
            {
                for (var i = count / 2 + 1; i <= count; i++)
                    Send(name, $"{i}");
            });
            worker.Start();
            worker.Join();
        }
    }
}
