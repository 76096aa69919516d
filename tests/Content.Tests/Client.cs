/*
 * Gives the content tests a world running in a TestRun and a NastyServer to talk to. The
 * constructor starts the world, registers an analytics plugin that writes to Events, adds a Host
 * component and runs one frame. Resources then builds providers that point at the server and take
 * their request headers from the fixed properties here. Dispose stops the server before the world.
 */
using System.Reflection;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Content.Tests;

/// <summary>A game that only sends requests to a <see cref="NastyServer"/>.</summary>
internal sealed class Client : IDisposable, IRequestsHeadersProvider
{
    public Client()
    {
        Run = TestRun.Start(
            world =>
            {
                world.Native.Register("com.kivolane.analytics.engine.AnalyticsPlugin", new Analytics(Events));
                new Node("Host").Add<Host>();
            },
            options: new() { Reachability = Reachability.Local }
        );
        Run.Frames(1);
    }

    public TestRun Run { get; }
    public NastyServer Server { get; } = new();
    public List<string> Events { get; } = [];
    public Component Routines => Run.World.First<Host>()!;

    /// <summary>
    /// Builds a new provider on each call, so a second call within a test acts like a restart that
    /// finds the files of the same world. Without delays, the link keeps its own.
    /// </summary>
    public ResourcesProvider Resources(params int[] delays)
    {
        var link = new KAMSServerLink();
        link.SetLink(Server.Url + "/api/v2/");
        link.SetTimeout(20);
        if (delays.Length > 0)
            link.SetRequestDelays(delays);
        return new(link, new GeneralJsonProvider(), this, new BinarySerializer());
    }

    public static IKivoAppController App => DispatchProxy.Create<IKivoAppController, Quiet>();

    public string EAID => "eaid";
    public string EUID => "";
    public int RAM => 4096;
    public string Platform => "android";
    public string AppVersion => "1.0.0";
    public string ScreenResolution => "1080x2340";
    public string Locale => "en";
    public string Status => "published";

    public void Dispose()
    {
        Server.Dispose();
        Run.Dispose();
    }

    private sealed class Host : Component;

    private sealed class Analytics(List<string> events) : NativePlugin
    {
        public void AnalyticsSendEvent(string name, string json) => events.Add($"{name} {json}");
    }

    /// <summary>
    /// Must stay unsealed, because DispatchProxy derives the generated class from it.
    /// </summary>
    public class Quiet : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? method, object?[]? args) =>
            method?.ReturnType == typeof(string) ? "eaid" : null;
    }
}
