namespace KivoChess.Engine.Tests;

/// <summary>Base class of tests with a world whose frames last as long as the test says. Also records calls.</summary>
public abstract class WorldTest : IDisposable
{
    private protected readonly World World;
    private protected readonly List<string> Calls = [];
    private protected readonly List<string> Errors = [];

    protected WorldTest()
    {
        TestRun.ClaimWorld(GetType().Name);
        World = new(new());
        World.Log.Written += line => Errors.Add(line.Text);
    }

    public virtual void Dispose()
    {
        World.Dispose();
        GC.SuppressFinalize(this);
    }

    private protected Action Note(string what) => () => Calls.Add(what);

    /// <summary>Runs a frame this many seconds after the last one.</summary>
    private protected void Frame(double seconds = 0.1)
    {
        World.Clock.SetFixedStep(seconds);
        World.Frame();
    }

    private protected void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            Frame(seconds);
    }
}
