namespace KivoChess.Engine;

/// <summary>Runs all routines in each frame, in the order in which they were started.</summary>
internal sealed class RoutineRunner(World world)
{
    private readonly List<Routine> _routines = [];

    /// <summary>
    /// Number of frames that have ended. Routines use this to see whether a wait for the end of a frame started in the
    /// current one.
    /// </summary>
    public int EndOfFrameCount { get; private set; }

    /// <summary>
    /// Starts a routine and runs its first step, which may already stop the routine or deactivate its owner.
    /// </summary>
    public Routine Start(IEnumerator<Wait> steps, Component? owner)
    {
        var routine = new Routine(world, steps, owner);
        _routines.Add(routine);
        routine.Step();
        return routine;
    }

    public void StopOwnedBy(Component owner)
    {
        for (var i = 0; i < _routines.Count; i++)
            if (_routines[i].Owner == owner)
                _routines[i].Stop();
    }

    public void Run()
    {
        for (int i = 0, count = _routines.Count; i < count; i++)
            _routines[i].RunFrame();
        while (ContinueAfterRoutines()) { }
        _routines.RemoveAll(static routine => !routine.Running);
    }

    /// <summary>
    /// Continues the routines that were waiting for a routine that has just ended. They continue in the same frame,
    /// whatever their order.
    /// </summary>
    private bool ContinueAfterRoutines()
    {
        var any = false;
        for (int i = 0, count = _routines.Count; i < count; i++)
            any |= _routines[i].ContinueAfterRoutine();
        return any;
    }

    public void RunEndOfFrame()
    {
        EndOfFrameCount++;
        for (int i = 0, count = _routines.Count; i < count; i++)
            _routines[i].RunEndOfFrame();
    }
}
