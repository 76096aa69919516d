using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Kit;
using KivoChess.Service;

namespace KivoChess.Players;

/// <summary>
/// The real service beside a headless game, on the game's clock. It can be killed and come back, at the same address.
/// <code>
/// using var service = new GameService();
/// using var run = TestRun.Start(world => new ChessApp { Features = service.For(world) }.Begin(world), options: GameService.Online);
/// </code>
/// </summary>
/// <param name="change">What this test wants other than usual, such as positions of its own.</param>
public sealed class GameService(Func<WebServiceOptions, WebServiceOptions>? change = null) : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("kivo-service").FullName;     // the game's own folder goes while this one is still open
    private World? _world;
    private WebService? _service;
    private HeldPort? _held;
    private int _port;

    /// <summary>A game that takes the network for present.</summary>
    public static WorldOptions Online { get; } = new() { Reachability = Reachability.Local };

    public Uri Address => new($"http://127.0.0.1:{_port}/");

    /// <summary>Starts to answer, for this game alone. Called once more when the player starts the game again.</summary>
    public GameFeatures For(World world)
    {
        Kill();
        _world = world;
        Revive();
        return GameFeatures.All(Address);
    }

    public void Kill()
    {
        if (_service is null) return;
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

    /// <summary>Another one takes its place, and knows nobody.</summary>
    public void Replace()
    {
        Kill();
        foreach (var file in Directory.GetFiles(_data)) File.Delete(file);
        Revive();
    }

    public void Dispose()
    {
        Kill();
        _held?.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
