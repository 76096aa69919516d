namespace KivoChess.Engine;

/// <summary>
/// Work in steps over several frames: an iterator of <see cref="Wait"/>. Its first step runs inside the call that starts it.
/// However it ends, its finally blocks run.
/// </summary>
public sealed class Routine
{
    /// <summary>Sixty sixtieths of a second do not quite add up to one.</summary>
    private const double Slack = 1e-6;

    private readonly IEnumerator<Wait> _steps;
    private readonly World _world;
    private Wait _wait;
    private double _due;
    private int _begun, _begunInPass;
    private bool _inStep;

    internal Routine(World world, IEnumerator<Wait> steps, Component? owner) => (_world, _steps, Owner) = (world, steps, owner);

    public bool Running { get; private set; } = true;
    internal Component? Owner { get; }

    /// <summary>Ends the routine without a word; also from inside one of its own steps, which is then its last.</summary>
    public void Stop()
    {
        if (!Running) return;
        Running = false;
        if (!_inStep) Leave();
    }

    /// <summary>Goes on until the next wait that does not end at once.</summary>
    internal void Step()
    {
        _inStep = true;
        try
        {
            do
            {
                if (!_steps.MoveNext()) Running = false;
                else Begin(_steps.Current);
            }
            while (Running && IsOver(laterFrame: false));
        }
        catch (Exception problem) { Fail(problem); }
        _inStep = false;
        if (!Running) Leave();
    }

    /// <summary>In the routine step of a frame. Who began to wait in this frame waits at least for the next one.</summary>
    internal void RunFrame()
    {
        if (!Running || _begun == _world.Clock.Frame || _wait.Kind == Wait.Kinds.For) return;
        try
        {
            if (!IsOver(laterFrame: true)) return;
        }
        catch (Exception problem)
        {
            Fail(problem);
            Leave();
            return;
        }
        Step();
    }

    /// <summary>Goes on if the routine it waits for has ended.</summary>
    internal bool Follow()
    {
        if (!Running || _wait.Kind != Wait.Kinds.For || !IsOver(laterFrame: false)) return false;
        Step();
        return true;
    }

    /// <summary>After the picture of a frame. Who begins to wait for it in this very pass means the next one.</summary>
    internal void RunEndOfFrame()
    {
        if (Running && _wait.Kind == Wait.Kinds.EndOfFrame && _begunInPass != _world.Routines.EndPass) Step();
    }

    private void Begin(Wait wait)
    {
        _wait = wait;
        _begun = _world.Clock.Frame;
        _begunInPass = _world.Routines.EndPass;
        _due = wait.Length + (wait.Kind == Wait.Kinds.Real ? _world.Clock.RealNow : _world.Clock.Now);
    }

    private bool IsOver(bool laterFrame) => _wait.Kind switch
    {
        Wait.Kinds.NextFrame => laterFrame,
        Wait.Kinds.Game => laterFrame && _world.Clock.Now >= _due - Slack,
        Wait.Kinds.Real => laterFrame && _world.Clock.RealNow >= _due - Slack,
        Wait.Kinds.Until => ((Func<bool>)_wait.On!)(),
        Wait.Kinds.For => _wait.On is not Routine { Running: true },
        _ => false,
    };

    private void Fail(Exception problem)
    {
        Running = false;
        _world.Log.Error(problem, (object?)Owner ?? _steps);
    }

    private void Leave()
    {
        try { _steps.Dispose(); }
        catch (Exception problem) { Fail(problem); }
    }
}
