using KivoChess.Engine;

namespace KivoChess.Kit;

/// <summary>Provides a world with its own folder, a clock controlled by the test, and a list of calls.</summary>
public abstract class WorldTest : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivo").FullName;
    protected readonly List<string> Calls = [];
    protected readonly List<LogLine> Logged = [];

    protected WorldTest()
    {
        TestRun.ClaimWorld(GetType().Name);
        World = Begin(new());
    }

    protected World World { get; private set; }

    public virtual void Dispose()
    {
        World.Dispose();
        Directory.Delete(_home, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Ends the run and starts the next one with the same folder.</summary>
    protected void Restart(WorldOptions? options = null)
    {
        World.Dispose();
        World = Begin(options ?? new());
    }

    private World Begin(WorldOptions options)
    {
        var world = new World(options with { Home = _home, Clock = new(), Window = new("test", Offscreen: true) });
        world.Log.Written += Logged.Add;
        world.Clock.SetFixedStep(0.1);
        return world;
    }

    protected Action Note(string what) => () => Calls.Add(what);

    /// <summary>Runs one frame, this many seconds after the previous one.</summary>
    protected void Frame(double seconds = 0.1)
    {
        World.Clock.SetFixedStep(seconds);
        World.Frame();
    }
}
