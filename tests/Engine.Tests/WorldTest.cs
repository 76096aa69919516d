namespace KivoChess.Engine.Tests;

/// <summary>A world whose frames take as long as the test says, and a journal of what was called.</summary>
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

    /// <summary>One frame that comes this long after the last.</summary>
    private protected void Frame(double seconds = 0.1)
    {
        World.Clock.StepBy(seconds);
        World.Frame();
    }

    private protected void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++) Frame(seconds);
    }
}
