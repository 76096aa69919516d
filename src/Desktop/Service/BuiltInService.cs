using System.Net;
using System.Net.Sockets;
using System.Text;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Service;

namespace KivoChess.Desktop;

/// <summary>
/// The web services that the game brings along, for a player who has no others. Their address is known before anything can ask;
/// they begin to answer behind the first screen, so that nobody waits for it on their account.
/// </summary>
public sealed class BuiltInService : IDisposable
{
    /// <summary>Where a start leads: a new player into the lesson, all others to the menu.</summary>
    private static readonly string[] _firstScenes = ["Menu", "Game"];

    /// <summary>Systems give none of these to programs that don't ask for a certain one.</summary>
    private const int FirstPort = 20000, PortCount = 10000;

    private static readonly TimeSpan _maxStopTime = TimeSpan.FromSeconds(2);

    private readonly WebService _service;

    private BuiltInService(World world)
    {
        _service = CreateService(new()
        {
            DataFolder = Path.Combine(world.Files.Home, "service"),
            Port = FirstPort + (int)(CrcCalculator.GetCrc(Encoding.UTF8.GetBytes(world.Files.Home)) % PortCount),
            Time = new GameTime(world.Clock),
            OnError = problem => world.Log.Error(problem, "service"),
        });
        world.Start(StartAfterFirstScreen(world));
    }

    public Uri Address => _service.Address;

    /// <summary>Null where the system lets nobody listen: the game is played without a service then.</summary>
    public static BuiltInService? Open(World world)
    {
        try { return new(world); }
        catch (SocketException problem)
        {
            world.Log.Warn($"There is no service in this run: {problem.Message}");
            return null;
        }
    }

    /// <summary>Most of what it costs to open is loading code. Another thread can do that while this one makes the world.</summary>
    public static void WarmUp()
    {
        using var door = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        _ = new Uri($"http://{new IPEndPoint(IPAddress.Loopback, FirstPort)}/");
    }

    /// <summary>What it keeps survives a kill, so on a slow disk the game's own files come first.</summary>
    public void Dispose() => Task.Run(_service.Dispose).Wait(_maxStopTime);

    /// <summary>
    /// In every run at the same port, unless somebody else has taken it: what the game has kept of the service's answers names its address.
    /// </summary>
    private static WebService CreateService(WebServiceOptions options)
    {
        try { return new(options); }
        catch (SocketException) { return new(options with { Port = 0 }); }
    }

    private IEnumerator<Wait> StartAfterFirstScreen(World world)
    {
        yield return Wait.Until(() => _firstScenes.Contains(world.Scenes.Current));
        yield return Wait.EndOfFrame;
        _service.Start();
        world.Log.Info($"The service answers at {Address}");
    }
}
