namespace KivoChess.Engine;

/// <summary>
/// Runs an iterator of <see cref="Wait"/> in steps over several frames. The first step runs inside the call that starts
/// the routine. The iterator's finally blocks always run at the end.
/// </summary>
public sealed class Routine
{
    /// <summary>Tolerance in seconds, because sixty frames of 1/60 s add up to slightly less than one second.</summary>
    private const double Tolerance = 1e-6;

    private readonly IEnumerator<Wait> _steps;
    private readonly World _world;
    private Wait _wait;
    private double _endTime;
    private int _waitStartFrame;
    private int _endOfFrameCountAtWaitStart;
    private bool _isInStep;

    internal Routine(World world, IEnumerator<Wait> steps, Component? owner)
    {
        _world = world;
        _steps = steps;
        Owner = owner;
    }

    public bool Running { get; private set; } = true;
    internal Component? Owner { get; }

    /// <summary>Stops the routine. Can be called from one of its own steps, which is then the last.</summary>
    public void Stop()
    {
        if (!Running)
            return;
        Running = false;
        if (!_isInStep)
            DisposeSteps();
    }

    /// <summary>Runs the iterator until it has to wait.</summary>
    internal void Step()
    {
        _isInStep = true;
        try
        {
            do
            {
                if (!_steps.MoveNext())
                    Running = false;
                else
                    StartWait(_steps.Current);
            } while (Running && IsWaitOver(isLaterFrame: false));
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
        _isInStep = false;
        if (!Running)
            DisposeSteps();
    }

    /// <summary>
    /// Runs the next step if the wait is over. A wait that started in this frame lasts at least until the next one.
    /// </summary>
    internal void RunFrame()
    {
        if (!Running || _waitStartFrame == _world.Clock.Frame || _wait.Kind == Wait.Kinds.For)
            return;
        try
        {
            if (!IsWaitOver(isLaterFrame: true))
                return;
        }
        catch (Exception problem)
        {
            Fail(problem);
            DisposeSteps();
            return;
        }
        Step();
    }

    /// <summary>Runs the next step if the routine that this one waits for has ended. Returns whether it did.</summary>
    internal bool ContinueAfterRoutine()
    {
        if (!Running || _wait.Kind != Wait.Kinds.For || !IsWaitOver(isLaterFrame: false))
            return false;
        Step();
        return true;
    }

    /// <summary>
    /// Runs the next step if the routine waits for the end of the frame. If that wait started during this pass, it
    /// lasts until the next one.
    /// </summary>
    internal void RunEndOfFrame()
    {
        if (
            Running
            && _wait.Kind == Wait.Kinds.EndOfFrame
            && _endOfFrameCountAtWaitStart != _world.Routines.EndOfFrameCount
        )
            Step();
    }

    private void StartWait(Wait wait)
    {
        _wait = wait;
        _waitStartFrame = _world.Clock.Frame;
        _endOfFrameCountAtWaitStart = _world.Routines.EndOfFrameCount;
        _endTime = wait.Length + (wait.Kind == Wait.Kinds.Real ? _world.Clock.RealNow : _world.Clock.Now);
    }

    private bool IsWaitOver(bool isLaterFrame) =>
        _wait.Kind switch
        {
            Wait.Kinds.NextFrame => isLaterFrame,
            Wait.Kinds.Game => isLaterFrame && _world.Clock.Now >= _endTime - Tolerance,
            Wait.Kinds.Real => isLaterFrame && _world.Clock.RealNow >= _endTime - Tolerance,
            Wait.Kinds.Until => ((Func<bool>)_wait.WaitsFor!)(),
            Wait.Kinds.For => _wait.WaitsFor is not Routine { Running: true },
            _ => false,
        };

    private void Fail(Exception problem)
    {
        Running = false;
        _world.Log.Error(problem, (object?)Owner ?? _steps);
    }

    private void DisposeSteps()
    {
        try
        {
            _steps.Dispose();
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
    }
}
