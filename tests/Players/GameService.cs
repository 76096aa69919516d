using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Kit;
using KivoChess.Service;

namespace KivoChess.Players;

/// <summary>
/// The real service for a game without a window, with the game's clock. It can be stopped and started again at the same address.
/// <code>
/// using var service = new GameService();
/// using var run = TestRun.Start(world => new ChessApp { Features = service.For(world) }.Begin(world), options: GameService.Online);
/// </code>
/// </summary>
/// <param name="change">Changes the service's options for a test, for example to set positions.</param>
public sealed class GameService(Func<WebServiceOptions, WebServiceOptions>? change = null) : IDisposable
{
    // A folder of its own, because the game's folder is deleted while the service still runs.
    private readonly string _data = Directory.CreateTempSubdirectory("kivo-service").FullName;
    private World? _world;
    private WebService? _service;
    private HeldPort? _held;
    private int _port;

    /// <summary>Options for a game that has a network.</summary>
    public static WorldOptions Online { get; } = new() { Reachability = Reachability.Local };

    public Uri Address => new($"http://127.0.0.1:{_port}/");

    /// <summary>Starts the service for this game only. Called again when the player restarts the game.</summary>
    public GameFeatures For(World world)
    {
        Kill();
        _world = world;
        Revive();
        return GameFeatures.All(Address);
    }

    public void Kill()
    {
        if (_service is null)
            return;
        _service.Dispose();
        _service = null;
        _held = new(_port);
    }

    public void Revive()
    {
        var world = _world!;
        var options = new WebServiceOptions
        {
            Port = _port,
            DataFolder = _data,
            Time = new GameTime(world.Clock),
            OnError = problem => world.Log.Error(problem, "service"),
        };
        _held?.Dispose();
        _service = new(change?.Invoke(options) ?? options);
        _port = _service.Address.Port;
        _service.Start().GetAwaiter().GetResult();
    }

    /// <summary>Replaces the service with a new one that knows no players.</summary>
    public void Replace()
    {
        Kill();
        foreach (var file in Directory.GetFiles(_data))
            File.Delete(file);
        Revive();
    }

    public void Dispose()
    {
        Kill();
        _held?.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
