using System.Net;
using System.Net.Sockets;
using System.Text;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Service;

namespace KivoChess.Desktop;

/// <summary>
/// Runs the game's web services in the same process, for players who have no other server. The address is known at
/// once. The service starts only after the first screen is visible, so that it does not slow down the start.
/// </summary>
public sealed class BuiltInService : IDisposable
{
    /// <summary>The first scene is the tutorial for a new player, and the menu for all others.</summary>
    private static readonly string[] _firstScenes = ["Menu", "Game"];

    /// <summary>
    /// First of the ports that the game may use. Operating systems do not assign these automatically.
    /// </summary>
    private const int FirstPort = 20000;

    /// <summary>Number of ports that the game may use, from <see cref="FirstPort"/> on.</summary>
    private const int PortCount = 10000;

    private static readonly TimeSpan _maxStopTime = TimeSpan.FromSeconds(2);

    private readonly WebService _service;

    private BuiltInService(World world)
    {
        _service = CreateService(
            new()
            {
                DataFolder = Path.Combine(world.Files.Home, "service"),
                Port = FirstPort + (int)(CrcCalculator.GetCrc(Encoding.UTF8.GetBytes(world.Files.Home)) % PortCount),
                Time = new GameTime(world.Clock),
                OnError = problem => world.Log.Error(problem, "service"),
            }
        );
        world.Start(StartAfterFirstScreen(world));
    }

    public Uri Address => _service.Address;

    /// <summary>
    /// Starts the service. Returns null if the system does not allow it, because the game can also be played without a
    /// service.
    /// </summary>
    public static BuiltInService? Open(World world)
    {
        try
        {
            return new(world);
        }
        catch (SocketException problem)
        {
            world.Log.Warn($"The web service could not start, so the game runs without it: {problem.Message}");
            return null;
        }
    }

    /// <summary>Loads code that the service needs. Called on another thread to speed up the start.</summary>
    public static void WarmUp()
    {
        using var door = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        _ = new Uri($"http://{new IPEndPoint(IPAddress.Loopback, FirstPort)}/");
    }

    /// <summary>
    /// Stops the service, but waits only for a short time. Its data is safe even if the process is killed, and on a
    /// slow disk the game's own files are more important.
    /// </summary>
    public void Dispose() => Task.Run(_service.Dispose).Wait(_maxStopTime);

    /// <summary>
    /// Creates the service at the same port in every run, because the game's cached responses contain the address. If
    /// the port is taken, another one is used.
    /// </summary>
    private static WebService CreateService(WebServiceOptions options)
    {
        try
        {
            return new(options);
        }
        catch (SocketException)
        {
            return new(options with { Port = 0 });
        }
    }

    private IEnumerator<Wait> StartAfterFirstScreen(World world)
    {
        yield return Wait.Until(() => _firstScenes.Contains(world.Scenes.Current));
        yield return Wait.EndOfFrame;
        _service.Start();
        world.Log.Info($"The web service has started at {Address}");
    }
}
