/*
 * Runs a test world in which the test plays the native side. The constructor registers a voice and
 * an analytics plugin while the run starts, then runs one frame. Say sends messages through the
 * voice; the effects can be read from Events, which the analytics plugin fills, and from Log,
 * which copies the text of each written log line.
 */
using KivoChess.Engine;

namespace KivoChess.Native.Tests;

/// <summary>A phone whose native messages are sent by the test.</summary>
public sealed class Phone : IDisposable
{
    private readonly Voice _voice = new();

    public Phone()
    {
        Run = TestRun.Start(world =>
        {
            world.Native.Register("test.Voice", _voice);
            world.Native.Register("com.kivolane.analytics.engine.AnalyticsPlugin", new Analytics(Events));
            world.Log.Written += line => Log.Add(line.Text);
        });
        Run.Frames(1);
    }

    public TestRun Run { get; }
    public List<string> Events { get; } = [];
    public List<string> Log { get; } = [];

    /// <summary>Sends a message and waits until it has been received.</summary>
    public void Say(string name, string data)
    {
        _voice.Say(name, data);
        Run.Frames(1);
    }

    /// <summary>
    /// The name is given without its prefix "com.kivolane.", which is added here.
    /// </summary>
    public void Register(string name, NativePlugin plugin) => Run.World.Native.Register("com.kivolane." + name, plugin);

    public void Dispose() => Run.Dispose();

    private sealed class Voice : NativePlugin
    {
        public void Say(string name, string data) => Send(name, data);
    }

    private sealed class Analytics(List<string> events) : NativePlugin
    {
        public void AnalyticsSendEvent(string name, string json) => events.Add($"{name} {json}");
    }
}
